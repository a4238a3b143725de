import { EventMgr } from '../boot/EventMgr.ts';
import { FunctionID } from '../boot/FunctionID.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import type { WordFilterRequest } from '../boot/Platform.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { after, cancel } from '../engine/loop.ts';
import { services } from './services.ts';

/** A filter that has been silent for so long won't answer any more. */
const SILENT_MS = 15_000;
const NOT_SENT = 9102;

/**
 * Hands on what the player has written once the host has taken bad words out; where the host filters nothing, at once.
 * Settles with what `send` begins, so that the button behind it stays busy. A filter that doesn't answer sends nothing.
 */
export async function filterWords<T>(text: string, send: (text: string) => T): Promise<Awaited<T> | undefined> {
  if (!platform.checkFuncON(FunctionID.SHIELDLIBRARY)) return await send(text);
  const filtered = await new Promise<string | undefined>((done) => {
    const patience = after(SILENT_MS, () => done(undefined));
    const callback = (answer: string) => {
      cancel(patience);
      done(answer);
    };
    EventMgr.inst.event(MainEvent.SHIELDLIBRARY, { content: text, callback } satisfies WordFilterRequest);
  });
  if (filtered !== undefined) return await send(filtered);
  services.tips.show(NOT_SENT);
  return undefined;
}
