import { EventMgr } from '../boot/EventMgr.ts';
import { FunctionID } from '../boot/FunctionID.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import type { WordFilterRequest } from '../boot/Platform.ts';
import { platform } from '../boot/PlatformAdapter.ts';

/**
 * Hands on what the player has written once the host has taken bad words out. Where the host filters nothing this
 * happens at once, and the answer of `send` comes back.
 */
export function filterWords<T>(text: string, send: (text: string) => T): T | undefined {
  if (!platform.checkFuncON(FunctionID.SHIELDLIBRARY)) return send(text);
  EventMgr.inst.event(MainEvent.SHIELDLIBRARY, { content: text, callback: send } satisfies WordFilterRequest);
  return undefined;
}
