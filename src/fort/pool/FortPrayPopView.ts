import { EventMgr } from '../../boot/EventMgr.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showAwardRow, showIconRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../FortButton.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortPrayKind } from '../FortDefine.ts';
import '../FortPlot.ts';
import { CHANCE, FortUtils } from '../FortUtils.ts';
import { showAmount } from '../showAmount.ts';
import { showPoolLevel } from './poolLevel.ts';

const Text = {
  nextLevel: 2131, canBring: 2132, preview: 2133, eachHelp: 2134, free: 2136, doubled: 2137, double: 2138, helped: 2143, left: 2144, exp: 2145,
  levels: 2176, topBrings: 2177,
} as const;
const GAP = 15;
const COST = { size: 20, enough: 0xffffff, lacking: 0xf0806c };
const CERTAIN = 100;

export interface FortPrayPopView extends Skins.FortPrayPopSkin {}

/** The player's own pool: prayers bring goods, and let it grow. */
@UIDef(['skins.FortPrayPopSkin', 'skins.FortButtonSkin'], Layer.UI_Popup_Top)
export class FortPrayPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.setTitle(FortConfig.getInitValue('prayPoolName') ?? '');
    this.setHelp(() => ({ desc: FortConfig.getInitValue('prayPoolRule') ?? '' }));
    const { fort } = services;
    this.labAwardPre.textFlow = tr1(Text.preview);
    this.labTip.text = i18n(Text.eachHelp, FortConfig.getInitValue('assistedPrayExp'));
    this.btnDouble.show(i18n(Text.double), i18n(Text.doubled));
    this.labAwardPre.addComponent(Click).trigger = () => openView('FortPrayAwardPopView');
    this.btnRecord.addComponent(Click).trigger = () => openView('FortPrayRecordPopView');
    this.btnGet.taps = 'claim';
    this.btnGet.onclick = () => fort.getPrayLvAward(fort.curPrayLvAwardConfig.level);
    this.btnGet.addComponent(Reddot).listener = () => fort.prayLvRed;
    this.btnFree.onclick = () => fort.praySelf(FortPrayKind.FREE);
    this.btnDouble.onclick = () => fort.praySelf(FortPrayKind.DOUBLE);
    takeTurns(this.btnFree, this.btnDouble);
    this.btnHelp.visible = this.btnHelp.inLayout = !versionDisable() && !fort.closeShare();
    this.btnHelp.onclick = () => EventMgr.inst.event(MainEvent.SHARE, {});
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.itemLvAward.clear();
    this.itemPrayAward.clear();
  }

  @observer protected updateLv(): void {
    const isTop = showPoolLevel(this, user.fort.pp ?? {});
    this.labLvTip.text = i18n(isTop ? Text.levels : Text.nextLevel);
    this.labPrayTip.text = i18n(isTop ? Text.topBrings : Text.canBring);
    this.grpHelp.visible = !isTop;
    this.labMax.visible = isTop;
    this.btnFree.show(i18n(Text.free), isTop ? '' : i18n(Text.exp, this.#row?.exprewards));
  }

  @observer protected updateHelp(): void {
    this.labHelpCount.textFlow = tr1(Text.helped, user.fort.pp?.pt ?? 0, FortConfig.getInitValue('assistedPray'));
  }

  @observer protected updatePray(): void {
    const most = FortConfig.getInitNumber('prayNum');
    const left = most - (user.fort.pp?.pn ?? 0);
    this.labPrayCount.textFlow = tr1(Text.left, left, most);
    for (const button of [this.btnFree, this.btnDouble]) UIUtils.setGrayFilter(button, left <= 0);
  }

  @observer protected updateCost(): void {
    const { k, v } = keyValues.toPair(FortConfig.getInitValue('payAssitPray')!.split(',')[1]);
    showAmount(this.itemCost, { item: k, amount: BigNumUtils.format(v), size: COST.size, colour: ItemUtils.isEnough(k, v) ? COST.enough : COST.lacking });
  }

  @observer protected updateLvAwards(): void {
    const { lv = 0, lr = [] } = user.fort.pp ?? {};
    const { level, levelrewards } = services.fort.curPrayLvAwardConfig;
    showAwardRow(this.itemLvAward, keyValues.toPairList(levelrewards), { gap: GAP });
    const isClaimed = lr.includes(level);
    const isReached = lv >= level;
    this.imgGet.visible = isClaimed;
    this.btnGet.visible = !isClaimed;
    UIUtils.setGrayFilter(this.btnGet, !isReached);
    this.panel.showState(isReached && !isClaimed ? RewardState.NOTGET : RewardState.NOTATTAIN);
  }

  @observer protected updatePrayAwards(): void {
    const row = this.#row;
    if (!row) return;
    const gold = keyValues.toPair(row.goldrewards);
    const things = row.itemrewards.split(';').map((entry): CommIconData => {
      const [award, chance] = entry.split(',');
      const { k, v } = keyValues.toPair(award);
      return { itemData: ItemConfig.getData(k), count: v, ...(Number(chance) < CERTAIN && CHANCE) };
    });
    const count = BigNumUtils.mult(gold.v, FortUtils.getGoldMultiple(user.levels.passLevel));
    showIconRow(this.itemPrayAward, [{ itemData: ItemConfig.getData(gold.k), count }, ...things], { gap: GAP });
  }

  get #row() {
    return FortConfig.getPrayConfig(user.fort.pp?.lv ?? 0);
  }
}
