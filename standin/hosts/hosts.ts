import type { GameCfg } from '../../src/boot/GameCfg.ts';
import type { HostPage } from '../../src/boot/HostPage.ts';
import type { LoginData } from '../../src/boot/Platform.ts';
import { MiniGame } from './MiniGame.ts';
import { PhoneApp } from './PhoneApp.ts';
import { PublisherSdk } from './PublisherSdk.ts';
import { VideoSite } from './VideoSite.ts';

type Page = HostPage & { appBridge?: PhoneApp };

interface Host {
  config: GameCfg;
  /** Gives the page what this host offers, beside the login. */
  furnish?(page: Page, login: () => LoginData): void;
  /** The client asks for the login by itself. */
  logsInWhenAsked?: boolean;
}

const WORD_FILTER = { wordFilterSalt: '0123456789abcdef0123456789abcdef' };
const phone = (page: Page, login: () => LoginData) => {
  page.appBridge = new PhoneApp(login);
};
const channel = (page: Page) => {
  page.QvSdk = new PublisherSdk();
};
const videoSite = (page: Page) => {
  const sdk = new PublisherSdk();
  sdk.replies.follow.follow = 0;
  page.QvSdk = sdk;
  page.wq = new VideoSite();
  page.getMenuButtonClient = () => ({ top: 12, left: 270 });
  page.getSystemInfo = () => ({ screenWidth: globalThis.innerWidth, screenHeight: globalThis.innerHeight });
};

/** The hosts that a page can play, chosen by its address: `/?host=wxgame`. */
export const hosts: Record<string, Host> = {
  debug: { config: { platform: 'debug', adapter: WORD_FILTER } },
  h5: { config: { platform: 'h5', channel: '21', adapter: WORD_FILTER }, furnish: channel },
  android: {
    config: { platform: 'android', adapter: { appVideoGames: ['1'] } }, furnish: phone, logsInWhenAsked: true,
  },
  androidDebug: { config: { platform: 'androidDebug' }, furnish: phone, logsInWhenAsked: true },
  zeb: { config: { platform: 'zeb', channel: '11', adapter: { channelVideos: { 11: 'C' } } }, furnish: channel },
  videosite: {
    config: { platform: 'zeb', channel: '13', vandoria: true, adapter: { channelVideos: { 13: 'E' } } },
    furnish: videoSite,
  },
  wxgame: {
    config: { platform: 'wxgame', channel: '31', adapter: { wxVideos: ['1', '2', '3', '4', '5', '6', '7'] } },
    furnish(page) {
      channel(page);
      page.wx = new MiniGame();
      page.scene = 1089;
    },
  },
  qqgame: {
    config: { platform: 'qqgame', channel: '32', adapter: { qqVideo: 'q' } },
    furnish(page) {
      channel(page);
      page.qq = new MiniGame();
      page.scene = 3003;
    },
  },
};

/** Makes a page that host's, with a player who is logged in there or will be when the client asks. */
export function enterHost(page: Page, name: string, player: string) {
  const host = Object.hasOwn(hosts, name) ? hosts[name] : hosts.debug;
  const config = (page._gameCfg_ ??= {});
  Object.assign(config, host.config, { adapter: { wordFilterURL: config.accURL, ...host.config.adapter } });
  const login = (): LoginData => ({
    uid: `qv_${player}`, timestamp: Date.now(), acc: player, pwd: '', tokenid: crypto.randomUUID(), openid: player,
  });
  host.furnish?.(page, login);
  if (host.logsInWhenAsked) return;
  page.sdkLogin = () => {
    // the client waits until there is a new one
    delete page.loginData;
    setTimeout(() => (page.loginData = login()));
  };
  page.loginData = login();
}
