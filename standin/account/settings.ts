import type { GameCfg } from '../../src/boot/GameCfg.ts';

export const LOGIN = '/action/user/login';
export const PARTITION = '/action/user/partition';
export const NOTICE = '/action/user/notice';
export const CHANNEL_TEXTS = '/action/user/getChannelExpand';
export const DEVICE_STEP = '/action/user/deviceStep';

/** Page and account server share it for as long as this process runs. */
const key = process.env.ACCOUNT_KEY ?? crypto.randomUUID();

const NOTICE_TEXT = [
  '<font color="#f7c65a" size="26">欢迎，指挥官！</font>',
  '边境的局势日益紧张，各国的钢铁洪流正在集结。组建你的部队，夺回失去的土地。',
  '',
  '<font color="#7fd36a">新服开启</font>：每周一上午十点开启新服，前七天登录可领取丰厚奖励。',
  '<font color="#7fd36a">维护时间</font>：每周四凌晨四点至六点。',
].join('\n');

/** What a host page gives to the client. `url` is where this server is. */
export function gameCfg(url = ''): GameCfg {
  return {
    platform: 'debug',
    version: 101,
    resURL: '',
    accURL: url,
    loginURI: LOGIN,
    serverGroupURI: PARTITION,
    noticeURI: NOTICE,
    channel: '1',
    gameId: '1',
    idfa: 'browser',
    xxkey: key,
    content: NOTICE_TEXT,
    bgdt1: 'resource/start/dl_bg_bjt.jpg',
    bgrw: 'resource/start/dl_img_rw.png',
  };
}
