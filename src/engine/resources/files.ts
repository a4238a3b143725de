import { host } from '../host.ts';
import { after, afterVisible, cancel } from '../loop.ts';
import { Texture } from '../display/Texture.ts';
import type { Words } from './resources.ts';

const MISSING = 404;
/** A server that says nothing for so long will not answer any more. */
const TIME_OUT = 15_000;
/** Before a file that didn't come is asked for again. */
const PAUSES = [400, 1500];

/** The server says that it has no such file. */
export class FileMissing extends Error {
  constructor(address: string) {
    super(`${address}: ${MISSING}`);
  }
}

/** A picture of one pixel. */
const WEBP = 'UklGRiQAAABXRUJQVlA4IBgAAAAwAQCdASoBAAEAAgA0JaQAA3AA/vuUAAA=';

/**
 * Brings a file, and has come to an end when it could be read: what is lost, cut off or another page in its place is
 * asked for again, past the browser's cache, which may keep half a file for a year.
 */
export async function bring<T>(address: string, read: (bytes: Uint8Array) => T | Promise<T>, credentials?: RequestCredentials): Promise<T> {
  for (let tries = 0; ; tries++) {
    try {
      return await read(await files.read(address, { credentials, cache: tries ? 'reload' : 'default' }));
    } catch (error) {
      if (tries === PAUSES.length) throw error;
      await new Promise<void>((done) => after(PAUSES[tries], done));
    }
  }
}

export const readText = (bytes: Uint8Array) => new TextDecoder().decode(bytes);
export const readJson = (bytes: Uint8Array) => JSON.parse(readText(bytes));

/** Brings a file's bytes over the line. A large one on a slow line may take its time, as long as something comes. */
export async function fetchFile(address: string, options?: RequestInit): Promise<Uint8Array> {
  const ending = new AbortController();
  let timer = afterVisible(TIME_OUT, () => ending.abort('time-out'));
  try {
    const reply = await fetch(address, { ...options, signal: ending.signal });
    host.fileAsked(reply.status !== MISSING);
    if (reply.status === MISSING) throw new FileMissing(address);
    if (!reply.ok) throw new Error(`${address}: ${reply.status}`);
    const heard = new TransformStream<Uint8Array, Uint8Array>({
      transform(part, rest) {
        cancel(timer);
        timer = afterVisible(TIME_OUT, () => ending.abort('time-out'));
        rest.enqueue(part);
      },
    });
    return new Uint8Array(await new Response(reply.body?.pipeThrough(heard)).arrayBuffer());
  } finally {
    cancel(timer);
  }
}

/** How files and pictures reach the engine. Tests, and hosts without a browser's ways, put their own in. */
export const files = {
  read: fetchFile,

  async picture(bytes: Uint8Array, width?: number): Promise<Texture> {
    return Texture.from(await createImageBitmap(new Blob([bytes as Uint8Array<ArrayBuffer>])), width);
  },

  /** Words as a picture: their size is enough until `startEngine` puts in who writes them. */
  words: async ({ width, height }: Words): Promise<Texture> => Texture.blank(width, height),

  /** Whether the host can show WebP. */
  async showsWebp(): Promise<boolean> {
    showsWebp ??= createImageBitmap(new Blob([Uint8Array.from(atob(WEBP), (byte) => byte.charCodeAt(0))]))
      .then(() => true, () => false);
    return showsWebp;
  },
};
let showsWebp: Promise<boolean> | undefined;
