/*
 * Answers two requests about another player: a card with their heroes, and a friendly battle
 * against them. The card joins the person's general data with the formation and with the fighters
 * worked out from it, matched by place. Both requests take the other side from `sideOfPlayer`, so
 * the card's values and the battle rest on the same line-up.
 */
import { Attrib } from '../../../src/battle/simulation/units/Attrib.ts';
import { stagesReached } from '../../../src/heroes/stagesReached.ts';
import { table } from '../../tables.ts';
import { commandsOf } from '../growth/deploy.ts';
import { areFriends, isBlocked } from './friends.ts';
import { on, refuse } from '../game.ts';
import { sideOf } from '../heroes/heroes.ts';
import { wornPieces } from '../inventory/equipment.ts';
import { personOf } from '../people.ts';
import { formationOf, sideOfPlayer } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { valueOf } from '../battle/sides.ts';

const NOBODY = 1001;
const FRIENDLY = 40;
const SKIN = 4;

on(2013, (role, { tid }) => {
  const id = Number(tid);
  const { name, passed, power, legion, sid, head, looks } = personOf(role.world, id) ?? refuse(NOBODY);
  // Someone may be known as a person and still have no role here; their heroes then get empty
  // lists for `he` and `hc`.
  const other = role.world.find(id);
  const { fighters } = sideOfPlayer(role.world, id);
  const ws = Object.entries(formationOf(role.world, id)).map(([place, { id: hid, lv, star, awk, adv }]) => {
    const { name: n, quality, icon } = table('hero_base')[hid];
    const fighter = fighters.find(({ p }) => p === Number(place))!;
    const bav = { [Attrib.FINAL_ATK]: valueOf(fighter, 'attack'), [Attrib.FINAL_DEF]: valueOf(fighter, 'defence'), [Attrib.FINAL_HP]: valueOf(fighter, 'hp') };
    return {
      hid, n, q: Number(quality) + stagesReached(table('hero_advance')[hid]?.condition, adv), ic: icon, lv, s: star, awk, a: adv, bav,
      he: other ? wornPieces(other, hid).map(({ id: piece }) => piece) : [], hc: other ? commandsOf(other, hid) : [],
    };
  });
  // Heroes are numbered anew from 1 without gaps: places 2 and 5 become keys 1 and 2.
  return {
    id, n: name, oid: passed, s: power, ln: legion, sn: `S${sid}`, h: head, mg: looks[SKIN], ap: looks,
    ws: Object.fromEntries(ws.map((hero, place) => [place + 1, hero])),
    f: areFriends(role, id) ? 1 : 0, b: isBlocked(role, id) ? 1 : 0, bf: id === role.id ? 0 : 1,
  };
});

on(3058, (role, { targetId }) => {
  if (targetId === role.id) refuse(NOBODY);
  return { fr: battle(role, sideOf(role), sideOfPlayer(role.world, targetId), { style: FRIENDLY }).fr };
});
