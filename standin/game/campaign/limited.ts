import { table } from '../../tables.ts';
import type { Role } from '../World.ts';

/** As the client knows them. */
const State = { waiting: 1, running: 2, over: 3 } as const;

/** How the campaign's limited activities stand today, for those that the player has reached. */
export function limitedActivities(role: Role, passed: number): Record<number, number> {
  const clock = new Date(role.world.now()).toTimeString().slice(0, 5);
  const rows = Object.entries(table('dragon_limitedactivities')).filter(([, { link }]) => {
    const { paper } = table('open_system')[table('open_linksystem')[link].system_id];
    return paper <= passed;
  });
  return Object.fromEntries(rows.map(([id, { time }]) => {
    const [start, end] = time.split('|');
    return [id, clock < start ? State.waiting : clock < end ? State.running : State.over];
  }));
}
