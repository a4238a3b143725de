import { readFileSync, statSync } from 'node:fs';
import { extname } from 'node:path';
import { gzipSync } from 'fflate';
import { listFiles } from './files.ts';

const KINDS: Record<string, string> = { webp: 'pictures', mp3: 'sounds', wav: 'sounds', woff2: 'fonts' };
/** The forms for hosts that can't show the others. */
const SPARE = ['png', 'jpg'];
const TEXTS = ['json', 'fnt'];

/** What somebody downloads who sees all of the game, in bytes by kind. Servers pack texts. */
export function downloadSizes() {
  const sizes = new Map<string, number>();
  for (const file of [...listFiles('.cache/pack/resource'), ...listFiles('.cache/fonts', '.woff2')]) {
    const type = extname(file).slice(1);
    if (SPARE.includes(type)) continue;
    const kind = KINDS[type] ?? 'tables and layouts';
    const size = TEXTS.includes(type) ? gzipSync(readFileSync(file)).length : statSync(file).size;
    sizes.set(kind, (sizes.get(kind) ?? 0) + size);
  }
  return sizes;
}
