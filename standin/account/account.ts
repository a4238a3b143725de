import { XxteaUtils } from '../../src/boot/XxteaUtils.ts';
import type { World } from '../game/World.ts';
import { inPartition, partitions, servers } from './servers.ts';
import { CHANNEL_TEXTS, DEVICE_STEP, gameCfg, LOGIN, NOTICE, PARTITION } from './settings.ts';
import { channelTexts } from './texts.ts';
import { findWords } from './words.ts';

type Form = Record<string, string>;
type Handler = (form: Form, world: World, host: string) => unknown;

const OWN_SERVERS = -1;

/** A request that is answered with a reason. */
class Refusal extends Error {}

const handlers: Record<string, Handler> = {
  [LOGIN]: ({ uid, tokenid }, world, host) => {
    if (!uid || !tokenid) throw new Refusal('账号或密码错误');
    const { token: key, roles: rl, preSid } = world.account(uid);
    const all = servers(host);
    const known = new Set([preSid, ...rl.map((role) => role.sid)]);
    return {
      uid, key, rl, preSid, pl: partitions, newServer: all.at(-1), gsl: all.filter(({ id }) => known.has(Number(id))),
      isWhite: false, serverNullTip: '服务器尚未开启，敬请期待',
    };
  },
  [PARTITION]: ({ uid = '', partitionId }, world, host) => {
    const all = servers(host);
    if (Number(partitionId) !== OWN_SERVERS) return inPartition(all, Number(partitionId));
    const { roles, preSid } = world.account(uid);
    return all.filter(({ id }) => id === preSid || roles.some(({ sid }) => sid === id));
  },
  [CHANNEL_TEXTS]: ({ keys = '' }) => (Object.hasOwn(channelTexts, keys) ? { [keys]: channelTexts[keys] } : {}),
  [DEVICE_STEP]: () => ({}),
  [NOTICE]: () => ({ content: gameCfg().content }),
};

/** Answers a POST to the account server: the reply's text, or nothing for an unknown path. */
export function answerAccount(world: World, path: string, body: string, host = 'localhost'): string | undefined {
  if (!Object.hasOwn(handlers, path)) return undefined;
  try {
    return JSON.stringify({ s: 0, r: handlers[path](readForm(body), world, host) });
  } catch (error) {
    return JSON.stringify({ s: 1, r: error instanceof Refusal ? error.message : '页面已过期，请刷新后重试' });
  }
}

/** Answers a GET to the word filter. */
export function answerHost(url: URL): string | undefined {
  if (url.pathname === '/test/matchService.do') return JSON.stringify(findWords(url.searchParams.get('toCheck') ?? ''));
  return undefined;
}

/** Most requests hide their parameters in "p", enciphered. */
function readForm(body: string): Form {
  const form = new URLSearchParams(body);
  const hidden = form.get('p');
  if (hidden === null) return Object.fromEntries(form);
  const text = new XxteaUtils().decryptByte(Buffer.from(hidden, 'base64'), gameCfg().xxkey!);
  const parameters = Object.fromEntries(new URLSearchParams(text));
  // all requests have it: this one is enciphered with the key of an earlier run
  if (!parameters.ts) throw new Error('unreadable');
  return parameters;
}
