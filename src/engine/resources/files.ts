import { Texture } from '../display/Texture.ts';

/** A picture of one pixel. */
const WEBP = 'UklGRiQAAABXRUJQVlA4IBgAAAAwAQCdASoBAAEAAgA0JaQAA3AA/vuUAAA=';

/** How files and pictures reach the engine. Tests, and hosts without a browser's ways, put their own in. */
export const files = {
  async read(address: string, credentials?: RequestCredentials): Promise<Uint8Array> {
    const reply = await fetch(address, { credentials });
    if (!reply.ok) throw new Error(`${address}: ${reply.status}`);
    return new Uint8Array(await reply.arrayBuffer());
  },

  async picture(bytes: Uint8Array): Promise<Texture> {
    return Texture.from(await createImageBitmap(new Blob([bytes as Uint8Array<ArrayBuffer>])));
  },

  /** Whether the host can show WebP. */
  async showsWebp(): Promise<boolean> {
    showsWebp ??= createImageBitmap(new Blob([Uint8Array.from(atob(WEBP), (byte) => byte.charCodeAt(0))]))
      .then(() => true, () => false);
    return showsWebp;
  },
};
let showsWebp: Promise<boolean> | undefined;
