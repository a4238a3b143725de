import { MainData } from '../boot/MainData.ts';
import { onReset } from '../engine/reset.ts';
import { resources } from '../engine/resources/resources.ts';

let known: Promise<void> | undefined;

const root = () => `${MainData.gameCfg.resURL}resource/`;

export const themeFile = () => `${root()}default.thm.json`;
export const otherSkinsFile = () => `${root()}others.thm.json`;

/** Learns where the game's files lie. */
export function knowFiles(): Promise<void> {
  known ??= resources.loadConfig('default.res.json', root()).catch((error) => {
    known = undefined;
    throw error;
  });
  return known;
}

/** What the first scene waits for comes while the player reads the login screen. Whatever fails is asked for again after the tap. */
export async function fetchAhead(): Promise<void> {
  await knowFiles();
  await Promise.all([resources.loadGroup('preload'), resources.loadUrl(themeFile(), 'json')]);
}

onReset(() => {
  known = undefined;
});
