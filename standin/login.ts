import { page } from '../src/boot/HostPage.ts';
import { AgreementRow } from '../src/boot/login/AgreementRow.ts';
import { MainData } from '../src/boot/MainData.ts';
import { allHere } from '../src/core/arrival.ts';
import { GameData } from '../src/core/GameData.ts';
import { hasLooked } from '../src/engine/display/taps.ts';
import { runtime, wallTime } from '../src/engine/loop.ts';
import { advance, codeSettled, FRAME, tap, tick, until } from '../src/engine/testing.ts';
import { App } from '../src/framework/App.ts';
import { Socket } from '../src/framework/network/Socket.ts';
import '../src/game/features.ts';
import { session } from '../src/game/login/session.ts';
import { startGame } from '../src/game/startGame.ts';
import { furnish } from './game/game.ts';
import { seasonedWith } from './game/guide/guide.ts';
import { World } from './game/World.ts';
import { LocalSocket } from './LocalSocket.ts';
import { openLogin } from './openLogin.ts';

const GIVEN_UP_AFTER = 500;
/** Where a player without roles begins: the newest server. */
const SERVER = 16;

type Options = NonNullable<Parameters<typeof openLogin>[0]>;

/** Lets the client in this process play on the servers of a world. */
export function connect(world: World) {
  Socket.newLine = () => new LocalSocket(world);
  page.gameStar = (_progress, _owner, complete, completeOwner) => {
    startGame();
    complete.call(completeOwner);
  };
}

/** What a player does on the login screen: agrees, and taps the button. */
export async function tapLogin() {
  const screen = MainData.loginUI!;
  if (MainData.loginTips?.stage) tap(MainData.loginTips);
  await tick();
  const row = screen.children.find((child) => child instanceof AgreementRow)!;
  if (!row.checkBool) tap(row.getChildAt(2)!);
  tap(screen.getChildByName('loginGrp')!);
  await tick();
}

/** Runs frames until the player can do something in a scene. */
export async function untilScene() {
  const { error } = console;
  let cause: unknown;
  console.error = (...what) => {
    if (what[0] === 'loading error:') cause = what[1];
    error(...what);
  };
  try {
    for (let frame = 0; !GameData.readyNotify; frame++) {
      if (frame > GIVEN_UP_AFTER) {
        throw new Error(`No scene: ${MainData.loginTips?.label.text ?? 'still loading'}`, { cause });
      }
      await codeSettled();
      await tick();
    }
  } finally {
    console.error = error;
  }
}

/**
 * Logs a player into the real game, up to the first scene. `parts` gives the role a past, such as
 * `{ player: { level: 20 }, bag: { 2: '500' } }`. Unless they say otherwise, they know the tutorial.
 */
export async function login(parts: Record<string, object> = {}, options: Options = {}) {
  const { world = new World({ now: wallTime, random: () => runtime.random() }), player = 'anna' } = options;
  const role = world.role(`qv_${player}`, SERVER);
  furnish(role, seasonedWith(parts));
  await enter({ ...options, world });
  return { world, role, until, scene: () => App.SceneMgr.getCurrScene() };
}

/** Starts the client, and plays the account's last role up to where everything is there. */
export async function enter(options: Options & { world: World }) {
  connect(options.world);
  // without the notice that otherwise covers the screen
  await openLogin({ ...options, config: { status: '0', ...options.config } });
  await comeIn();
}

/** From the login screen into the game. */
export async function comeIn() {
  await tapLogin();
  await untilScene();
  if (session.hasScene) await until(Promise.resolve(allHere()));
  // waits for the code of the scene's views, which open then
  await advance(2 * FRAME);
  hasLooked();
}
