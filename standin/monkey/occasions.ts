import { brought } from '../../src/core/features.ts';
import { isShown, type ViewName } from '../../src/core/views.ts';
import { runCommand } from '../game/commands.ts';
import type { World } from '../game/World.ts';

/** What has its time: the commands that bring it, and the place where the player sees it. */
interface Occasion {
  place: number;
  argument?: number;
  orders: readonly string[];
}

const ACTIVITY = 20018;

/** Screens whose stores are kept up to date only while they show, and where they open. */
const LIVE: readonly { screen: ViewName; store: string; place: number }[] = [
  { screen: 'DefenseMainView', store: 'defense', place: 4801 }, { screen: 'SpaceTimeMainView', store: 'spaceTime', place: 5701 },
  { screen: 'MineWarView', store: 'minewar', place: 3201 }, { screen: 'LocalMineWarView', store: 'localMinewar', place: 3202 },
  { screen: 'GunFightSceneView', store: 'gunFight', place: 5901 },
  { screen: 'ArenaView', store: 'arena', place: 3701 },
];
export const liveScreen = () => LIVE.find(({ screen }) => isShown(screen));

const to = (command: string, ...bodies: object[]) => bodies.map((body) => `/${command} ${JSON.stringify(body)}`);
const phases = (...names: string[]) => names.map((phase) => ({ phase }));
const states = (...names: string[]) => names.map((state) => ({ state }));
const doing = (...names: string[]) => names.map((name) => ({ do: name }));

/** What runs is the most of it. */
const SYSTEMS: readonly Occasion[] = [
  { place: 5801, orders: to('legionWar', ...phases('prepare', 'join', 'joinEnd', 'open', 'open', 'open', 'close'), { event: 1 }, { event: 2 }, { event: 3 }) },
  { place: 5901, orders: to('gunFight', ...phases('notStart', 'prepare', 'open', 'open', 'open', 'close'), { supplies: true }, { crowd: true }) },
  ...[{ war: 'cross', place: 3201 }, { war: 'own', place: 3202 }].map(({ war, place }) => (
    { place, orders: to('mineWar', ...[...states('open', 'open', 'closed'), ...doing('attack', 'lose'), { seconds: 20 }].map((body) => ({ war, ...body }))) }
  )),
  { place: 4801, orders: to('post', ...states('open', 'open', 'open', 'closed', 'show')) },
  { place: 5701, orders: to('worldBoss', ...states('open', 'open', 'open', 'prepare', 'closed'), { left: 0.001 }) },
  { place: 1701, orders: to('legion', { do: 'join', legion: 3 }, { do: 'join', legion: 5 }, ...doing('kick', 'applicants', 'exp')) },
  { place: 1703, orders: to('tower', ...doing('beat', 'shut', 'open')) },
  { place: 1501, orders: to('fort', ...doing('boss', 'enemies', 'stores', 'trainings', 'help')) },
  { place: 3701, orders: to('arena', ...doing('attack', 'pay'), { fights: 5 }) },
];

/** All of them: also activities that nobody has told the monkey of. */
export const occasions = (activities = Object.keys(brought.activities)): readonly Occasion[] => [
  ...SYSTEMS,
  ...activities.map((id) => ({
    place: ACTIVITY, argument: Number(id),
    orders: to('activity', ...states('open', 'open', 'open', 'closed', 'gone', 'calendar').map((body) => ({ id: Number(id), ...body }))),
  })),
];

/** The order that opens it, if there is one. */
export const openingOf = ({ orders }: Occasion) => orders.find((order) => order.includes('open'));

export const tellOccasion = ({ orders }: Occasion) => orders.join(' ');

/** Some orders have their conditions: without a legion there is none to leave. */
export function orderAll(world: World, path: string, body: string) {
  try {
    runCommand(world, path, body);
  } catch (refused) {
    if (!(refused instanceof Object && 'state' in refused)) throw refused;
  }
}
