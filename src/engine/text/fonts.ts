import gameBold from '../../../.cache/fonts/text-900.woff2?url';
import gameRegular from '../../../.cache/fonts/text-700.woff2?url';
import startBold from '../../../.cache/fonts/start-900.woff2?url';
import startRegular from '../../../.cache/fonts/start-700.woff2?url';
import { warn } from '../host.ts';
import { redrawLabels } from './Label.ts';

const letters = { start: [startRegular, startBold], game: [gameRegular, gameBold] };
const WEIGHTS = ['400', '700'];
const loads = new Map<string, Promise<void>>();

/**
 * The font of all texts: strong as it is, and the heaviest where a text is bold. It has the letters of the game's own
 * texts; those of the login screen come first. Texts don't wait: they are measured and drawn again when it is there.
 */
export function loadFont(part: keyof typeof letters): Promise<void> {
  let load = loads.get(part);
  if (!load) loads.set(part, load = fetchFont(letters[part]));
  return load;
}

async function fetchFont(files: string[]) {
  const faces = files.map((url, index) => new FontFace('Noto Sans SC', `url(${url})`, { weight: WEIGHTS[index] }));
  for (const face of faces) document.fonts.add(face);
  await Promise.all(faces.map((face) => face.load())).catch((error) => warn(`The font is missing: ${error}`));
  redrawLabels();
}
