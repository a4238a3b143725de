import { table } from '../tables.ts';
import { levels } from './campaign/levels.ts';
import { onNewDay } from './clock.ts';
import { when } from './events.ts';
import { dayOf, on, part, push, type Role } from './game.ts';

/** Systems whose opening the player has yet to see, and the red marks of systems. */
const systems = part('systems', () => ({ ap: [] as number[], sr: {} as Record<number, number>, sd: 0, day: 0 }));

const dailyOnes = () => Object.entries(table('open_system')).filter(([, row]) => row.daily);

/** Marks of daily systems come back each day. */
function marks(role: Role) {
  const data = systems(role);
  const day = dayOf(role.world.now());
  if (data.day === day) return data;
  const { passed } = levels(role);
  for (const [id, { paper }] of dailyOnes()) if (paper <= passed) data.sr[Number(id)] = 1;
  return Object.assign(data, { day, sd: data.sd + 1 });
}
onNewDay((role) => {
  const { sr, sd } = marks(role);
  push(role, 3404, { sr, sd });
});

/** Who plays sees it at once, others when they come back. */
export function openSystems(role: Role, ids: number[]) {
  if (role.world.playing().includes(role)) push(role, 3401, { ap: ids });
  else systems(role).ap.push(...ids);
}

export function markSystem(role: Role, id: number) {
  const data = systems(role);
  data.sr[id] = 1;
  data.sd++;
  push(role, 3404, { sr: data.sr, sd: data.sd });
}

// the client shows waiting openings after this
on(3402, (role) => {
  const { ap, sr, sd } = marks(role);
  return { ap: ap.splice(0), sr, sd };
});

on(3403, (role, { sys }) => {
  const { sr } = systems(role);
  sr[sys] = 0;
  return { sys, red: 0 };
});

when('levelPassed', (role, { level }) => {
  const opened = Object.entries(table('open_system')).filter(([, { paper }]) => paper === level);
  if (!opened.length) return;
  openSystems(role, opened.map(([id]) => Number(id)));
  for (const [id, { daily }] of opened) if (daily) markSystem(role, Number(id));
});
