import { Dispatcher } from '../Dispatcher.ts';
import { HTTP_DONE, HTTP_FAILED } from '../events.ts';
import { afterVisible, cancel } from '../loop.ts';

/** A server that says nothing for so long will not answer any more. */
const TIME_OUT = 10_000;

/**
 * One request after another to an HTTP server; the same object may send again. `HTTP_DONE` brings
 * the reply's text, `HTTP_FAILED` the reason.
 */
export class HttpRequest extends Dispatcher {
  #method = 'GET';
  #url = '';
  #headers: Record<string, string> = {};

  open(method: string, url: string) {
    this.#method = method;
    this.#url = url;
    this.#headers = {};
  }

  setHeader(name: string, value: string) {
    this.#headers[name] = value;
  }

  send(body?: string) {
    const ending = new AbortController();
    const timer = afterVisible(TIME_OUT, () => ending.abort('time-out'));
    fetch(this.#url, {
      method: this.#method, headers: this.#headers, body: this.#method === 'GET' ? undefined : body, signal: ending.signal,
    })
      .then((reply) => {
        if (!reply.ok) throw new Error(String(reply.status));
        return reply.text();
      })
      .finally(() => cancel(timer))
      .then(
        (text) => this.dispatchEventWith(HTTP_DONE, false, text),
        (error) => this.dispatchEventWith(HTTP_FAILED, false, String(error)),
      );
  }
}
