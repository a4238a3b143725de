import bold from '../../../.cache/fonts/bold.woff2?url';
import start from '../../../.cache/fonts/start.woff2?url';
import text from '../../../.cache/fonts/text.woff2?url';
import { warn } from '../host.ts';
import { bring } from '../resources/files.ts';
import { redrawLabels } from './Label.ts';

const FILES = { start, text, bold };
const loads = new Map<string, Promise<void>>();

/**
 * The font of all texts has the letters of the game's own: first those of the login screen, then the others. It is strong
 * as it is; bold texts have the heaviest, and one that the browser makes up until it is there. Texts don't wait: they are
 * measured and drawn again.
 */
export function loadFont(part: keyof typeof FILES): Promise<void> {
  let load = loads.get(part);
  if (!load) loads.set(part, load = fetchFont(FILES[part], part === 'bold' ? '700' : '400'));
  return load;
}

async function fetchFont(url: string, weight: string) {
  const read = (bytes: Uint8Array) => new FontFace('Noto Sans SC', bytes as Uint8Array<ArrayBuffer>, { weight }).load();
  await bring(url, read).then((face) => document.fonts.add(face), (error) => warn(`The font is missing: ${error}`));
  redrawLabels();
}
