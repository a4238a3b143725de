import { isObservableMap, isObservableSet } from 'mobx';
import { brought } from '../../src/core/features.ts';
import { user } from '../../src/core/user.ts';
import { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { neighbour } from '../game/crowd.ts';

/** What the client knows: each value by its way, such as "friend.f.900012.lv". */
type Known = ReadonlyMap<string, string>;

const DEEPEST = 7;
/** What looks as if the server had told it, but belongs to the client, or to the moment of the login. */
const CLIENT_OWN = [
  // counts changes, for whoever redraws
  /obs(er(ver)?)?$/i, /version$/i, /^forbidArea\.supply$/, /^gunFight\.changes$/,
  // all that the login's reply has said, of which other stores keep what is read
  /^userProperty\.avatarInfo/, /^userInfo\.so/, /^server\.serverData\.rs/, /^appearance\.serverData\.aps/, /^levels\.idleInfo\.(gg|go)/,
  // which heroes have been seen as new, which lines were read, how many are kept, and who is talked to (the server hears of them with the first line)
  /^hero\.heroResults/, /^chat\.allMsgs\.(size|\d+\.ir)/, /^chat\.targetId/, /^chat\.pas/,
  // the tutorial leaves out by itself what is over, and knows what was open at the login
  /^guide\./,
  // whether the player has looked at the boosters since the login
  /^AdManager\.(first|autoFirst)Red/,
  // newer activities follow, until a login brings them by number
  /^activity\._availableActs\.\d/,
  // the last throw: its number, and where the figure stood before it
  /^monopoly\.(lp|dn)$/,
  // what the last wave has brought, and whether kills are still reported one by one; sums follow a moment after their parts
  /^levels\.(currentChallengeAward|(idleInfo\.)?ak$|idleInfo\.ob)/, /^hero\.heros\.\d+\.heroAttr/,
  // counted up or down, also below none
  /^defense\.a?t$/, /^gunFight\.fcd$/, /^heroModule\.nextStudyRemaT$/, /^levels\.(idleInfo\.sd|limitGiftModel\.giftOpenInfo)/,
  // old times that nobody asks for any more, and offers that have ended
  /^expedition\.discShopT$/, /^arena\.rt$/, /^levels\.(hookGift|idleInfo\.b\b)/, /^surgiftMenu\.hasNumMap/,
  // counted for the day that it was told on
  /^wechat\.(dcnt|countedOn)$/,
  // mails come when their list opens
  /^email\.emailList/,
  // which lines are new; activities that were held back once
  /^chat\.recordNewSystemMsg/, /^activity\._bannedActs/,
  // notices that come at logins; whether something was bought since then
  /^luxuryFund\.hs/, /^superVip\.(drn|recordDrn)$/,
  // the first kills after a login are counted, also while the other login looks
  /^levels\.(idleInfo\.)?ak$/,
  // the income of who was away for long shows at their login
  /^levels\.idle(Awards|Info\.pu)/,
  // a page of a ranking is kept for a while, as long as it shows
  /^rank\.rankDataMap/,
  // grows until the player looks into it; the area that they look at, which a fresh login doesn't know
  /^(localM|m)inewar\.(package|mineArea$|mineInfo)/,
  // at the comparison the other role comes too
  /^gunFight\.coures\.\d+\.svrn/,
  // worked out when the chapters show
  /^expedition\.chapListDatas\..*\.isOpen1$/,
  // asked for when a window opens: the boss who was looked at last, how the last battle has ended
  /^fort\.bossData/, /^gunFight\.(wc|(score|kill)Ranks)/,
  // how strong the legion is, and who camps around the own one
  /^legion\.lvo\.(r|s|ms\.\d+\.(s|t|lv|so|ic|ct))\b/, /^fort\.(lfs|fs|ff\.fb)/, /^legionScience\.hl/,
  // research runs on by itself; its counters only say that something has changed
  /^legion(Science|Support)\.upSpeObser/, /^legionScience\.(svo|hl\.\d+)\.t$/,
];

/** Asked for when a screen opens: what all players do there comes by pushes only as long as it shows. */
const ASKED_FOR = [
  /^arena\.arenaInfo/, /^gunFight\./, /^(defense|spaceTime)\./, /^legionOrder\.asp/, /^(localM|m)inewar\./, /^legionDungeon\.n(pcMap|ewNpcData)/,
  /^BraveTrialsModel\.(btPassDatas|data\.bo)/, /^forbidArea\.(allSeverSumCustNums|fullSevChaListDatas|hasAllHero)/,
];

/** Reads all stores. What is empty counts as not there. `open` is the store whose screen shows. */
export function readStores(open = ''): Known {
  const isLeftOut = (way: string) => (
    CLIENT_OWN.some((one) => one.test(way)) || (way.split('.')[0] !== open && ASKED_FOR.some((one) => one.test(way)))
  );
  const known = new Map<string, string>();
  const stores = allStores();
  const above = new Set<unknown>(stores.map(([, store]) => store));
  const read = (way: string, value: unknown, depth: number) => {
    if (isEmpty(value) || typeof value === 'function' || value instanceof DisplayObject || isLeftOut(way)) return;
    if (typeof value !== 'object') {
      known.set(way, String(value));
      return;
    }
    if (above.has(value) || depth > DEEPEST) return;
    // how strong others are by now, and how they look, is told when it is asked for
    if (isOther(value!)) {
      known.set(way, 'another player');
      return;
    }
    above.add(value);
    const parts = partsOf(value!).filter(([, part]) => !isEmpty(part));
    if ((Array.isArray(value) || isMap(value)) && parts.length) read(`${way}.size`, parts.length, depth);
    for (const [name, part] of parts) read(`${way}.${name}`, part, depth + 1);
    above.delete(value);
  };
  for (const [name, store] of stores) for (const [field, value] of partsOf(store)) read(`${name}.${field}`, value, 1);
  return known;
}

/** What the player's data are kept in. Services that load at logins keep some, too. */
function allStores(): (readonly [name: string, store: object])[] {
  const stores = Object.keys(brought.stores).map((name) => [name, user[name as keyof typeof user] as object] as const);
  const loading = new Set<object>([...brought.atLogin.flatMap((all) => all()), ...Object.values(brought.atOpening).map((one) => one())]);
  for (const [, store] of stores) loading.delete(store);
  return [...stores, ...[...loading].map((one) => [one.constructor.name.replace(/^_/, ''), one] as const)];
}

const isOther = (value: object) => !Array.isArray(value) && Object.values(value).some((part) => ['number', 'string'].includes(typeof part) && neighbour(Number(part)));
const isEmpty = (value: unknown) => !value || value === '0';
const isSet = (value: unknown): value is ReadonlySet<unknown> => value instanceof Set || isObservableSet(value);
const isMap = (value: unknown): value is ReadonlyMap<unknown, unknown> => value instanceof Map || isObservableMap(value);

function partsOf(value: object): [string, unknown][] {
  // records go by their id: their order may be the player's own
  if (Array.isArray(value)) return value.map((part, place) => [String(part?.id ?? place), part]);
  if (isMap(value)) return [...value].map(([key, part]) => [String(key), part]);
  if (isSet(value)) return [...value].map((part) => [String(part), true]);
  const names = new Set(Object.keys(value));
  // observable fields are accessors of the class
  for (let type = Object.getPrototypeOf(value); type && type !== Object.prototype; type = Object.getPrototypeOf(type)) {
    for (const [name, { get, set }] of Object.entries(Object.getOwnPropertyDescriptors(type))) if (get && set) names.add(name);
  }
  return [...names].map((name) => [name, (value as Record<string, unknown>)[name]]);
}

export const NOTHING = 'nothing';
export interface Difference { way: string; here: string; there: string }

/** Nobody sees what is left of an activity that has gone. */
const activityOf = (way: string) => /^activity\.models\.\d+/.exec(way)?.[0];

/**
 * What the client held otherwise than two fresh logins agree on. What differs between those moves by itself; what was
 * there before them, nobody has told.
 */
export function differences(held: Known, { blank, fresh, again }: Record<'blank' | 'fresh' | 'again', Known>): Difference[] {
  const told = [...fresh].filter(([way, there]) => again.get(way) === there && blank.get(way) !== there && held.get(way) !== there);
  const activities = new Set([...fresh.keys()].map(activityOf));
  const gone = [...held].filter(([way, here]) =>
    !fresh.has(way) && !again.has(way) && blank.get(way) !== here && activities.has(activityOf(way)));
  return [
    ...told.map(([way, there]) => ({ way, there, here: held.get(way) ?? NOTHING })),
    ...gone.map(([way, here]) => ({ way, here, there: NOTHING })),
  ];
}
