import type { AdapterSettings } from './hosts/AdapterSettings.ts';

/** What the host configures before the client starts. */
export interface GameCfg {
  /** Chooses the adapter: "h5", "wxgame", "android", "androidDebug", "zeb", "qqgame"; others are for development. */
  platform?: string;
  version?: number | string;
  /** "resource/" lies under it. */
  resURL?: string;
  /** Name of an overlay that points single files elsewhere. */
  repRes?: string;
  accURL?: string;
  loginURI?: string;
  serverGroupURI?: string;
  noticeURI?: string;
  channel?: string | number;
  gameId?: string | number;
  idfa?: string;
  /** Key of the enciphered requests. Never logged or shown. */
  xxkey?: string;
  /** The server that reviewers play on. */
  sid?: string | number;
  /** "0": the notice does not open by itself. */
  status?: string | number;
  /** The notice, one line of markup each. */
  content?: string;
  /** Background and figures that some hosts show during their own login. */
  bgdt1?: string;
  bgrw?: string;
  btnFeedback?: unknown;
  /** Set on the video site's channel. */
  vandoria?: unknown;
  adapter?: Partial<AdapterSettings>;
}
