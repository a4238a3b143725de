import { DropConfig } from '../core/items/DropConfig.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import type { ItemRow } from '../core/items/Item.ts';
import { services } from '../core/services.ts';
import { keyValues, type KeyValue } from '../core/tables/keyValues.ts';
import { isWithin } from '../core/tables/ranges.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import type { Amount } from '../core/values/BigNumUtils.ts';
import { openView } from '../core/views.ts';
import { Component } from '../engine/components/Component.ts';
import type { Container } from '../engine/display/Container.ts';
import { Decimal } from '../engine/resources/codecs.ts';
import type { LineUpHero, LineUpInfo } from '../pvp/LineUpInfo.ts';
import type { CommIconData } from '../ui/icons/CommIconData.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortTrainState } from './FortDefine.ts';
import type { PrayResult } from './FortPrayResultPopView.ts';
import type { FortCamp } from './FortRecords.ts';

type CampRow = Tables['fort_campitemrewards'];

const HERO = 2;
const HOUR = 3600;
/** Of a formation without its second place. */
const PLACES = [1, 3, 4, 5, 6];
const MORE_FIGHTS = 3;
/** What arms add: to what fights with enemies bring, and to the fort's income. */
export const ARMS_REWARD = 2;
export const ARMS_BONUS = 3;

/** Marks what comes only by chance, beside a "×3". */
export const CHANCE = { widget: { icon: 'ys_fonts_gl_png', pos: { x: 60, y: -4 } }, widgetClazz: ['label'] } as Pick<CommIconData, 'widget' | 'widgetClazz'>;

const heroRow = ({ n, q, ic }: LineUpHero, id: number | null) =>
  ({ id, name: n, quality: q, type: HERO, icon: ic }) as unknown as ItemRow;
const iconOf = (id: number | string, count: Amount): CommIconData => ({ itemData: ItemConfig.getData(id), count });

