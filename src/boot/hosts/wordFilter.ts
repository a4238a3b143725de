import { adapterSettings } from './AdapterSettings.ts';
import { HttpClient } from '../HttpClient.ts';
import { MD5 } from './MD5.ts';
import type { WordFilterRequest } from '../Platform.ts';

/** A digest of the record's values, one after the other. */
export function digest(record: Record<string, string>): string {
  return new MD5().hex_md5(Object.values(record).join(''));
}

/**
 * Has a text checked by the word-filter service. A service that fails, or answers with an error page, lets the text
 * through; one that answers nothing holds it back.
 */
export function filterByService({ content, callback, callbackTarget }: WordFilterRequest) {
  const { wordFilterURL, wordFilterSalt } = adapterSettings();
  const text = String(content);
  const sig = digest({ salt: wordFilterSalt, text });
  const query = `toCheck=${encodeURIComponent(text)}&app=mavo&byPinyin=true&sig=${sig}`;
  const client = new HttpClient(wordFilterURL);
  client.noReply = (page) => void (page && callback.call(callbackTarget, text));
  client.get(`/test/matchService.do?${query}`, (reply) => {
    callback.call(callbackTarget, mask(text, reply));
  });
}

/** Each key of the reply, "start:end", is a range to cover with stars. */
export function mask(text: string, reply: object): string {
  const letters = text.split('');
  for (const key of Object.keys(reply)) {
    const [start, end] = key.split(':').map((part) => Number.parseInt(part, 10));
    if (end) letters.fill('*', start || 0, end);
  }
  return letters.join('');
}
