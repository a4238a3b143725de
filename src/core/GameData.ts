import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { onReset } from '../engine/reset.ts';

const initial = {
  /** The first touch has unlocked sound. */
  SOUND_START_LOAD: false,
  SOUND_LOADED: false,
  /** The scene's music was started since the start or the last return to the login screen. */
  SOUND_PLAY: false,
  /** The host has put the game into the background. */
  IN_BACK: false,
  /** Floating tips show only while this is on: not while the player's data load. */
  readyNotify: false,
  /** The root of the running game. */
  gameMain: undefined as (DisplayObject & { relogin(): void }) | undefined,
};

/** Flags of the whole process. */
export const GameData = { ...initial };

onReset(() => Object.assign(GameData, initial));
