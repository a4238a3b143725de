import { Texture } from '../display/Texture.ts';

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
};
