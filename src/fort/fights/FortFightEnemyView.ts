import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';
import { HeroItemRenderer } from '../../ui/hero/HeroItemRenderer.ts';
import { dressHead } from '../../ui/icons/foeHead.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig } from '../FortConfig.ts';
import type { FortFightArgs } from '../FortFightViewModel.ts';
import type { FortEnemy } from '../FortRecords.ts';
import { ARMS_REWARD, FortUtils } from '../FortUtils.ts';
import { showAmount } from '../showAmount.ts';
import { FortFightPop, showBlood } from './FortFightPop.ts';

const Text = { power: 1008, integral: 2367, forFight: 2368, arms: 2401, withArms: 2402 } as const;
const LAST_FRONT_POSITION = 3;
const GAP = { heroes: 10, rewards: 12 };
const REWARD = { size: 22, colour: 0xc3b9a5 };
/** Where the button to fight stands: in the middle, or beside the one that spares the fight. */
const CHALLENGE_AT = { alone: 289, beside: 145 };

export interface FortFightEnemyView extends Skins.FortFightEnemySkin {}

/** An enemy who camps before the fort. */
@UIDef(['skins.FortFightEnemySkin', 'skins.HeroItemRendererSkin'], Layer.UI_Main_Top)
export class FortFightEnemyView extends FortFightPop {
  #back!: ListBind<HeroItemRenderer>;
  #front!: ListBind<HeroItemRenderer>;
  #enemy = 0;
  #integral = '';

  protected override init(): void {
    super.init();
    const props = { render: HeroItemRenderer, gap: GAP.heroes };
    this.#back = this.grpHeroLeft.addComponent(ListBind).initialize(props);
    this.#front = this.grpHeroRight.addComponent(ListBind).initialize(props);
    this.btnSweep.onclick = () => services.fort.reqSweepEnemyFoe(this.#enemy);
    this.btnChallenge.onclick = () => services.fort.reqChallengeEnemyFoe(this.#enemy, this.#integral);
    takeTurns(this.btnSweep, this.btnChallenge);
  }

  override open({ id, data }: FortFightArgs): void {
    super.open();
    this.#enemy = id;
    this.labPower.textFlow = tr1(Text.power, BigNumUtils.format(data.s));
    const enemy = user.fort.ff?.ne?.[id];
    if (!enemy) return;
    this.#showLineUp(data);
    this.#showEnemy(enemy);
  }

  override close(...given: Parameters<FortFightPop['close']>): void {
    super.close(...given);
    this.grpReward.clear();
    // the next one may have gone before its view opens
    for (const row of [this.#front, this.#back]) row.setListData([]);
    this.labName.text = '';
    this.imgIcon.source = undefined;
    this.grpAnim.show();
    this.#enemy = 0;
    this.#integral = '';
  }

  #showLineUp(data: LineUpInfo) {
    const cards = FortUtils.getEnemyBattleArrayData(data);
    const at = (isFront: boolean) => cards.filter(({ k }) => k <= LAST_FRONT_POSITION === isFront).map(({ v }) => v);
    this.#front.setListData(at(true));
    this.#back.setListData(at(false));
  }

  #showEnemy({ tid, ahp = 0 }: FortEnemy) {
    const { quality, model, name } = FortConfig.getEnemyData(tid)!;
    this.imgQuality.source = ItemUtils.getFrameByQuality(quality);
    this.imgIcon.source = TableReader.row('skin_base', model)?.headicon;
    dressHead(this.imgIcon);
    Object.assign(this.labName, { text: name, textColor: ColorUtils.getHexColorByQuality(quality) });
    this.grpAnim.show(model);
    showBlood(this, ahp);
    showIconRow(this.grpReward, FortUtils.getEnemyWinRewardsData(tid), { gap: GAP.rewards });
    const canSweep = services.fortFight.isUnlockEnemyQuality(quality);
    this.btnSweep.visible = canSweep;
    this.btnChallenge.x = canSweep ? CHALLENGE_AT.beside : CHALLENGE_AT.alone;
    this.#showPrizes(quality);
  }

  /** What any fight brings, whatever its end, and the arms' share in it. */
  #showPrizes(quality: number) {
    const { killintegral, challengerewards } = FortConfig.getEnemyConfData(quality)!;
    this.#integral = String(killintegral);
    this.labIntegral.textFlow = tr1(Text.integral, killintegral);
    const bonus = new Decimal(services.arms.getArmsAfsByType(ARMS_REWARD));
    this.labAdd.textFlow = tr1(Text.arms, bonus.times(100).toFixed());
    const { k, v } = keyValues.toPair(challengerewards);
    const amount = bonus.isZero() ? String(v) : i18n(Text.withArms, v, bonus.times(v).toFixed());
    showAmount(this.costReward, { ...REWARD, caption: Text.forFight, item: k, amount });
  }
}
