import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { RisingLight } from '../../ui/effects/RisingLight.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortCoinState, FortEvent } from '../FortDefine.ts';
import '../FortPlot.ts';
import { ARMS_BONUS, FortUtils } from '../FortUtils.ts';
import type { FortCoinBuildData } from '../FortViewModel.ts';
import { showAmount } from '../showAmount.ts';

const Text = {
  next: 1938, top: 1939, upgrade: 1940, level: 1941, bonus: 1942, output: 1943, outputWithBonus: 1944, canCollect: 1945, full: 1946,
  working: 1947, state: 1948, integral: 1949, cost: 1950, lockedUntil: 1956, build: 1958, plainOutput: 1960,
} as const;
const SIZE = 18;
const COLOUR = { light: 0xf0e0c0, enough: 0xffffff, lacking: 0xf0806c };
const STATES: Readonly<Record<number, readonly [colour: string, text: number]>> = {
  [FortCoinState.NULL]: ['#ffffff', Text.working], [FortCoinState.GET]: ['#9be27a', Text.canCollect], [FortCoinState.FULL]: ['#f0806c', Text.full],
};

export interface FortCoinPopView extends Skins.FortCoinPopSkin {}

/** A building that brings gold: what it brings now, and what its next level takes and gives. */
@UIDef('skins.FortCoinPopSkin', Layer.UI_Popup_Top)
export class FortCoinPopView extends PopupView {
  readonly #light = new RisingLight();

  protected override init(): void {
    this.grpLight.addChild(this.#light);
    this.setHelp(() => ({ desc: FortConfig.getInitValue('buildRule') ?? '' }));
    this.labNextLv.text = i18n(Text.next);
    this.labMax.text = i18n(Text.top);
    this.btnUp.onclick = () => services.fort.upGradeCoin();
  }

  override open({ id, name }: FortCoinBuildData): void {
    super.open();
    this.imgUp.visible = false;
    services.fort.setSelectCoinId(id);
    this.setTitle(name);
    this.plot.at = FortConfig.getInitValue('buildPosition')!.split(';')[id - 1];
    EventMgr.inst.on(FortEvent.COIN_UP, this.#celebrate, this);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.aniUp.stop();
    EventMgr.inst.remove(FortEvent.COIN_UP, this.#celebrate, this);
  }

  @observer protected updateLv(): void {
    const { selectCoinId, selectCoinLv: level } = services.fort;
    const next = FortConfig.getCoinLvConfig(level + 1);
    const bonus = services.arms.getArmsAfsByType(ARMS_BONUS);
    const output = FortUtils.getCoinValue(level);
    const more = new Decimal(output).times(bonus).integerValue();
    this.labLv.text = i18n(Text.level, level);
    // only its word changes: whoever has built goes on with levels, but builds once
    this.btnUp.labelDisplay!.text = i18n(level ? Text.upgrade : Text.build);
    this.btnUp.taps = level ? 'step' : 'once';
    this.labCurLv.textFlow = tr1(Text.bonus, new Decimal(bonus).times(100).toFixed());
    this.imgState.visible = this.labState.visible = Number(output) > 0;
    const shown = BigNumUtils.format(output);
    showAmount(this.itemAttr, { caption: Text.output, item: ItemId.gold, size: SIZE, colour: COLOUR.light,
      amount: more.isZero() ? i18n(Text.plainOutput, shown) : i18n(Text.outputWithBonus, shown, BigNumUtils.format(more.toFixed())) });
    this.imgBuild.source = FortUtils.getBuildPicture(selectCoinId, level);
    this.itemNextAttr.visible = next !== undefined;
    this.labMax.visible = !next;
    if (next) {
      showAmount(this.itemNextAttr, { caption: Text.output, item: ItemId.gold, size: SIZE, colour: COLOUR.light,
        amount: BigNumUtils.format(FortUtils.getCoinValue(level + 1)) });
    }
    const isLocked = next !== undefined && next.unlock > user.levels.passLevel;
    this.itemFightIntegral.visible = this.itemCost.visible = !isLocked;
    this.labLock.visible = isLocked;
    this.labLock.text = isLocked ? i18n(Text.lockedUntil, next.unlock) : '';
    UIUtils.setGrayFilter(this.btnUp, isLocked);
  }

  @observer protected updateState(): void {
    const [colour, text] = STATES[services.fort.selectCoinState];
    this.labState.textFlow = tr1(Text.state, colour, i18n(text));
  }

  /** What the player has of what the next level costs. */
  @observer protected updateFightIntegral(): void {
    const next = FortConfig.getCoinLvConfig(services.fort.selectCoinLv + 1);
    const item = next ? keyValues.toPair(next.cost).k : FortConfig.getInitNumber('battleItem');
    showAmount(this.itemFightIntegral, { caption: Text.integral, item, size: SIZE, colour: COLOUR.light, amount: BigNumUtils.format(user.bag.getCount(item)) });
  }

  @observer protected updateCost(): void {
    const next = FortConfig.getCoinLvConfig(services.fort.selectCoinLv + 1);
    this.grpUp.visible = next !== undefined;
    this.grpMax.visible = !next;
    if (!next) return;
    const { k, v } = keyValues.toPair(next.cost);
    const colour = ItemUtils.isEnough(k, v) ? COLOUR.enough : COLOUR.lacking;
    showAmount(this.itemCost, { caption: Text.cost, item: k, size: SIZE, colour, amount: BigNumUtils.format(v) });
  }

  #celebrate() {
    this.imgUp.visible = true;
    this.aniUp.play();
    this.#light.play();
  }
}
