import type { GameCfg } from '../boot/GameCfg.ts';
import { UNSET } from '../boot/hosts/AdapterSettings.ts';
import { PlatformAdapter } from '../boot/PlatformAdapter.ts';

/** Whether the start can't do without it. */
const FIELDS: Record<keyof GameCfg, boolean> = {
  accURL: true, loginURI: true, serverGroupURI: true, xxkey: true,
  platform: false, version: false, resURL: false, repRes: false, noticeURI: false, channel: false, gameId: false, idfa: false,
  sid: false, status: false, content: false, bgdt1: false, bgrw: false, btnFeedback: false, vandoria: false, adapter: false,
};
export const fieldNames = Object.keys(FIELDS) as (keyof GameCfg)[];
const { h5, wx, android, androidDebug, zeb, qqgame, debug } = PlatformAdapter;
const PLATFORMS: unknown[] = [h5, wx, android, androidDebug, zeb, qqgame, debug];

/** What keeps the game from starting, a line each. */
export function missingIn(config: GameCfg | undefined): string[] {
  if (!config) return ['_gameCfg_ is not there: config.js is missing or has an error'];
  return fieldNames.filter((name) => FIELDS[name]).flatMap((name) => {
    const value = config[name];
    if (typeof value !== 'string') return [`config.js: ${name} is missing`];
    if (value.startsWith('<')) return [`config.js: ${name} is not filled in`];
    return name === 'accURL' && !/^(https?:\/)?\//.test(value) ? ['config.js: accURL has to begin with "https://" or "http://"'] : [];
  });
}

/** What may be misspelt: names that nobody reads, and values that can hardly be meant. */
export function doubtsIn(config: GameCfg = {}): string[] {
  const { platform, accURL = '', resURL = '', adapter = {} } = config;
  const unknown = (names: object, known: object, where = '') =>
    Object.keys(names).filter((name) => !Object.hasOwn(known, name)).map((name) => `${where}${name} is no setting`);
  return [
    ...unknown(config, FIELDS), ...unknown(adapter, UNSET, 'adapter.'),
    ...(PLATFORMS.includes(platform) ? [] : [`platform "${platform}" is none of ${PLATFORMS.join(', ')}: the game takes the last one, which is for developers`]),
    ...(accURL.endsWith('/') ? ['accURL has "/" at its end, and the paths after it begin with one'] : []),
    ...(/[^/]$/.test(resURL) ? ['resURL has no "/" at its end'] : []),
  ].map((line) => `config.js: ${line}`);
}
