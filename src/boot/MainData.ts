import { onReset } from '../engine/reset.ts';
import type { GameCfg } from './GameCfg.ts';
import type { LoginTips } from './login/LoginTips.ts';
import type { LoginUI } from './login/LoginUI.ts';
import type { Main } from './Main.ts';

export interface ServerRecord {
  id: number | string;
  /** Its name. */
  ne: string;
  /** Digits: with 3 it is under maintenance, with 4 new, with 5 full. */
  label: string;
  /** Address of its socket. */
  ad: string;
  /** What players read during its maintenance. */
  tips?: string;
}

/** A role as the account server knows it. */
export interface AccountRole {
  sid: number | string;
  name: string;
  /** "{...,key:stage,...}": the second item is the highest campaign stage. */
  expand?: string;
}

export interface Partition {
  id: number | string;
  name: string;
}

/** The logged-in account: the account server's reply, and what the client adds to it. */
export interface AccountRecord {
  uid: string | number;
  key: string;
  gsl?: ServerRecord[];
  newServer?: ServerRecord | null;
  preSid?: number | string;
  /** The account's roles on all servers. */
  rl?: AccountRole[];
  /** Groups of servers. */
  pl?: Partition[];
  isWhite?: boolean;
  serverNullTip?: string;

  /** The key again, for the login at the game server. */
  token: string;
  channel?: string | number;
  /** True while a lost connection is being restored. */
  reconnect: boolean;
  reconnectNum: number;
  reconnectMax: number;
  /** The chosen server. */
  lastServer?: ServerRecord;
  /** Whether the account is offered the way back into the game on the newest server. */
  isBackAct?: boolean;
  /** "true,false": videos off, shares on. */
  closeVideoOrShare?: string;
}

export type LoginTexts = Record<string, { tip_index: string; content: string }>;

/** The state of the login, for the whole client. */
export class MainData {
  static loginMain: Main | undefined;
  static gameCfg: GameCfg = {};
  /** Set from the first successful account login on; there is no game before it. */
  static accountData: AccountRecord;
  static LoginCfg: LoginTexts = {};
  static loginUI: LoginUI | undefined;
  static loginTips: LoginTips | undefined;
  /** The host has loaded the game scripts. */
  static loadMainEnd = false;
}

onReset(() => {
  Object.assign(MainData, {
    loginMain: undefined, gameCfg: {}, accountData: undefined, LoginCfg: {},
    loginUI: undefined, loginTips: undefined, loadMainEnd: false,
  });
});
