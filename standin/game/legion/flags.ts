import { table } from '../../tables.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { amountsOf } from '../bag.ts';
import { DAY, type World } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { earnedFlags, FOR_EVER, wornFlags } from './flagPieces.ts';
import { givenTo, type Legion, legionOf } from './legions.ts';
import { flagTimes, powerOfLegion, rolesOf, tellLegion } from './membership.ts';
import { victories } from './war/wars.ts';

const LEGION = 17;
const LENT = 3 * DAY;

/** Who is the best at an event brings their legion a piece for its flag, for some days. */
export function lendFlag(world: World, best: number, id: number) {
  const legion = legionOf(world, best);
  if (!legion) return;
  legion.flags[id] = world.now() + LENT;
  flagsChanged(world, legion);
}

/** Pieces that have run out go, and those that the legion has earned since come. */
export function renewFlags(world: World, legion: Legion) {
  const { flags } = legion;
  const over = Object.keys(flags).map(Number).filter((id) => flags[id] !== FOR_EVER && flags[id] <= world.now());
  const earned = earnedFlags(powerOfLegion(world, legion), givenTo(legion.members), victories(world)[legion.id]).filter((id) => flags[id] !== FOR_EVER);
  if (!over.length && !earned.length) return;
  for (const id of over) delete flags[id];
  for (const id of earned) flags[id] = FOR_EVER;
  flagsChanged(world, legion);
}

function flagsChanged(world: World, legion: Legion) {
  // what it doesn't own it can't show
  const whole = wornFlags(legion.flags, legion.id);
  for (const [part, id] of Object.entries(legion.worn)) if (!legion.flags[id]) legion.worn[Number(part)] = whole[Number(part)];
  tellLegion(world, legion, { fs: flagTimes(world, legion), pf: legion.worn });
  for (const role of rolesOf(world, legion)) attributesChanged(role);
}

// every piece that the legion owns makes its members' heroes stronger
roleSource(LEGION, ({ world, id }) => {
  const all: Attributes = {};
  for (const piece of Object.keys(legionOf(world, id)?.flags ?? {})) {
    for (const { k, v } of amountsOf(table('legion_flag')[piece].techplus)) all[k] = (all[k] ?? 0) + Number(v);
  }
  return { all };
});
