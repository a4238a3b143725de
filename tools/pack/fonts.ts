import type { FontFile } from '../../src/engine/text/FontLabel.ts';
import { Atlas } from './Atlas.ts';
import { fontFiles } from './fontFiles.ts';
import { gradient, mix, resetIds, text } from './svg.ts';
import { folderOf, type Workshop } from './Workshop.ts';

/** Fonts made of pictures: "name_fnt" and the letters in "name.png" beside it. */
export async function addFonts({ recipes, output, painter }: Workshop) {
  const all = [...recipes('fonts').values()];
  if (!all.length) return;
  const { createCanvas, GlobalFonts } = await import('@napi-rs/canvas');
  for (const file of fontFiles()) GlobalFonts.registerFromPath(file, 'Noto Sans SC');
  const context = createCanvas(1, 1).getContext('2d');

  const jobs = all.map(async ({ room, recipe }) => {
    const size = recipe.height;
    const colour = recipe.colour('colour', 'amber');
    const line = recipe.number('line', size / 12);
    const margin = Math.ceil(line) + 1;
    const lineHeight = Math.round(size * 1.2);
    const atlas = new Atlas();
    const steps = new Map<string, number>();
    context.font = `${size}px "Noto Sans SC"`;
    resetIds();
    for (const letter of new Set(recipe.text('letters', '0123456789'))) {
      const step = context.measureText(letter).width;
      const fill = gradient([mix(colour, '#ffffff', 0.65), colour, mix(colour, '#000000', 0.15)]);
      const style = { size, fill, outline: recipe.colour('outline', '#2a1405'), outlineWidth: line };
      const width = Math.ceil(step) + margin * 2;
      atlas.add(letter, text(letter, step / 2 + margin, lineHeight / 2, style), width, lineHeight);
      steps.set(letter, step);
    }
    recipe.checkOptions();
    const { svg, frames } = atlas.arrange();
    const chars: FontFile['chars'] = {};
    for (const [letter, [x, y, width, height]] of Object.entries(frames)) {
      chars[letter] = [x, y, width, height, -margin, 0, Math.round(steps.get(letter)! + line)];
    }
    const name = recipe.name.replace(/_fnt$/, '');
    const url = `${folderOf(room)}/${name}`;
    const font: FontFile = { file: `${name}.png`, lineHeight, chars };
    output.add(`${url}.fnt`, JSON.stringify(font), recipe.place);
    output.addPictureFile(url, painter.paint(svg, 'png'), recipe.place);
  });
  await Promise.all(jobs);
}
