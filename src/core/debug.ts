import type { FightReport } from '../battle/presentation/reports/FightReport.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import type { Message } from '../framework/network/Message.ts';
import { GameEvent } from './GameEvent.ts';
import { services } from './services.ts';
import { socket } from './socket.ts';
import { TableReader } from './tables/TableReader.ts';

declare global {
  interface Protocol {
    /** The server has a report played. */
    3062: () => { fr: FightReport };
  }
}

const REPORT = 3062;
const SPEED_UP_MS = 60_000;

/** Switches and tools for developers. */
export const debug = {
  /** Plays the fight reports that the server pushes. */
  GM_TEST_BATTLE: true,
  /** Every unit's anger reads as full. */
  RAGE_FULL: false,
  /** No unit falls below one hit point. */
  INVINCIBLE: false,
  /** Every attack runs up to its target. */
  meleeDamageOnly: false,
  /** Tells who changes the actions of units. */
  trace: false,
  /** Chat texts that begin with "#" change rows of tables. */
  chat_cmod: false,

  regGm() {
    if (!debug.GM_TEST_BATTLE) return;
    socket.removeListener(REPORT);
    socket.addListener(REPORT, playReport);
  },

  /** "#hero_base 21001#quality 5#name x" changes a row until the client ends; "#speed 3" speeds battles up. */
  chat_cmod_cmd(text: string) {
    if (!text.startsWith('#')) return;
    try {
      const [target = '', ...changes] = text.slice(1).split('#');
      const [name = '', id] = target.split(' ');
      const row = findRow(name, Number(id));
      if (row) for (const change of changes) changeField(row, change);
    } catch (error) {
      console.error(error);
    }
  },
};

function playReport({ body }: Message<{ fr: FightReport }>) {
  services.reportPlayer.prepare().run(body.fr, []);
}

function findRow(name: string, id: number): Record<string, unknown> | undefined {
  if (name === 'speed') {
    EventMgr.inst.event(GameEvent.BATTLE_ON_SET_SUPER_CLICK, { speed: id, totalTime: SPEED_UP_MS });
    return undefined;
  }
  if (name === 'skill') return services.skillConfig.getSkillTemplate(id) as Record<string, any> | undefined;
  return TableReader.row(name as keyof Tables, id);
}

function changeField(row: Record<string, unknown>, change: string) {
  const [field = '', value] = change.split(' ');
  row[field] = typeof row[field] === 'number' ? Number(value) : value;
}

/** Prints a map, a line for each entry. */
export function __printMap(map: ReadonlyMap<unknown, unknown>): void {
  console.log('{');
  for (const [key, value] of map) console.log(key, JSON.stringify(value));
  console.log('}');
  console.log('size', map.size);
}
