/*
 * Exchanges the growth of two heroes for a price: levels, stars, breaks and degrees with their
 * noted costs, and also their transformation and mastery. Everything is checked and paid before
 * the first change, and the powers are told only once all parts have changed sides.
 */
import { setting, table } from '../../tables.ts';
import { amountsOf, pay } from '../bag.ts';
import { on, refuse, type Role } from '../game.ts';
import { findHero, type Hero, heroes, MODIFIED, recordOf, STEPS, tellPowers, UNKNOWN_HERO } from './heroes.ts';
import { mastery } from './mastery.ts';
import { transformation } from './transformation.ts';

const DIAMOND = 1;
const SLOTS = [0, 1, 2, 3];

const init = (key: string) => Number(setting('hero_init', key));

// the one who gives and the one who gets exchange all that they have grown
on(3469, (role, { sHid, tHid }) => {
  const both = [findHero(role, sHid), findHero(role, tHid)];
  const [source, target] = both;
  const fighting = Object.values(heroes(role).formation);
  const groups = Object.values(table('hero_displace')).map(({ hero }) => String(hero).split(',').map(Number));
  // Both must share a group of the table, be different heroes and stand outside the usual
  // formation; only the giving one needs enough breaks.
  const isAllowed = sHid !== tHid && groups.some((group) => group.includes(sHid) && group.includes(tHid))
    && source.awk >= init('preCondition') && !both.some(({ id }) => fighting.includes(id));
  if (!isAllowed) refuse(UNKNOWN_HERO);
  pay(role, costsOf(role, source, target));
  // The ids are taken out so that each record stays the same hero. The empty default for lc
  // matters: without it a hero would keep his old costs beside the other's growth.
  const { id: _source, lc = [], ...growth } = source;
  const { id: _target, lc: otherLc = [], ...other } = target;
  Object.assign(source, other, { lc: otherLc });
  Object.assign(target, growth, { lc });
  const { levels, choices } = transformation(role);
  const { slots, targets } = mastery(role);
  for (const byHero of [levels, choices, slots]) swap(byHero, sHid, tHid);
  // Targets have joined keys, so they are exchanged slot by slot.
  for (const slot of SLOTS) swap(targets, `${sHid}:${slot}`, `${tHid}:${slot}`);
  tellPowers(role);
  const told = <T>(byHero: Record<number, T>, none: T) => Object.fromEntries([sHid, tHid].map((id) => [id, byHero[id] ?? none]));
  return {
    uhs: both.map((hero) => ({ o: MODIFIED, v: recordOf(role, hero) })),
    tlv: told(levels, 0), hlt: told(choices, {}), sl: told(slots, {}),
  };
});

/**
 * Both are read before either is deleted. A side that had nothing leaves no key behind, rather
 * than one holding undefined.
 */
function swap(map: Record<number | string, unknown>, a: number | string, b: number | string) {
  const { [a]: ofA, [b]: ofB } = map;
  delete map[a];
  delete map[b];
  if (ofB !== undefined) map[a] = ofB;
  if (ofA !== undefined) map[b] = ofA;
}

function costsOf(role: Role, source: Hero, target: Hero) {
  const worth = ({ id, adv, an }: Hero) =>
    adv * (an || STEPS) * init('ascendCost') + (transformation(role).levels[id] ?? 0) * init('transformCost');
  const { quality } = table('hero_base')[source.id];
  // Only the first character of an entry is compared, so a quality has one digit; the amounts
  // follow the first comma. Without a matching entry the price is diamonds alone.
  const extra = String(setting('hero_init', 'displaceItem')).split('|').find((entry) => Number(entry[0]) === Number(quality));
  return [
    { k: DIAMOND, v: Math.max(worth(source), worth(target), init('minCost')) },
    ...(extra ? amountsOf(extra.slice(extra.indexOf(',') + 1)) : []),
  ];
}
