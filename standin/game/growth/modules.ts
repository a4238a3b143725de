import type { KeyValue } from '../../../src/core/tables/keyValues.ts';
import type { ModuleVo } from '../../../src/growth/modules/HeroModuleModel.ts';
import { Channel, MessageType } from '../../../src/social/chat/ChatMessage.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { countStudies, isCheaper } from '../activities/discounts.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { type Amount, amountOf, amountsOf, grant, note, owned, pay } from '../bag.ts';
import { actorOf, sayToAll } from '../social/chat.ts';
import { HOUR, on, part, refuse, type Role } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { levels } from '../campaign/levels.ts';
import { personOfRole } from '../people.ts';
import { veteran } from '../veteran.ts';

const SYSTEM = 92;
const DISCOUNT = 10030;
const UNKNOWN_MODULE = 1401;
const NOT_POSSIBLE = 1001;
const CAMPS = [1, 2, 3, 4];
const POSITIONS = [1, 2, 3, 4, 5, 6];
const PIECES = [2, 4, 6];
const FULL_SUIT = 6;
/** Colours without an added attribute end here; each further one brings one. */
const PLAIN_COLOUR = 3;
const BEST_COLOUR = 7;
/** What players read when somebody shows a module. */
const SHOWN = 2;

type Plan = Record<number, number>;

const modules = part('modules', () => ({
  list: {} as Record<number, ModuleVo>,
  last: 0,
  plans: { 1: {} } as Record<number, Plan>,
  using: 1,
  /** By plan, by the camp of six modules: the camp whose effect the player has bought for them. */
  changed: {} as Record<number, Record<number, number>>,
  camp: undefined as number | undefined,
  /** When the next study is free. */
  free: 0,
}));

const setting = (name: string) => String(settingOf('module_init', name));
const find = (role: Role, uid: number) => modules(role).list[uid] ?? refuse(UNKNOWN_MODULE);
const rowOf = ({ tid }: ModuleVo) => table('module_module')[tid];
const isFitted = (role: Role, uid: number) => Object.values(modules(role).plans).some((plan) => Object.values(plan).includes(uid));
const pick = <T>(role: Role, list: readonly T[]): T => list[Math.floor(role.world.random() * list.length)];

// --- effects ---

/** The suits of a plan, by pieces: camps, and the rows of what they bring. A suit is as good as its worst module. */
function suitsOf(role: Role, plan: number): Record<number, KeyValue[]> {
  const { plans, list, changed } = modules(role);
  const rows = Object.values(plans[plan] ?? {}).map((uid) => rowOf(list[uid]));
  const effects: Record<number, KeyValue[]> = {};
  for (const camp of CAMPS) {
    const colours = rows.filter((row) => row.camp === camp).map(({ color }) => color);
    for (const num of PIECES.filter((pieces) => pieces <= colours.length)) {
      const wanted = num === FULL_SUIT ? changed[plan]?.[camp] ?? camp : camp;
      // the best of as many as it takes
      const colour = colours.toSorted((a, b) => b - a)[num - 1];
      const row = Object.values(table('module_suit')).find((suit) => suit.camp === wanted && suit.num === num && suit.color === colour)!;
      (effects[num] ??= []).push({ k: wanted, v: row.id });
    }
  }
  return effects;
}

const effectsOf = (role: Role) =>
  Object.fromEntries(Object.keys(modules(role).plans).map((plan) => [plan, suitsOf(role, Number(plan))]));

function ownAttribute(module: ModuleVo): KeyValue {
  const { fixedattribute, upgrade, color } = rowOf(module);
  const factor = Number(amountsOf(setting('upgradeRatio')).find(({ k }) => k === color)!.v);
  const { k, v } = amountOf(fixedattribute);
  return { k, v: Number(v) + (module.lv - 1) * Number(amountOf(upgrade).v) * factor };
}

/** Each module strengthens the heroes of its camp, and what was added to it those of the camp that it names. */
roleSource(SYSTEM, (role) => {
  const { plans, using, list } = modules(role);
  const camps: Record<number, Attributes> = {};
  const add = (camp: number, { k, v }: Amount) => {
    const sum = (camps[camp] ??= {});
    sum[k] = (sum[k] ?? 0) + Number(v);
  };
  for (const module of Object.values(plans[using]).map((uid) => list[uid])) {
    add(rowOf(module).camp, ownAttribute(module));
    for (const id of module.aId ?? []) add(table('module_attribute')[id].camp, amountOf(table('module_attribute')[id].attribute));
  }
  for (const { k, v } of Object.values(suitsOf(role, using)).flat()) add(k, amountOf(table('module_suit')[v].attribute));
  return { camps };
});

function changed(role: Role, module: ModuleVo) {
  if (isFitted(role, module.uid)) attributesChanged(role);
  return { m: module, em: effectsOf(role) };
}

// --- getting modules ---

