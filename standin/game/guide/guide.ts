import { table } from '../../tables.ts';
import { when } from '../events.ts';
import { firstLogin } from '../activities/firstLogin.ts';
import { on, push, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { guide, teamsAt } from './teams.ts';
// hears of what was counted first: a guide team may point at a task that has just been done
import '../tasks/tasks.ts';

/** The past of somebody who knows the game: neither a story, a welcome nor the tutorial comes over the screen. */
export const seasoned = { player: { named: 1 }, firstLogin: { got: 1 }, guide: { open: [], isOver: true } };

/** The same with more of a past. */
export const seasonedWith = (parts: Record<string, object>) => ({ ...seasoned, ...parts, player: { ...seasoned.player, ...parts.player } });

const stateOf = (role: Role) => {
  const { open, last, tips } = guide(role);
  return { gs: open, lp: last, gt: tips };
};

on(4651, (role) => ({ ...stateOf(role), got: firstLogin(role).got }));

on(4653, (role, { gid }) => {
  const data = guide(role);
  data.open = data.open.filter((team) => team !== gid);
  return { gs: data.open };
});

on(4654, (role, { step }) => {
  if (table('guide_guide')[step]) guide(role).last = step;
  return {};
});

on(4655, (role, { id }) => {
  const { tips } = guide(role);
  if (table('guide_guide')[id]) tips[id] = (tips[id] ?? 0) + 1;
  return {};
});

const untold = new WeakSet<Role>();

when('levelPassed', (role, { level }) => {
  const teams = teamsAt(level);
  const { open, isOver } = guide(role);
  if (!teams.length || isOver) return;
  open.push(...teams);
  untold.add(role);
});

when('counted', (role) => {
  if (untold.delete(role)) push(role, 4652, stateOf(role));
});

veteran('guide', () => seasoned.guide);
