import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import type { GameCfg } from './GameCfg.ts';
import type { MiniGameHost, VideoSiteHost } from './hosts/MiniGameHost.ts';
import type { LoginData, Platform } from './Platform.ts';
import type { QvSdk } from './hosts/QvSdk.ts';

type Progress = (loaded: number, total: number) => void;

/** What the page around the client sets and reads by name. All but the configuration may be absent. */
export interface HostPage {
  _gameCfg_?: GameCfg;
  version?: number | string;
  /** There once the host has logged the player in. */
  loginData?: LoginData;
  loginDataFail?: { ret?: number };
  /** Logs in anew: `loginData` is gone until the result is there. */
  sdkLogin?(): void;
  setloadtxt?(text: string): void;
  removeLoading?(): void;
  /** Tells the player what is the matter; one tap starts the client anew. Nothing more is the matter: an empty text. */
  offerRestart?(text?: string): void;
  restart?(): void;
  /** Whole scripts take the place of damaged ones that the browser has kept. */
  mendScripts?(): Promise<unknown>;
  /** Loads the game scripts. */
  gameStar?(progress: Progress, progressOwner: unknown, complete: () => void, completeOwner: unknown): void;
  FirstLoading?: { instance?: { upBG(): void } };
  platform?: Platform;
  QvSdk?: QvSdk;
  /** API of the mini-game host `PlatformAdapter.wx`. */
  wx?: MiniGameHost;
  /** API of the mini-game host `PlatformAdapter.qqgame`. */
  qq?: MiniGameHost;
  /** API of a video site's host. */
  wq?: VideoSiteHost;
  /** From where in the mini-game host the client was launched. */
  scene?: number;
  getMenuButtonClient?(): { top: number; left: number };
  getSystemInfo?(): { screenWidth: number; screenHeight: number };
  WxgameOpenDataContext?: new () => OpenDataContext;
}

/** The mini-game host's separate display of the player's friends. */
export interface OpenDataContext {
  postMessage(message: object): void;
  createDisplayObject(width: number, height: number): DisplayObject;
}

export const page = globalThis as unknown as HostPage;