const drawAttribute = (role: Role, module: ModuleVo) =>
  Number(pick(role, Object.values(table('module_attribute')).filter(({ camp }) => camp === rowOf(module).camp)).id);

function make(role: Role, tid: number, growth: Partial<ModuleVo> = {}): ModuleVo {
  const data = modules(role);
  const module: ModuleVo = { uid: ++data.last, tid, lv: 1, l: 0, aId: [], ...growth };
  while (module.aId!.length < rowOf(module).color - PLAIN_COLOUR) module.aId!.push(drawAttribute(role, module));
  return (data.list[module.uid] = module);
}

function draw(role: Role): ModuleVo {
  let lot = role.world.random() * 100;
  const colour = amountsOf(setting('chances')).find(({ v }) => (lot -= Number(v)) < 0)?.k ?? PLAIN_COLOUR;
  const { camp } = modules(role);
  // every second one is of the chosen camp
  const of = camp && role.world.random() < 0.5 ? camp : pick(role, CAMPS);
  const row = pick(role, Object.values(table('module_module')).filter((one) => one.camp === of && one.color === colour));
  return make(role, Number(row.id));
}

const secondsToFree = (role: Role) => {
  const left = Math.ceil((modules(role).free - role.world.now()) / 1000);
  return left > 0 ? left : -1;
};

function priceOf(role: Role, isOne: boolean): Amount {
  const item = amountOf(setting(isOne ? 'drawItemCost' : 'drawItemTenCost'));
  if (Number(owned(role, item.k)) >= Number(item.v)) return item;
  return amountOf(setting(`${isCheaper(role, DISCOUNT) ? 'discount' : 'draw'}${isOne ? 'Once' : 'Ten'}Cost`));
}

on(4961, (role) => {
  const { list, plans, using, camp } = modules(role);
  return { ms: Object.values(list), pm: plans, em: effectsOf(role), up: using, fcd: secondsToFree(role), c: camp };
});

on(4962, (role, { camp }) => {
  if (!CAMPS.includes(camp)) refuse(NOT_POSSIBLE);
  modules(role).camp = camp;
  return { c: camp };
});

/** What is bought is money; the study comes with it. */
on(4963, (role, { num }) => {
  const data = modules(role);
  const isOne = num === 1;
  if (!isOne && num !== 10) refuse(NOT_POSSIBLE);
  if (isOne && data.free <= role.world.now()) data.free = role.world.now() + Number(setting('freeHours')) * HOUR;
  else {
    if (!data.camp) refuse(NOT_POSSIBLE);
    pay(role, [priceOf(role, isOne)]);
    grant(role, [amountOf(setting(isOne ? 'normalMoney' : 'countryMoney'))]);
  }
  countStudies(role, num);
  const ms = Array.from({ length: num }, () => draw(role));
  return { ms, fcd: secondsToFree(role) };
});

// --- growth ---

const levelCost = (level: number) => amountsOf(table('module_upgrade')[level].cost);

on(4964, (role, { uid }) => {
  const module = find(role, uid);
  const most = amountsOf(setting('maxLevel')).find(({ k }) => k === rowOf(module).color)!.v;
  if (module.lv >= Number(most)) refuse(NOT_POSSIBLE);
  pay(role, levelCost(module.lv));
  module.lv++;
  return changed(role, module);
});

on(4965, (role, { uid }) => {
  const module = find(role, uid);
  const { target, item, level } = table('module_breach')[module.tid] ?? refuse(NOT_POSSIBLE);
  if (module.lv < level) refuse(NOT_POSSIBLE);
  pay(role, amountsOf(item));
  module.tid = target;
  module.aId = [...(module.aId ?? []), drawAttribute(role, module)];
  return changed(role, module);
});

/** Two modules of one colour and position exchange an added attribute. */
on(4966, (role, { sUid, sAttr, tUid, tAttr }) => {
  const [source, target] = [find(role, sUid), find(role, tUid)];
  const [from, to] = [rowOf(source), rowOf(target)];
  const [given, taken] = [source.aId?.[sAttr], target.aId?.[tAttr]];
  if (sUid === tUid || from.color !== to.color || from.position !== to.position || !given || !taken) return refuse(NOT_POSSIBLE);
  const price = setting('inheritCost').split(';').map((one) => one.split(',')).find(([colour]) => Number(colour) === from.color)!;
  pay(role, [amountOf(price[1])]);
  source.aId = source.aId!.with(sAttr, taken);
  target.aId = target.aId!.with(tAttr, given);
  if (isFitted(role, sUid) || isFitted(role, tUid)) attributesChanged(role);
  return { s: source, t: target };
});

/** What its levels have cost. */
const spentOn = ({ lv }: ModuleVo) => Array.from({ length: lv - 1 }, (_, place) => levelCost(place + 1)).flat();

