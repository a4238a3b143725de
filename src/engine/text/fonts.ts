import bold from '../../../.cache/fonts/text-900.woff2?url';
import regular from '../../../.cache/fonts/text-700.woff2?url';
import { warn } from '../host.ts';

/** The font of all texts: strong as it is, and the heaviest where a text is bold. It has the letters of the game's own texts. */
export async function loadFonts() {
  const faces = [[regular, '400'], [bold, '700']].map(([url, weight]) =>
    new FontFace('Noto Sans SC', `url(${url})`, { weight }));
  for (const face of faces) document.fonts.add(face);
  await Promise.all(faces.map((face) => face.load())).catch((error) => warn(`The font is missing: ${error}`));
}
