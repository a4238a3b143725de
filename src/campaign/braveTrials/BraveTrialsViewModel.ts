import { computed } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BraveTrialsInfoKind, BraveTrialsRewardKind } from '../../core/kinds/featureKinds.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { openView } from '../../core/views.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';
import { BraveTrialsModel, type Pioneer } from './BraveTrialsModel.ts';

const Text = {
  stage: 2551, rank: 2552, pass: 1524, achievement: 2591, info: 2598, friends: 2599, nothing: 2657, lacks: 2658, opensAt: 2660,
} as const;

/** A milestone: who passed it first, what everybody gets for that, and whether the player has claimed it. */
export interface PassRow {
  playerInfo: Pioneer | undefined;
  passInfo: Tables['bravetrial_passrewards'];
  /** The player has claimed it. */
  r: boolean;
  /** Level. */
  lv: number;
}

/** What stands between the screens of the trials and their store: lists, percentages, and checks before requests. */
export class BraveTrialsViewModel extends ViewModel {
  /** The enemies that walk through the scene: those of the barrier passed last. */
  heroShowArr: LineUpInfo['ws'] | undefined;

  static getInstance(): BraveTrialsViewModel {
    return singleton(BraveTrialsViewModel);
  }

  override init(): void {
    this.heroShowArr = undefined;
  }

  async meetEnemies(): Promise<void> {
    const model = BraveTrialsModel.getInstance();
    const barrier = BraveTrialsConfig.getBarrierLevelData(model.data.o || 1);
    if (barrier) this.heroShowArr = (await model.fightLookArray(String(barrier.battleid))).ws;
  }

  /** Their figures. */
  get enemies(): number[] {
    return Object.values(this.heroShowArr ?? {}).flatMap((hero) => hero?.md ?? []);
  }

  get tabViewDatas() {
    const { STAGE, RANK } = BraveTrialsInfoKind;
    return [{ id: STAGE, name: i18n(Text.stage), tabBtnData: { isRed: false } }, { id: RANK, name: i18n(Text.rank), tabBtnData: { isRed: false } }];
  }

  get rewardTabViewDatas() {
    const { PASS, ACHIEVEMENT } = BraveTrialsRewardKind;
    return [{ id: PASS, name: i18n(Text.pass) }, { id: ACHIEVEMENT, name: i18n(Text.achievement) }];
  }

  get levelTabViewDatas() {
    const { LEVEL_INFO, FRIENDS_INFO } = BraveTrialsInfoKind;
    return [{ id: LEVEL_INFO, name: i18n(Text.info) }, { id: FRIENDS_INFO, name: i18n(Text.friends) }];
  }

  @computed get btRankPassDatas(): PassRow[] {
    const model = BraveTrialsModel.getInstance();
    return [...BraveTrialsConfig.getPassRewards().values()].map((passInfo) => {
      const lv = passInfo.barrierid;
      return { playerInfo: model.btPassDatas[lv], passInfo, r: model.receiveDatas.includes(lv), lv };
    });
  }

  /** What a fatigue does to attack, hit points and damage taken, in percent. */
  getFatiguePercentage(fatigue: number) {
    const { attack = 1, hp = 1, beardamage = 1 } = BraveTrialsConfig.getFatigueValueData(fatigue) ?? {};
    const [a, h, b] = [attack, hp, beardamage].map((factor) => this.getValuePercentage(factor));
    return { a, h, b };
  }

  /** From 1 on a factor, below a share that is taken off: 1.25 is "+25", 0.2 is "-20". */
  getValuePercentage(factor: number | string): string {
    const value = new Decimal(factor);
    return value.gte(1) ? `+${value.minus(1).times(100).toFixed()}` : value.times(-100).toFixed();
  }

  /** Shows the enemies of the next barrier; after the last one there is nothing to show. */
  async fightNextLookArray(): Promise<void> {
    const { o, nextLv } = BraveTrialsModel.getInstance().data;
    if (BraveTrialsConfig.isTop(o)) return;
    const next = BraveTrialsConfig.getBarrierLevelData(nextLv);
    if (!next) return;
    await openView('BraveTrialsFightPopView', await BraveTrialsModel.getInstance().fightLookArray(String(next.battleid)));
  }

  async quickGetProfit(cost?: number): Promise<void> {
    const model = BraveTrialsModel.getInstance();
    const { o, qf, qb } = model.data;
    const { quickOpen, quickItem } = BraveTrialsConfig.getInit();
    if (o < Number(quickOpen)) {
      ToastUtils.showTipsDownToUp(i18n(Text.opensAt, quickOpen));
      return;
    }
    if (!qf && cost) {
      const ticket = keyValues.toPair(quickItem);
      if (!has(cost === ticket.k ? ticket : BraveTrialsConfig.getQuickCostData(qb))) return;
    }
    await model.quickGetProfit();
  }

  async getProfit(): Promise<void> {
    const model = BraveTrialsModel.getInstance();
    if (model.data.bo.length) await model.getProfit();
    else ToastUtils.showTipsDownToUp(i18n(Text.nothing));
  }
}

function has({ k, v }: AwardEntry): boolean {
  if (ItemUtils.isEnough(k, v)) return true;
  ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
  return false;
}
