import { ItemEffect } from '../../src/core/items/Item.ts';
import { socket } from '../../src/core/socket.ts';
import { user } from '../../src/core/user.ts';
import { until } from '../../src/engine/testing.ts';
import { bag } from '../../standin/game/bag.ts';
import type { Role } from '../../standin/game/game.ts';
import { deploy } from '../../standin/game/growth/deploy.ts';
import { heroArms } from '../../standin/game/growth/heroArms.ts';
import { type Hero, heroes } from '../../standin/game/heroes/heroes.ts';
import { table } from '../../standin/tables.ts';

const EQUIPMENT = 6;
const WORKSHOP = 22;
/** From here on items that aren't mere resources begin. */
const ITEMS = 1000;
/** Number of levels that a hero gains at once while there is gold for it. */
const STEPS = [10, 1];

const done = (request: Promise<unknown>) => until(request).then(() => true, () => false);

/** How good a hero is at the same level as the others. */
function promise({ id, star, awk, adv }: Hero) {
  const { baseattr, multiple } = table('hero_base')[id];
  const [, attack] = /101:(\d+)/.exec(String(baseattr))!;
  return Number(attack) * Number(multiple) ** star * (1 + (awk + adv) / 10);
}

/** The better ones of those who joined take places in the army; whom they relieve gives back the gold. */
async function choose(role: Role) {
  const { list, formation } = heroes(role);
  const best = list.toSorted((a, b) => promise(b) - promise(a)).slice(0, Object.keys(formation).length).map(({ id }) => id);
  const fresh = best.filter((id) => !Object.values(formation).includes(id));
  const old = Object.entries(formation).filter(([, id]) => !best.includes(id));
  for (const [i, [place, id]] of old.entries()) {
    await done(user.hero.heroFight(Number(place), fresh[i]));
    if (role.parts.levels.passed >= WORKSHOP) await done(user.work.meltHeroResolve(id));
  }
}

const TEN = 10;
/** Requests that recruit: for tickets, and from the chosen camp. */
const RECRUITS = { usual: 3602, ofCamp: 3603 } as const;
/** Somebody has to be the first. */
const CAMP = 2;
const ALL_PIECES = 10;
/** Pieces gain ten levels at once, then one. */
const BY = [2, 1];

/** Does something until it can't be done any more. */
async function whilePossible(act: () => Promise<unknown>, most = 60) {
  let times = 0;
  while (times < most && await done(act())) times++;
  return times;
}

/** Boxes, and what holds minutes of income. */
const OPENED: readonly number[] = [ItemEffect.boxWithKey, ItemEffect.choice, ItemEffect.income, ItemEffect.box];

/** Opens every box and reads every manual. Of what a box lets choose, they take what they have least of. */
async function openAll(role: Role) {
  const owned = bag(role);
  const countOf = (id: number | string) => Math.floor(Number(owned[Number(id)] ?? 0));
  for (const { id, effecttype, param, batchusenum } of Object.values(table('item_base'))) {
    if (!countOf(id) || !OPENED.includes(Number(effecttype))) continue;
    const most = Number(batchusenum) > 0 ? Number(batchusenum) : Infinity;
    if (effecttype === ItemEffect.choice) {
      const options = String(param).split('|').map((option) => option.split(','));
      const each = Math.min(most, Math.ceil(countOf(id) / options.length));
      for (const [exchId] of options.toSorted(([, a], [, b]) => countOf(a) - countOf(b))) {
        if (countOf(id)) await done(socket.fetch(3003, { useId: id, useNum: Math.min(each, countOf(id)), exchId }));
      }
    } else {
      const keys = effecttype === ItemEffect.boxWithKey ? countOf(String(param).split(',')[0]) : Infinity;
      const useNum = Math.min(most, countOf(id), keys);
      if (useNum > 0) await done(socket.fetch(3003, { useId: id, useNum }));
    }
  }
}

/** Tickets become heroes, what boxes and manuals hold is taken out, and what is there of fragments and alloys raises the army and its commander. */
export async function raise(role: Role, army: readonly Hero[]) {
  await openAll(role);
  await whilePossible(() => socket.fetch(RECRUITS.usual, { num: TEN }));
  if (!user.recruit.freeChange) await done(user.recruit.changeCamp(CAMP));
  await whilePossible(() => socket.fetch(RECRUITS.ofCamp, { num: TEN, poolId: user.recruit.pid }));
  for (const { id } of army) {
    await whilePossible(() => user.hero.upStar(id));
    await whilePossible(() => user.hero.break(id));
    await whilePossible(() => user.hero.upDegree(id));
  }
  // a player's levels cost more than theirs
  const enough = Math.min(...army.map(({ lv }) => lv)) / 2;
  while (user.level.level < enough && await done(user.hero.upAvatarGrade())) { /* once more */ }
  await done(user.hero.upAvatarDegree());
}

const SLOTS = [1, 2];
/** What the shop for weapons sells for gold: parts and plans, which they keep a stock of, and boxes. */
const ARMS_SHOP = { page: 9001, stock: { 1: 2901, 2: 2902 }, boxes: 6 };
const STOCK = 60;
const buyForArms = (gid: number) => done(socket.fetch(3152, { pageId: ARMS_SHOP.page, gid, num: 1 }));

