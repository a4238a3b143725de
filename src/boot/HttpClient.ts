import { HTTP_DONE, HTTP_FAILED } from '../engine/events.ts';
import { HttpRequest } from '../engine/network/HttpRequest.ts';
import { wallTime } from '../engine/loop.ts';
import { MainData } from './MainData.ts';
import { XxteaUtils } from './XxteaUtils.ts';

export type Params = Record<string, unknown>;
/** A reply, and whatever the caller wanted handed back. Without `s` it is the report of a failure. */
export type ReplyCallback = (this: any, reply: any, params?: any) => void;

const TRIES = 3;
/** The `state` of the report that stands for a reply when the line fails. */
export const FAILED = 500;
const cipher = new XxteaUtils();

/** One request to an HTTP server with JSON replies, tried again when the line fails. */
export class HttpClient {
  errorNum = 0;
  readonly http = new HttpRequest();
  url = '';
  data: string | undefined;
  callback: ReplyCallback | undefined;
  caller: unknown;
  params: unknown;
  /** Runs in place of the callback when the reply is empty or no JSON, with its text: for callers who must not wait for ever. */
  noReply: ((text: string) => void) | undefined;
  #method = 'GET';

  constructor(readonly domain = MainData.gameCfg.accURL ?? '') {}

  /** Posts the parameters enciphered, completed by what the account server always wants to know. */
  static encryptRequest(url: string, params: Params = {}, callback?: ReplyCallback, caller?: unknown): HttpClient {
    const { idfa, channel, version } = MainData.gameCfg;
    const all: Params = { ...params };
    for (const [name, value] of Object.entries({ idfa, channel, version, ts: String(wallTime()) })) {
      if (all[name] === undefined || all[name] === null || all[name] === '') all[name] = value;
    }
    const client = new HttpClient();
    return client.post(url, client.encrypParams(all), callback, caller);
  }

  /** Posts a ready parameter text, completed in the same way. */
  static normalRequest(url: string, text = '', callback?: ReplyCallback, caller?: unknown): HttpClient {
    const { idfa, channel, version } = MainData.gameCfg;
    let body = text;
    for (const [name, value] of Object.entries({ idfa, channel, version, ts: wallTime() })) {
      if (body.includes(`${name}=`)) continue;
      body += `${body && '&'}${name}=${value ?? ''}`;
    }
    return new HttpClient().post(url, body, callback, caller);
  }

  static encryptStrToByte(text: string, key: string): Uint8Array | undefined {
    return cipher.encryptStrToByte(text, key);
  }

  post(url: string, data: string, callback?: ReplyCallback, caller?: unknown, params?: unknown): HttpClient {
    this.data = data;
    return this.#start('POST', url, callback, caller, params);
  }

  get(url: string, callback?: ReplyCallback, caller?: unknown, params?: unknown): HttpClient {
    return this.#start('GET', url, callback, caller, params);
  }

  encrypParams(params: Params): string {
    const text = Object.entries(params)
      .map(([name, value]) => `${name}=${encodeURIComponent(String(value ?? ''))}`)
      .join('&');
    const bytes = HttpClient.encryptStrToByte(text, MainData.gameCfg.xxkey ?? '') ?? [];
    return `p=${encodeURIComponent(btoa(String.fromCharCode(...bytes)))}`;
  }

  #start(method: string, url: string, callback: ReplyCallback | undefined, caller: unknown, params: unknown) {
    Object.assign(this, { callback, caller, params });
    this.#method = method;
    const isWhole = /https?:\/\//.test(url) || url.startsWith(this.domain);
    this.url = isWhole ? url : this.domain + url;
    this.http.on(HTTP_DONE, this.#done, this);
    this.http.on(HTTP_FAILED, this.#failed, this);
    this.#send();
    return this;
  }

  #send() {
    this.http.open(this.#method, this.url);
    this.http.setHeader('Content-Type', 'application/x-www-form-urlencoded');
    this.http.send(this.data);
  }

  #done({ data: text }: { data: string }) {
    this.#stopListening();
    const reply = readJson(text);
    if (reply === undefined) {
      console.warn(text ? 'Http1 response unreadable' : 'Http1 response null');
      this.noReply?.(text);
    } else this.callback?.call(this.caller, reply, this.params);
  }

  #failed({ data: error }: { data: unknown }) {
    if (++this.errorNum < TRIES) {
      console.warn('Http1 try again', this.url);
      this.#send();
      return;
    }
    this.#stopListening();
    this.callback?.call(this.caller, { state: FAILED, msg: error }, this.params);
  }

  #stopListening() {
    this.http.remove(HTTP_DONE, this.#done, this);
    this.http.remove(HTTP_FAILED, this.#failed, this);
  }
}

function readJson(text: string): unknown {
  try {
    return text ? (JSON.parse(text) ?? undefined) : undefined;
  } catch {
    return undefined;
  }
}
