/*
 * Suggests free names, changes the commander's name and look, and redeems gift codes. A change
 * runs through its checks first, then the payment, and only then writes the player and appearance
 * state, so a refused request leaves both as they were. The price depends on how many changes the
 * role has made before.
 */
import { setting, table } from '../../tables.ts';
import { appearance, figureOf, Kind } from '../heroes/appearance.ts';
import { type Amount, amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { player, tellAccount } from '../player.ts';

const LONGEST = 10;
const Refusal = { notPossible: 1001, taken: 1003, forbidden: 1004, usedUp: 1203 };
const FIRST = ['铁血', '雷霆', '荒漠', '极地', '暗夜', '烈焰', '钢铁', '孤狼', '晨曦', '疾风'];
const LAST = ['指挥官', '将军', '猎手', '先锋', '卫士', '之鹰', '战神', '游侠', '统帅', '老兵'];

/**
 * The role's own account is left out, so someone who keeps the name and changes the look isn't
 * refused.
 */
const isTaken = (role: Role, name: string) => [...role.world.accounts.values()]
  .some(({ uid, roles }) => uid !== role.uid && roles.some((other) => other.name === name));

on(2005, (role) => {
  const pick = (words: string[]) => words[Math.floor(role.world.random() * words.length)];
  let n = pick(FIRST) + pick(LAST);
  // The listed words give four or five characters, and a random digit is added until nobody else
  // has the name.
  while (isTaken(role, n)) n += Math.floor(role.world.random() * 10);
  return { n };
});

/** The first names cost nothing; later a card does, or money. */
function costOf(role: Role): Amount {
  const costs = amountsOf(setting('avatar_init', 'nameChange'));
  // The count of earlier changes picks the cost, and the last one holds from there on: with three
  // costs, the fifth change pays the third.
  const cost = costs[player(role).named] ?? costs.at(-1)!;
  const card = amountOf(String(setting('avatar_init', 'rename')));
  return Number(cost.v) > 0 && Number(owned(role, card.k)) >= Number(card.v) ? card : cost;
}

/** The commander's own, among those that everybody can wear. */
function headOf(skin: number): number {
  const looks = table('skin_base');
  return Object.values(table('avatar_head')).find(({ id }) => looks[id].picture === looks[skin].headicon)!.id;
}

on(2003, (role, { newName, gender, idx }) => {
  const name = String(newName).trim();
  // Two lists parted by ";": a gender that is set takes the first, otherwise the second.
  const looks = String(setting('avatar_init', 'image')).split(';')[gender ? 0 : 1].split(',');
  if (!looks[idx]) refuse(Refusal.notPossible);
  // Spreading the name counts code points, so a character stored as a surrogate pair counts once.
  if (!name || [...name].length > LONGEST || /[<>&]/.test(name)) refuse(Refusal.forbidden);
  if (isTaken(role, name)) refuse(Refusal.taken);
  const cost = costOf(role);
  if (Number(cost.v) > 0) pay(role, [cost]);
  const data = player(role);
  Object.assign(data, { name, gender: gender ? 1 : 0, named: data.named + 1 });
  const { so, hr } = appearance(role);
  const look = Number(looks[idx]);
  // what was earned and is worn stays, and so does the head of who only changes the name
  if (look !== figureOf(role)) {
    appearance(role).figure = look;
    // A head without a row counts like one open to everybody, so a commander who wears none gets
    // one here.
    if (!table('avatar_head')[so[Kind.head]]?.open) so[Kind.head] = headOf(look);
  }
  // A worn fashion decides the skin, so the new look shows only without one.
  if (!so[Kind.fashion]) so[Kind.skin] = look;
  tellAccount(role);
  return { n: name, ge: data.gender, rn: data.named, so, hr };
});

/** Gift codes and what they bring; each works once a role. */
const CODES: Record<string, string> = { WELCOME: '1:100;1021:2', FRONTLINE: '1002:2;1001:10', VICTORY: '1:200;1022:1' };
const codes = part('codes', () => ({ used: [] as string[] }));

on(2004, (role, { cdkey }) => {
  const code = String(cdkey).trim().toUpperCase();
  const gift = Object.hasOwn(CODES, code) ? CODES[code] : refuse(Refusal.notPossible);
  const { used } = codes(role);
  if (used.includes(code)) refuse(Refusal.usedUp);
  used.push(code);
  return { ob: grant(role, amountsOf(gift)) };
});

on(2017, (_role, { ty, content }) => (ty >= 1 && ty <= 3 && String(content).trim() ? {} : refuse(Refusal.notPossible)));