/** What the fort reckons, for itself and others. */
export const FortUtils = {
  /** A part that stands on the middle of its lower edge, still hidden. */
  addItemToContainer<T extends Component>(parent: Container, type: new () => T, skinName: string, x = 0, y = 0): T {
    const item = Object.assign(new type(), { skinName, x, y, visible: false });
    Object.assign(item, { anchorOffsetX: item.width / 2, anchorOffsetY: item.height });
    return parent.addChild(item);
  },

  /** Tells what a prayer or a help has brought. */
  openPrayResultPop(result: PrayResult): void {
    void openView('FortPrayResultPopView', result, () => ItemUtils.showItems([...result.awards]));
  },

  /** Gold that a building of a level brings an hour. */
  getCoinValue(level: number): string | 0 {
    const row = FortConfig.getCoinLvConfig(level);
    if (!row) return 0;
    const { v } = keyValues.toPair(row.receive);
    return new Decimal(v).times(HOUR).div(FortConfig.getInitNumber('buildReceiveTime')).toFixed();
  },

  /** Gold that all buildings bring an hour. `bonus` is the factor of what they bring more; for the own ones the arms'. */
  getIncome(levels: Record<string, number> = {}, bonus = services.arms.getArmsAfsByType(ARMS_BONUS)): string {
    const sum = Object.values(levels).reduce((all, level) => all.plus(FortUtils.getCoinValue(level)), new Decimal(0));
    return sum.plus(sum.times(bonus)).toFixed(0);
  },

  /** The picture of a building: what its next level will be, as long as there is one. */
  getBuildPicture(building: number, level: number): string {
    const row = FortConfig.getCoinLvConfig(level + 1) ?? FortConfig.getCoinLvConfig(level);
    const pictures = row?.buildshow.split(';') ?? [];
    return pictures[building - 1] ?? pictures[0] ?? '';
  },

  getGoldMultiple(passLevel: number): number {
    return TableReader.rows('fort_goldrewards').findLast(({ mainline }) => isWithin(passLevel, mainline))?.goldmultiple ?? 0;
  },

  getTrainState(camp: FortCamp | undefined): number {
    if (!camp) return FortTrainState.LOCK;
    // also when it has been counted down below 0: the server says when it is over
    if (camp.ecd) return FortTrainState.TRAIN;
    return camp.hid ? FortTrainState.FINISH : FortTrainState.IDLE;
  },

  getBattleArrayData: ({ ws }: Pick<LineUpInfo, 'ws'>): CommIconData[] =>
    Object.values(ws).flatMap((unit) => (unit
      ? { itemData: heroRow(unit, null), isBottom: true, isClick: false, extra: { lv: unit.lv, adv: unit.a, star: unit.s } }
      : [])),

  getEnemyBattleArrayData: ({ ws }: Pick<LineUpInfo, 'ws'>): { k: number; v: CommIconData }[] =>
    Object.entries(ws).flatMap(([place, unit]) => {
      if (!unit) return [];
      const { lv = 0, s: star = 0, a: adv, q: quality } = unit;
      const extra = { uid: Number(place), lv, star, adv, quality, isFoe: true };
      return { k: Number(place), v: { itemData: heroRow(unit, 0), isBottom: false, isClick: false, scale: 0.8, extra } };
    }),

  /** Five icons, some of them empty. */
  getAllBattleArrayData: ({ ws }: Pick<LineUpInfo, 'ws'>): CommIconData[] =>
    PLACES.map((place) => {
      const unit = ws[place] ?? { n: '', ic: '', q: 1 };
      return { itemData: heroRow(unit, null), isClick: false, extra: { lv: unit.lv, adv: unit.a, star: unit.s } };
    }),

  getEnemyWinRewardsData(tid: number): CommIconData[] {
    const row = FortConfig.getEnemyData(tid);
    if (!row) return [];
    const chances = FortUtils.getDropItemIconData(row.drop).map((icon) => ({ ...icon, ...CHANCE }));
    return [...FortUtils.getRewardsItemIconData(row.mustrewards), ...chances];
  },

  getPlayerMirrorWinRewardsData: (): CommIconData[] =>
    (FortConfig.getPlayerMirrorWinData(user.levels.passLevel).must ?? []).map(({ k, v }) => ({ ...iconOf(k, v), ...CHANCE })),

  getBossWinRewardData: (boss: number): CommIconData[] =>
    FortUtils.getRewardsItemIconData(FortConfig.getKillBossData(boss)?.deadrewards),

  getDropItemIconData: (drop: number | string): CommIconData[] =>
    DropConfig.getInstance().getDropItems(drop).map(({ id, c }) => iconOf(id, c)),

  getRewardsItemIconData: (awards: string | undefined): CommIconData[] => keyValues.toPairList(awards).map(({ k, v }) => iconOf(k, v)),

  /** Fights a day. */
  getChallengeNum: (): number =>
    FortConfig.getInitNumber('challengeNum') + Number(user.userVip.currentVipConfig?.challengenum ?? 0) + services.monthCard.getCardAddNum(MORE_FIGHTS),

  /** The pool's picture by how full it is; of ranges that overlap the first one counts. */
  getPraySourceByExp(exp = 1, max = 1): string {
    const entries = (FortConfig.getInitValue('prayPoolShow') ?? '').split(';').map((entry) => entry.split(':'));
    return entries.find(([, range]) => range && isWithin((exp / max) * 100, range))?.[0] ?? '';
  },

  /** What beating a stronger player's fort brings besides. */
  getEnemyFortAwardAddPercent(power: Amount): number {
    const ratio = Number(new Decimal(user.userProperty.fightScore).div(power).toFixed(1));
    const entries = (FortConfig.getInitValue('eFChallengeAdd') ?? '').split(';').map((entry) => entry.split(':'));
    return Number(entries.find(([range]) => isWithin(ratio, range))?.[1] ?? 0);
  },

  /** Energy that a camp has left. */
  getEnergy: ({ energymax }: CampRow, camp?: FortCamp): number => energymax - (camp?.e ?? 0),
  /** Percent of what a training brings, the more the more energy is left. */
  getTrainIncome: (row: CampRow, camp?: FortCamp): number => 100 + FortUtils.getEnergy(row, camp) * row.trainincome,

  /** The hero's fragments, then what the camp gives. */
  getTrainItemAwards(campId: number, camp: FortCamp | undefined, multiple = 1, hero = camp?.hid): KeyValue<Amount>[] {
    const row = FortConfig.getTrainConfig(campId);
    if (!row) return [];
    const percent = FortUtils.getTrainIncome(row, camp);
    const share = (count: Amount) =>
      new Decimal(count).times(percent).div(100).times(multiple).integerValue(Decimal.ROUND_CEIL).toFixed();
    const drops = DropConfig.getInstance().getDropItems(row.itemrewards).map(({ id, c }) => ({ k: id, v: share(c) }));
    const heroBase = TableReader.row('hero_base', hero ?? 0);
    const patches = heroBase && FortConfig.getTrainFragmentData(heroBase.quality, FortUtils.getEnergy(row, camp));
    return patches ? [{ k: Number(heroBase.fragment), v: patches.patchnum * multiple }, ...drops] : drops;
  },
};
