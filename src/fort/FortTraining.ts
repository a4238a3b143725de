import { i18n } from '../core/i18n.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { closing } from '../core/lostReplies.ts';
import { keyValues, type KeyValue } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { HeroConfig } from '../heroes/HeroConfig.ts';
import type { HeroVo } from '../heroes/HeroVo.ts';
import { starCost } from '../heroes/growthCosts.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortTrainState } from './FortDefine.ts';
import type { FortCamp } from './FortRecords.ts';

type CampRow = Tables['fort_campitemrewards'];

export interface TrainCampRow {
  config: CampRow;
  /** `FortTrainState` */
  state: number;
  isSelect: boolean;
  isRed: boolean;
}
export interface TrainHeroRow {
  trainConfig: CampRow;
  /** The camp has trainings left today. */
  isHasTrain: boolean;
  tid: number;
  heroVo: HeroVo | undefined;
  isFight: boolean;
  isMaxStar: boolean;
  /** Fragments that the next star costs, and those that are there. */
  costCount: number;
  hasCount: number;
}

const Text = {
  lacks: 95, usedUp: 2292, quickenLacks: 2293, spend: 2310, quicken: 2311, quickenNote: 2312, energyFull: 2316, continueLacks: 2317,
  isBusy: 11912,
} as const;
/** The better a camp, the further up it stands. */
const BY_QUALITY = 100;

const heroesOf = ({ trainhero }: CampRow) => String(trainhero).split(';').map(Number);
const hasTrainings = ({ trainnum }: CampRow, camp: FortCamp | undefined) => (camp?.u ?? 0) < trainnum;
const ownsAll = (costs: readonly KeyValue[]) => costs.every(({ k, v }) => ItemUtils.isEnough(k, v));
/** "1032:1,1:20": the first one counts. */
export const firstOf = (name: 'immediatelyEnergy' | 'intelligenceEnergy') => keyValues.toPair(FortConfig.getInitValue(name)!.split(',')[0]);

/** What it costs to end a training at once: so much for each started span of what it still takes. */
export function quickenCost({ ecd = 0 }: FortCamp = {}): KeyValue {
  const [span, award] = FortConfig.getInitValue('campFinishCost')!.split(',');
  const { k, v } = keyValues.toPair(award);
  return { k, v: Math.ceil(Math.max(0, ecd) / Number(span)) * v };
}

/** All camps of the tables, the open ones first; `states` has the open ones. */
export function trainCampRows(selected: number | undefined, states: readonly KeyValue[]): TrainCampRow[] {
  const { tcs } = user.fort;
  if (!tcs) return [];
  const rows = TableReader.rows('fort_campitemrewards');
  const keyOf = ({ config: { id, quality }, state }: TrainCampRow) => (state === FortTrainState.LOCK ? id : id - BY_QUALITY * quality);
  return rows.map((config) => {
    const camp = tcs[config.id];
    const state = states.find(({ k }) => k === config.id)?.v ?? FortTrainState.LOCK;
    const canBegin = state === FortTrainState.IDLE && hasTrainings(config, camp) && heroesOf(config).some((id) => user.hero.getHero(id));
    return { config, state, isSelect: config.id === (selected ?? rows[0].id), isRed: state === FortTrainState.FINISH || canBegin };
  }).toSorted((a, b) => keyOf(a) - keyOf(b));
}

export function trainHeroRows(selected: number | undefined): TrainHeroRow[] {
  const trainConfig = selected === undefined ? undefined : FortConfig.getTrainConfig(selected);
  if (!trainConfig) return [];
  const isHasTrain = hasTrainings(trainConfig, user.fort.tcs?.[trainConfig.id]);
  return heroesOf(trainConfig).map((tid) => {
    const heroVo = user.hero.getHero(tid);
    const costCount = heroVo ? starCost(heroVo).v : 0;
    const held = heroVo ? Number(user.bag.getCount(HeroConfig.getHeroBaseConfig(tid).fragment)) : 0;
    return {
      trainConfig, isHasTrain, tid, heroVo, isFight: user.hero.isFightById(tid), isMaxStar: heroVo?.isMaxStar ?? false, costCount,
      hasCount: Math.min(held, costCount),
    };
  });
}

/** What can be done in a camp, each with what it takes; `offerEnergy` sells what is lacking. */
export class FortTraining {
  constructor(private readonly offerEnergy: () => void) {}

  async train(camp: number, hero: number, mode: number, costs: readonly KeyValue[]): Promise<void> {
    if (!ownsAll(costs)) {
      this.#lacksEnergy();
      return;
    }
    if (user.fort.tcs?.[camp]?.hid) {
      ToastUtils.show(Text.isBusy);
      return;
    }
    await closing('FortTrainModePopView', user.fort.train(camp, hero, mode));
  }

  /** Offers to end the training at once. */
  quicken(id: number): void {
    const { k, v: cost } = quickenCost(user.fort.tcs?.[id]);
    CommonUtils.showCommonTipView({
      itemLabData: {
        leftLab: i18n(Text.spend), itemSource: ItemConfig.getData(k)?.icon ?? '', rightLab: i18n(Text.quicken, cost),
        bottomLab: i18n(Text.quickenNote),
      },
      okCallBack: () => (ItemUtils.isEnough(k, cost) ? user.fort.trainQuicken(id) : ToastUtils.show(Text.quickenLacks)),
    });
  }

  /** Trains the same hero once more; when that can't be, what he has won so far is claimed. */
  async continue(id: number): Promise<void> {
    const camp = user.fort.tcs?.[id];
    const config = FortConfig.getTrainConfig(id);
    if (config && !hasTrainings(config, camp)) {
      ToastUtils.show(Text.usedUp);
      return user.fort.trainReward(id);
    }
    const lacking = FortConfig.getTrainModeData(camp?.t ?? 0)?.costs.find(({ k, v }) => !CommonUtils.computedGoods(k, v));
    if (!lacking) return user.fort.trainContinue(id);
    ToastUtils.showTipsDownToUp(i18n(Text.continueLacks, ItemConfig.getData(lacking.k)?.name ?? ''));
    return user.fort.trainReward(id);
  }

  async replenish(id: number, kind: number, byItem: boolean, answer?: number): Promise<void> {
    if (this.#isFull(id)) return undefined;
    return byItem && !ownsAll([firstOf('immediatelyEnergy')]) ? this.#lacksEnergy() : user.fort.trainReplenish(id, kind, answer);
  }

  async ask(id: number): Promise<void> {
    if (this.#isFull(id)) return undefined;
    return user.fort.a || ownsAll([firstOf('intelligenceEnergy')]) ? user.fort.trainQuestion(id) : this.#lacksEnergy();
  }

  #isFull(id: number) {
    const isFull = !user.fort.tcs?.[id]?.e;
    if (isFull) ToastUtils.show(Text.energyFull);
    return isFull;
  }

  #lacksEnergy() {
    ToastUtils.show(Text.lacks);
    this.offerEnergy();
  }
}
