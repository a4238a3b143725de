import { MainData } from '../MainData.ts';

/** Values that publisher and channels hand out; the host's configuration carries them in `adapter`. */
export interface AdapterSettings {
  /** Games whose phone app plays rewarded videos. */
  appVideoGames: readonly string[];
  /** Its word filter is on only where the page's address carries the package code. */
  packageGame: string;
  packageCode: string;
  /** Its words are checked by the publisher's SDK. */
  wordCheckGame: string;
  /** Its chat reports also go to the enclosing frame. */
  frameReportGame: string;
  /** Where the enclosing frame comes from. */
  frameOrigin: string;
  wordFilterURL: string;
  wordFilterSalt: string;
  /** Positions of rewarded videos: by channel, the one of QQ, and by kind of video on WeChat. */
  channelVideos: Readonly<Record<string, string>>;
  qqVideo: string;
  wxVideos: readonly string[];
}

export const UNSET: AdapterSettings = {
  appVideoGames: [],
  packageGame: '',
  packageCode: '',
  wordCheckGame: '',
  frameReportGame: '',
  frameOrigin: '',
  wordFilterURL: '',
  wordFilterSalt: '',
  channelVideos: {},
  qqVideo: '',
  wxVideos: [],
};

export function adapterSettings(): AdapterSettings {
  return { ...UNSET, ...MainData.gameCfg.adapter };
}

/** Whether the configured game is the one of a setting; an unset one is no game. */
export function isGame(id: string): boolean {
  return id !== '' && String(MainData.gameCfg.gameId) === id;
}
