import { tolerate } from '../engine/faults.ts';
import { onReset } from '../engine/reset.ts';
import { steps } from '../framework/place.ts';
import { allHere } from './arrival.ts';
import { brought } from './features.ts';
import { checkSystemOpenCondition, ROUTE_CUSTOM } from './gates/gates.ts';
import { OpenConfig } from './gates/OpenConfig.ts';
import { services } from './services.ts';
import { TableReader } from './tables/TableReader.ts';
import { loadView, type ViewName } from './views.ts';
import { hasFoughtWithout } from './wayBack.ts';

export { ROUTE_CUSTOM };

type Handler = (argument: any) => unknown;

const NOT_OPEN_YET = 45;
const FIRST_SYSTEM = 1;

/** What opens each place of the game, by its route id. */
export const commands = new Map<number, (argument?: unknown) => boolean>();

/** Takes the player to a place of the game. Answers whether it was allowed. */
export function route(id: number, argument?: unknown): boolean {
  if (steps.isOneMore) return false;
  const command = commands.get(id);
  const arrival = allHere();
  if (!command && arrival) {
    void arrival.then(() => route(id, argument));
    return true;
  }
  if (!command) {
    console.error(id, '功能未开启');
    services.tips.show(NOT_OPEN_YET);
    return false;
  }
  services.open.checkOpenRed(id);
  return command(argument);
}

/** From a fight or a report, which has taken all windows off, back to a mode, which lies over the hall that has led there. */
export async function routeOver(hall: number, mode: number): Promise<void> {
  const name = brought.routes[hall] as ViewName;
  // who came to the mode some other way finds only that again
  if (!hasFoughtWithout(name)) {
    route(hall);
    // the code of the hall may come later than that of the mode
    await loadView(name).catch(tolerate);
  }
  route(mode);
}

/** Names what opens a place. Ids below 20000 belong to a system and open with it. */
export function regRoute(id: number, handler: Handler): void {
  if (id < ROUTE_CUSTOM) regLink(id, handler);
  else {
    commands.set(id, (argument) => {
      handler(argument);
      return true;
    });
  }
}

export function regLink(id: number, handler: Handler): void {
  const system = link2System(id);
  if (!system) return;
  commands.set(id, (argument) => {
    if (!checkSystemOpenCondition(system.id)) return false;
    handler(argument);
    return true;
  });
}

/** The system that a place belongs to. */
export function link2System(id: number) {
  const link = TableReader.row('open_linksystem', id);
  if (!link) console.warn(`linkid ${id} system not exist`);
  const system = link?.system_id ?? FIRST_SYSTEM;
  return OpenConfig.getOpenConfig(system === -1 ? FIRST_SYSTEM : system);
}

/** Whether the system that a place belongs to is open. */
export function isWayOpen(id = 0): boolean {
  const system = id > 0 && id < ROUTE_CUSTOM ? link2System(id) : undefined;
  return !system || checkSystemOpenCondition(system.id, false);
}

onReset(() => commands.clear());
