import type { AwardEntry, ItemRow } from '../../core/items/Item.ts';
import { BagPage } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import type { CommIconData, IconExtra } from '../../ui/icons/CommIconData.ts';
import { WorkConfig } from './WorkConfig.ts';
import { WorkOpt, WorkType } from './WorkConst.ts';

/** How far a piece has grown, and what that has cost. */
export interface PieceExtra extends IconExtra {
  /** Steps done towards a hero's next degree. */
  an?: number;
  /** Experience in the smelt level. */
  se?: number;
  /** Level of an arm's mark. */
  mlv?: number;
  /** What its levels have cost. */
  lc?: AwardEntry[];
  /** What smelting has cost. */
  sc?: AwardEntry[];
  starC?: AwardEntry[];
  potC?: AwardEntry[];
}

/** Something that the workshop takes: a piece with its growth, or a whole stack of fragments. */
export type Offer = CommIconData & { itemData: ItemRow; extra?: PieceExtra };

interface PieceRow extends ItemRow {
  equipsuitid: number;
  pos: number;
}
type Key = (offer: Offer) => number;

const sortedBy = (...keys: Key[]) => (a: Offer, b: Offer) =>
  keys.reduce((order, key) => order || key(a) - key(b), 0);

const quality: Key = ({ itemData }) => -itemData.quality;
const id: Key = ({ itemData }) => itemData.id;
const byQuality = sortedBy(quality, id);
const byPlace = sortedBy(
  quality, ({ itemData }) => (itemData as PieceRow).equipsuitid, ({ itemData }) => (itemData as PieceRow).pos, id,
);

const ofBag = (page: number) => (user.bag.getCategoryMap(page) ?? []).map(services.bag.createItem) as Offer[];

/** Grown beyond what a new hero is. Stars stay with him. */
const isGrown = ({ lv, awk, an, adv }: HeroVo) => lv > 1 || awk > 0 || an > 0 || adv > 0;

/** Heroes that can be set back: those who fight can't. */
export const resettable = (): HeroVo[] =>
  user.hero.heros.filter((hero) => !user.hero.isFightById(hero.id) && isGrown(hero));

function createHeroItem({ id: uid, lv, star, awk, adv, an, lc }: HeroVo): Offer {
  const row = HeroConfig.getHeroBaseConfig(uid);
  return { itemData: row, isBottom: true, extra: { lv, star, break: awk, adv, an, country: row.country, uid, lc } };
}

function createDeployItem(uid: string, { tid, lv = 0, star = 0 }: { tid: number; lv?: number; star?: number }): Offer {
  const itemData = { ...ItemConfig.getData(tid)! };
  return { itemData, showIcon: itemData.item, isBottom: true, extra: { lv, star, uid } };
}

type HeroArm = (typeof services.heroArms.curHasHeroArms)[number];

function createHeroArmsItem({ uid, data: { tid, lv = 0, step = 0, mlv = 0 } }: HeroArm): Offer {
  return { itemData: ItemConfig.getData(tid)!, from: 'bag', isBottom: true, extra: { lv, break: step, mlv, uid } };
}

const spareCommands = () => Object.entries(user.deploy.cm ?? {})
  .filter(([uid]) => !services.deploy.getCommandVoState(uid))
  .map(([uid, command]) => createDeployItem(uid, command))
  .toSorted(byQuality);

const spareArms = () => services.heroArms.curHasHeroArms
  .filter(({ data }) => !data.hid)
  .map(createHeroArmsItem)
  .toSorted(byQuality);

/** Pieces that nobody uses, by kind: what can be taken apart. */
const SPARE: Readonly<Record<number, () => Offer[]>> = {
  [WorkType.WORK_EQUIP]: () => ofBag(BagPage.equipment).toSorted(byPlace),
  [WorkType.WORK_HERO]: () => resettable().map(createHeroItem),
  [WorkType.WORK_DEPLOY]: spareCommands,
  [WorkType.WORK_HEROARMS]: spareArms,
};

/** Ungrown pieces can be melted too; heroes never. */
const isNew = ({ extra: { lv, star, break: broken, se } = {} }: Offer) => !lv && !star && !broken && !se;

const isAtHome = ({ herocheck = 0 }: ItemRow) =>
  (user.hero.getHero(herocheck)?.star ?? -1) >= WorkConfig.getInitValue('minHstar');

/** What a page of the workshop offers in these qualities. */
export function offersOf(type: number, page: number, qualities: readonly number[]): Offer[] {
  const isIn = ({ itemData }: Offer) => qualities.includes(itemData.quality);
  if (page === WorkOpt.WORK_DIS) return SPARE[type]().filter(isIn);
  const canMelt = (offer: Offer) => isIn(offer) && WorkConfig.meltItem(type, offer.itemData.id) !== undefined;
  const fragments = ofBag(BagPage.fragment).filter(canMelt).toSorted(byQuality);
  if (type === WorkType.WORK_HERO) return fragments.filter(({ itemData }) => isAtHome(itemData));
  return [...fragments, ...SPARE[type]().filter((piece) => canMelt(piece) && isNew(piece))];
}
