import { setting } from '../../../tables.ts';
import { battle } from '../../battle/reports.ts';
import { type Side, strengthened } from '../../battle/sides.ts';
import { neighbour, neighbours, sideOfNeighbour } from '../../crowd.ts';
import type { Role } from '../../game.ts';
import { sideOf } from '../../heroes/heroes.ts';
import { chance, choose } from '../../people.ts';
import { legionById } from '../legions.ts';
import type { Fighter, War } from './wars.ts';

const STYLE = 17;
/** How strong defenders are beside who attacks them, by level. */
const STRENGTH: Readonly<Record<number, number>> = { 1: 0.6, 2: 0.8, 3: 1 };
/** Each lost building tires the defenders. */
const TIRED_A_BUILDING = 2;

const steps = () => String(setting('legwar_init', 'fatigue')).split(',').map((entry) => entry.split(':').map(Number));
export const mostTired = () => Math.max(...steps().map(([value]) => value));

function tiredBy(tired: number, side: Side): Side {
  const rest = 1 - (steps().find(([value]) => value === tired)?.[1] ?? 0);
  return strengthened(side, { attack: rest, hp: rest });
}

/** The role fights a defender: somebody of the other legion, as strong as their level says. */
export function fightDefender(role: Role, war: War, level: number, { tired }: Fighter) {
  const own = sideOf(role);
  const target = legionById(role.world, war.target);
  const invented = target?.members.flatMap(({ id }) => neighbour(id) ?? []) ?? [];
  const defender = choose(invented.length ? invented : neighbours(), role.world.now() / 1000, role.id, level);
  const tiredToo = Math.min(mostTired(), war.taken * TIRED_A_BUILDING);
  const enemy = sideOfNeighbour({ ...defender, power: Math.max(1, own.power * STRENGTH[level]) });
  const { fr } = battle(role, tiredBy(tired, own), tiredBy(tiredToo, enemy), { style: STYLE });
  return { fr, fvp: { k: tired, v: tiredToo } };
}

/** Whether an invented member beats a defender: the weaker their legion beside the other, the less often. */
export const beats = (war: War, level: number, ...about: number[]) => chance(...about) < 0.92 - 0.12 * level - 0.3 * war.bonus;
