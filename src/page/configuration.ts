import type { GameCfg } from '../boot/GameCfg.ts';

/** Whether the start can't do without it. */
const FIELDS: Record<keyof GameCfg, boolean> = {
  accURL: true, loginURI: true, serverGroupURI: true, xxkey: true,
  platform: false, version: false, resURL: false, repRes: false, noticeURI: false, channel: false, gameId: false, idfa: false,
  sid: false, status: false, content: false, bgdt1: false, bgrw: false, btnFeedback: false, vandoria: false, adapter: false,
};
export const fieldNames = Object.keys(FIELDS) as (keyof GameCfg)[];

/** What keeps the game from starting, a line each. */
export function missingIn(config: GameCfg | undefined): string[] {
  if (!config) return ['_gameCfg_ is not there: config.js is missing or has an error'];
  return fieldNames.filter((name) => FIELDS[name]).flatMap((name) => {
    const value = config[name];
    if (typeof value !== 'string') return [`config.js: ${name} is missing`];
    return value.startsWith('<') ? [`config.js: ${name} is not filled in`] : [];
  });
}

/** What may be misspelt: names that nobody reads, and an address to which "resource/" can hardly be added. */
export function doubtsIn(config: GameCfg = {}): string[] {
  const unknown = Object.keys(config).filter((name) => !Object.hasOwn(FIELDS, name)).map((name) => `config.js: ${name} is no setting`);
  return /[^/]$/.test(config.resURL ?? '') ? [...unknown, 'config.js: resURL has no "/" at its end'] : unknown;
}
