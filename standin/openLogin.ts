/*
 * Runs the client inside the test process up to its login screen, with `fetch` replaced by a
 * function that answers from a `World` and from the pack on disk. `openLogin` puts requests,
 * files, configuration and host in place before it adds `Main`, then ticks until a login screen or
 * tip is there. On reset the real `fetch` returns and the listed globals of the page are deleted,
 * so that they don't leak into the next test.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GameCfg } from '../src/boot/GameCfg.ts';
import { page } from '../src/boot/HostPage.ts';
import { Main } from '../src/boot/Main.ts';
import { MainData } from '../src/boot/MainData.ts';
import { onReset } from '../src/engine/reset.ts';
import { stage } from '../src/engine/display/Stage.ts';
import { setFiles, tick } from '../src/engine/testing.ts';
import { answerAccount, answerHost } from './account/account.ts';
import { gameCfg } from './account/settings.ts';
import { runCommand } from './game/commands.ts';
import { World } from './game/World.ts';
import { enterHost } from './hosts/hosts.ts';

const PACK = '.cache/pack';
const HOST = 'localhost';
const { fetch } = globalThis;
const GIVEN_UP_AFTER = 500;

/** Changes a reply of the account server, given its path and record, and may take its time. */
type Change = (path: string, reply: any) => unknown;

/** Until the test ends, requests go to an account server and to the pack in this process. */
export function answerRequests(world: World, change: Change = (_path, reply) => reply) {
  globalThis.fetch = async (address, { method, body } = {}) => {
    const url = new URL(String(address), `http://${HOST}`);
    if (method === 'POST') {
      // Commands come first; a path that `runCommand` gives nothing for goes to the account
      // server, and `{}` is the reply where that has none either.
      const command = runCommand(world, url.pathname, String(body));
      if (command) return new Response(command);
      const text = answerAccount(world, url.pathname, String(body), HOST) ?? '{}';
      const reply = await change(url.pathname, JSON.parse(text));
      // A string from `change` goes out as it is, so a test can send a reply that isn't JSON.
      return new Response(typeof reply === 'string' ? reply : JSON.stringify(reply));
    }
    const text = answerHost(url);
    if (text !== undefined) return new Response(text);
    const file = join(PACK, url.pathname);
    return existsSync(file) ? new Response(readFileSync(file)) : new Response('', { status: 404 });
  };
}

interface Options {
  world?: World;
  host?: string;
  player?: string;
  config?: GameCfg;
  change?: Change;
}

/** Starts the client on a page of some host; done when its login screen or a tip is there. */
export async function openLogin({
  world = new World(), host = 'debug', player = 'anna', config = {}, change,
}: Options = {}) {
  answerRequests(world, change);
  setFiles(PACK);
  page._gameCfg_ = gameCfg(`http://${HOST}`);
  enterHost(page, host, player);
  // Comes after `enterHost`, so that the caller's settings win over those already there.
  Object.assign(page._gameCfg_, config);
  stage.addChild(new Main());
  // Gives up after 501 ticks: frames 0 to 500 pass the check, and 501 throws.
  for (let frame = 0; !MainData.loginUI && !MainData.loginTips; frame++) {
    if (frame > GIVEN_UP_AFTER) throw new Error('The login screen never opened');
    await tick();
  }
  return world;
}

onReset(() => {
  globalThis.fetch = fetch;
  const all: (keyof typeof page | 'appBridge')[] = [
    '_gameCfg_', 'loginData', 'loginDataFail', 'sdkLogin', 'gameStar', 'QvSdk', 'wx', 'qq', 'wq', 'scene', 'appBridge',
    'getMenuButtonClient', 'getSystemInfo', 'setloadtxt', 'removeLoading', 'version',
  ];
  for (const name of all) delete (page as any)[name];
});
