import { existsSync, readFileSync } from 'node:fs';
import { unzlibSync } from 'fflate';
import { writeWhole } from './files.ts';

const SOURCE = 'node_modules/@fontsource/noto-sans-sc/files/noto-sans-sc';
const FOLDER = '.cache/fonts';

/** The game's font in its two weights, as files that the SVG renderer reads: it knows no compressed fonts. */
export function fontFiles(): string[] {
  return ['latin-700', 'chinese-simplified-700', 'latin-900', 'chinese-simplified-900'].map((name) => {
    const file = `${FOLDER}/${name}.ttf`;
    if (!existsSync(file)) writeWhole(file, unpackWoff(readFileSync(`${SOURCE}-${name}-normal.woff`)));
    return file;
  });
}

/** A WOFF file is the plain font with each of its tables packed. */
function unpackWoff(woff: Buffer): Buffer {
  const count = woff.readUInt16BE(12);
  const tables = Array.from({ length: count }, (_, index) => {
    const at = 44 + index * 20;
    const [offset, packed, length, checksum] = [4, 8, 12, 16].map((from) => woff.readUInt32BE(at + from));
    const data = woff.subarray(offset, offset + packed);
    return { tag: woff.subarray(at, at + 4), checksum, data: packed < length ? unzlibSync(data) : data };
  });
  const power = 2 ** Math.floor(Math.log2(count));
  const header = Buffer.alloc(12 + count * 16);
  woff.copy(header, 0, 4, 8);
  header.writeUInt16BE(count, 4);
  header.writeUInt16BE(power * 16, 6);
  header.writeUInt16BE(Math.log2(power), 8);
  header.writeUInt16BE(count * 16 - power * 16, 10);
  const parts: Uint8Array[] = [header];
  let offset = header.length;
  tables.forEach(({ tag, checksum, data }, index) => {
    const at = 12 + index * 16;
    tag.copy(header, at);
    header.writeUInt32BE(checksum, at + 4);
    header.writeUInt32BE(offset, at + 8);
    header.writeUInt32BE(data.length, at + 12);
    const padding = new Uint8Array(-data.length & 3);
    parts.push(data, padding);
    offset += data.length + padding.length;
  });
  return Buffer.concat(parts);
}