on(4967, (role, { uIds }) => {
  const { list, plans } = modules(role);
  const spare = [...new Set(uIds.split(',').map(Number))].map((uid) => find(role, uid));
  if (spare.some(({ uid, l }) => l || isFitted(role, uid))) refuse(NOT_POSSIBLE);
  const gains: Amount[] = [];
  for (const module of spare) {
    const { color, decompose } = rowOf(module);
    const [byChance, ...others] = amountsOf(table('module_decompose')[color].item);
    const isLucky = role.world.random() < Number(setting('decomposeChance'));
    note(gains, [...(isLucky ? [byChance] : []), ...others, ...amountsOf(decompose), ...spentOn(module)]);
    delete list[module.uid];
  }
  return { ms: Object.values(list), pm: plans, em: effectsOf(role), ob: grant(role, gains) };
});

on(4968, (role, { uid }) => {
  const module = find(role, uid);
  module.l = module.l ? 0 : 1;
  return { m: module };
});

on(4969, (role, { uid }) => {
  const module = find(role, uid);
  if (module.lv < Number(setting('resetLv')) || levels(role).passed < Number(setting('resetOpen'))) refuse(NOT_POSSIBLE);
  const gains = note([], spentOn(module));
  module.lv = 1;
  return { ...changed(role, module), ob: grant(role, gains) };
});

// --- plans ---

on(4970, (role, { camp }) => {
  const data = modules(role);
  const full = Object.keys(data.plans).map(Number).filter((plan) => FULL_SUIT in suitsOf(role, plan));
  // those that have it already would be paid for nothing
  const others = (full.includes(data.using) ? [data.using] : full).filter((plan) => suitsOf(role, plan)[FULL_SUIT][0].k !== camp);
  if (!others.length || !CAMPS.includes(camp)) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(setting('changeCost'))]);
  for (const plan of others) data.changed[plan] = { ...data.changed[plan], [rowOf(data.list[data.plans[plan][1]]).camp]: camp };
  attributesChanged(role);
  return { em: effectsOf(role) };
});

function refit(role: Role, change: (plan: Plan) => void) {
  const data = modules(role);
  const before = Object.values(suitsOf(role, data.using)).flat().map(({ v }) => v);
  change(data.plans[data.using]);
  const after = suitsOf(role, data.using);
  attributesChanged(role);
  return Object.values(after).flat().map(({ v }) => v).findLast((effect) => !before.includes(effect));
}

on(4971, (role, { pos, uid }) => {
  const module = find(role, uid);
  if (rowOf(module).position !== pos || isFitted(role, uid)) refuse(NOT_POSSIBLE);
  const ce = refit(role, (plan) => {
    plan[pos] = uid;
  });
  const { plans, using } = modules(role);
  return { pm: { [using]: plans[using] }, em: { [using]: suitsOf(role, using) }, ce };
});

on(4972, (role, { pos }) => {
  refit(role, (plan) => {
    delete plan[pos];
  });
  return { pm: modules(role).plans, em: effectsOf(role) };
});

on(4973, (role) => {
  const { plans } = modules(role);
  const last = Math.max(...Object.keys(plans).map(Number));
  if (last >= Number(setting('planMax'))) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(setting('planCost').split(';')[last - 1].split(',')[1])]);
  plans[last + 1] = {};
  return { pm: plans };
});

on(4974, (role, { planId }) => {
  const data = modules(role);
  if (!data.plans[planId]) refuse(NOT_POSSIBLE);
  data.using = planId;
  attributesChanged(role);
  return { p: planId };
});

on(4975, (role, { uid }) => {
  const module = find(role, uid);
  const { name, color } = rowOf(module);
  sayToAll(role.world, {
    c: Channel.world, t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp: SHOWN, f: [name], q: [color],
    share: { mvo: { ...module } },
  });
  return {};
});

/** A suit of six that has grown, a second plan half full, and a bag in which every kind lies. */
veteran('modules', (role) => {
  const list: Record<number, ModuleVo> = {};
  let last = 0;
  const add = (tid: number, lv = 1, l = 0) => {
    const module = { uid: ++last, tid, lv, l, aId: [] as number[] };
    for (let place = PLAIN_COLOUR; place < tid % 10; place++) module.aId.push(Math.floor(tid / 1000) * 100 + (((last + place * 3) % 8) + 1) * 10 + ((last + place) % 5) + 1);
    list[last] = module;
    return last;
  };
  const plans = {
    1: Object.fromEntries(POSITIONS.map((position) => [position, add(2000 + position * 100 + 5 + (position % 3), 24 + position * 4)])),
    2: Object.fromEntries([1, 2, 5].map((position) => [position, add(1000 + position * 100 + 5, 12)])),
  };
  for (const camp of CAMPS) for (const position of POSITIONS) add(camp * 1000 + position * 100 + 3 + ((camp + position) % 4), 1 + ((camp * position) % 9), Number(position === camp));
  add(1000 + 100 + BEST_COLOUR, 60);
  return { list, last, plans, using: 1, changed: {}, camp: 2, free: role.world.now() + 5 * HOUR };
});