/** Weapons and orders are made of the fragments that are there, who carries none takes what is free, and all that is carried gains levels. */
export async function carry(role: Role) {
  const { list: arms } = heroArms(role);
  const { commands, worn } = deploy(role);
  const fighting = Object.values(heroes(role).formation);
  for (const [id, { hid }] of Object.entries(arms)) if (hid && !fighting.includes(hid)) await done(socket.fetch(4886, { id, hid }));
  for (const [hid, slots] of Object.entries(worn)) {
    if (fighting.includes(Number(hid))) continue;
    for (const pos of SLOTS) if (slots[pos]) await done(socket.fetch(4570, { id: slots[pos], hid: Number(hid), pos }));
  }
  // the best first; further fragments are for the steps of those that are carried
  const isWanted = (pos: number) => Object.values(arms).filter(({ tid }) => table('arms_arms')[tid].pos === pos).length < fighting.length;
  while (SLOTS.some(isWanted) && await buyForArms(ARMS_SHOP.boxes)) { /* one more */ }
  await openAll(role);
  for (const { id, pos } of Object.values(table('arms_arms')).toReversed()) {
    while (isWanted(pos) && await done(socket.fetch(4882, { tid: id, num: 1 }))) { /* one more */ }
  }
  for (const { id } of Object.values(table('command_base'))) await whilePossible(() => socket.fetch(4562, { tid: id }));
  for (const hid of fighting) {
    for (const pos of SLOTS) {
      const ofPlace = Object.entries(arms).filter(([, { tid }]) => table('arms_arms')[tid].pos === pos);
      const arm = ofPlace.some(([, one]) => one.hid === hid) ? undefined : ofPlace.find(([, one]) => !one.hid);
      if (arm) await done(socket.fetch(4885, { id: arm[0], hid, pos }));
      const carried = Object.values(worn).flatMap((slots) => Object.values(slots));
      const order = worn[hid]?.[pos] ? undefined : Object.keys(commands).find((id) => !carried.includes(Number(id)));
      if (order) await done(socket.fetch(4569, { id: Number(order), hid, pos }));
    }
  }
  for (const [gid, id] of Object.entries(ARMS_SHOP.stock)) {
    while (Number(bag(role)[id] ?? 0) < STOCK && await buyForArms(Number(gid))) { /* one more */ }
  }
  for (const [id] of Object.entries(arms).filter(([, { hid }]) => hid)) {
    for (const ty of STEPS) await whilePossible(() => socket.fetch(4883, { id, ty }));
    await whilePossible(() => socket.fetch(4884, { id }));
  }
  for (const id of Object.values(worn).flatMap((slots) => SLOTS.flatMap((slot) => slots[slot] ?? []))) {
    for (const ty of STEPS) await whilePossible(() => socket.fetch(4567, { id, ty }));
    await whilePossible(() => socket.fetch(4568, { id }));
  }
}

const BUILDINGS = [1, 2, 3];
const PRAYERS = 3;

/** Builds what the fort's level allows, fetches what its buildings have earned, and prays. */
export async function tendFort() {
  for (const id of BUILDINGS) await whilePossible(() => socket.fetch(4505, { id }));
  await done(socket.fetch(4506));
  await whilePossible(() => socket.fetch(4507, { type: 0 }), PRAYERS);
}

/** Hours of income for diamonds, as often as a day allows: supplies of gold, and quick incomes. */
export async function buyIncome() {
  await whilePossible(() => socket.fetch(4303, { num: 1 }));
  await whilePossible(() => user.levels.execute(3525));
}

/** Spends the items that a shop takes for others. */
export async function shop(role: Role) {
  const owned = bag(role);
  for (const { pageid: pageId, page } of Object.values(table('shop_page'))) {
    for (const { index, price } of Object.values(table(`shop_${page}`))) {
      const [currency, sum] = String(price).split(':').map(Number);
      const isPayable = () => currency >= ITEMS && Number(owned[currency] ?? 0) >= sum;
      await whilePossible(() => (isPayable() ? socket.fetch(3152, { pageId, gid: Number(index), num: 1 }) : Promise.reject(new Error('too dear'))));
    }
  }
}

/** What a player does with the gold that has come in: their army gains levels, the weakest first, and wears what they have found. */
export async function grow(role: Role, lineUp: (role: Role) => Promise<unknown> = choose) {
  await done(user.levels.execute(3524));
  await lineUp(role);
  const { list, formation } = heroes(role);
  const army = list.filter(({ id }) => Object.values(formation).includes(id));
  await raise(role, army);
  for (const step of STEPS) {
    for (let isRich = true; isRich;) {
      const [weakest] = army.toSorted((a, b) => a.lv - b.lv);
      isRich = await done(user.hero.upGrade(weakest.id, step));
    }
  }
  if (role.parts.levels.passed >= EQUIPMENT) {
    for (const { id } of army) {
      await done(user.equip.fastWear(id, 1, 0));
      // pieces cost less than levels do, and are never ahead of them
      for (const by of BY) await whilePossible(() => user.equip.upgrade(id, ALL_PIECES, by), 2);
    }
  }
}
