import { BuriedPoint } from '../boot/BuriedPoint.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../boot/LoginUtil.ts';
import { MainData } from '../boot/MainData.ts';
import type { Feature } from '../core/Feature.ts';
import { brought } from '../core/features.ts';
import { GameData } from '../core/GameData.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { user } from '../core/user.ts';
import { resources } from '../engine/resources/resources.ts';
import { App } from '../framework/App.ts';
import * as firstFeatures from './firstFeatures.ts';

/** Moves the loading bar of the login screen. */
export function showProgress(width: number, percent: number): void {
  LoginUtil.setGameProcess(width, percent, 1, 1);
}

/** The battlefield of the chapter that the player is in. */
export async function doLoadRes(): Promise<void> {
  const scene = user.levels.chapter?.scene;
  if (!scene) return;
  resources.createGroup('hotPreload', [`${scene}_map_02_jpg`, `${scene}_map_01_png`]);
  await resources.loadGroup('hotPreload');
}

/** Who the role is, and the systems that it has opened. */
export async function loadRole(): Promise<void> {
  await user.loadData();
  GameSystemOpen.openSystemByVip();
}

/**
 * Everything that the client fetches after a login at the game server, in this order. Meanwhile
 * countdowns stand still and tips are dropped.
 */
const STEPS: readonly (() => Promise<unknown> | void)[] = [
  loadRole,
  doLoadRes,
  () => {
    showProgress(537, 99);
    console.log(96, '加载数据...');
  },
  () => user.loadOtherSystem(Object.values<Feature>(firstFeatures).flatMap(({ atLogin }) => atLogin?.() ?? [])),
  // the calendar isn't among what the first scene waits for
  () => ('activity' in brought.stores ? user.loadActivityInfo() : undefined),
];

/** One run of it. A lost connection, or the way back to the login screen, ends it where it is. */
export class Loading {
  isCurrent = true;

  async run(): Promise<void> {
    if (!MainData.accountData.reconnect) console.log('accountData.reconnect false');
    GameData.readyNotify = false;
    App.TimerMgr.setDoTimerPause(true);
    LoginUtil.report(GuildRecoordIndex.record18, BuriedPoint.point21);
    GameSystemOpen.systemOpenCheck();
    for (const step of STEPS) {
      await step();
      if (!this.isCurrent) return;
    }
    EventMgr.inst.event('LOGIN_EVENT_LOGIN_END');
    LoginUtil.report(GuildRecoordIndex.record19, BuriedPoint.point22);
  }

  /** The game goes on. */
  finish(): void {
    user.startFixedUpdate();
    GameData.readyNotify = true;
    App.TimerMgr.setDoTimerPause(false);
  }
}
