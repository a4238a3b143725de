import { Resvg } from '@resvg/resvg-js';
import type { Atlas } from './Atlas.ts';
import { writeMoves, type Figure } from './figures.ts';
import { iconPath } from './icons.ts';
import type { Recipe } from './Recipe.ts';
import type { Move } from './rigs.ts';
import { glow, gradient, icon, mix, text, wrap } from './svg.ts';

const SPARKS = 10;

/** A picture or words that come in with a bang: boss warnings, victories, prizes. It plays "idle", "bf" and "start". */
export function show(recipe: Recipe, atlas: Atlas): Figure {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const words = recipe.text('text');
  const bones: Figure['armature']['bones'] = [['root', '', 0, 0, 0, 1, 1]];
  const slots: Figure['armature']['slots'] = [];
  const moves: Move['bones'] = {};
  const add = (name: string, svg: string, wide: number, high: number, keys: Move['bones'][string]) => {
    atlas.add(name, svg, wide, high);
    bones.push([name, 'root', 0, 0, 0, 1, 1]);
    slots.push({ name, bone: name, displays: [[name, 0, 0, 0]], shown: 0 });
    moves[name] = keys;
  };
  const ms = recipe.number('ms', 1500);
  const end = ms * 0.82;
  const pop = (grown: number): Move['bones'][string] => {
    const keys: [number, number][] = [[0, 0], [ms * 0.12, grown * 1.25], [ms * 0.22, grown], [end, grown], [ms, 0]];
    return { scaleX: keys, scaleY: keys };
  };

  if (recipe.flag('band')) {
    const band = gradient([`${colour}/0`, `${mix(colour, '#000000', 0.35)}/0.92`, `${mix(colour, '#000000', 0.35)}/0.92`, `${colour}/0`], true);
    const high = height * 0.62;
    const edges = [4, high - 8].map((y) => `<rect y="${y}" width="${width}" height="4" fill="${band.fill}"/>`).join('');
    add('band', `${band.defs}<rect y="10" width="${width}" height="${high - 20}" fill="${band.fill}"/>${edges}`, width, high, {
      scaleY: [[0, 0], [ms * 0.12, 1], [end, 1], [ms, 0]],
    });
  } else {
    const side = Math.min(width, height);
    const halo = glow([`${mix(colour, '#ffffff', 0.6)}/0.9`, `${colour}/0.4`, `${colour}/0`]);
    add('halo', `${halo.defs}<circle cx="${side / 2}" cy="${side / 2}" r="${side / 2}" fill="${halo.fill}"/>`, side, side, pop(1));
  }
  if (recipe.flag('sparks', true)) {
    const size = Math.min(width, height) * 0.14;
    for (let index = 0; index < SPARKS; index++) {
      const ink = index % 3 ? colour : '#ffffff';
      const light = glow(['#ffffff', `${ink}/0.8`, `${ink}/0`]);
      const angle = (index * 2 * Math.PI) / SPARKS + 0.3;
      const away = index % 2 ? 0.48 : 0.36;
      const [x, y] = [Math.cos(angle) * width * away, Math.sin(angle) * height * away];
      add(`spark${index}`, `${light.defs}<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="${light.fill}"/>`, size, size, {
        x: [[0, 0], [ms * 0.35, x], [ms, x * 1.1]],
        y: [[0, 0], [ms * 0.35, y], [ms, y * 1.1 + height * 0.12]],
        scaleX: [[0, 0.3], [ms * 0.2, 1.2], [ms, 0]],
        scaleY: [[0, 0.3], [ms * 0.2, 1.2], [ms, 0]],
      });
    }
  }
  if (recipe.icon) {
    const size = Math.min(width, height) * (words ? 0.5 : 0.7);
    const fill = gradient([mix(colour, '#ffffff', 0.7), colour]);
    add('icon', fill.defs + icon(recipe.icon, 4, 4, size - 8, { fill: fill.fill, outline: '#1a0f08', outlineWidth: 3 }), size, size, pop(1));
  }
  if (words) {
    const size = Math.min(height * 0.42, (width * 0.86) / [...words].length);
    const fill = gradient(['#ffffff', mix(colour, '#ffffff', 0.5), colour]);
    const style = { size, fill: fill.fill, outline: '#1a0f08', outlineWidth: size / 12 };
    add('words', fill.defs + text(words, width / 2, size * 0.8, style), width, size * 1.6, pop(1));
  }
  const move: Move = { ms, bones: moves };
  // resting scales are 1, and moves are changes against 0 for scales
  return { armature: { bones, slots, actions: writeMoves({ idle: move, bf: move, start: move }, bones, slots) } };
}

/** What the commander can carry instead: the armature "weaponSkin" with one slot. */
export function weapon(recipe: Recipe, atlas: Atlas): Figure {
  const name = recipe.text('display', 'gun');
  const gun = drawGun(recipe.icon, recipe.width, recipe.colour('metal', '#8b98a1'), recipe.number('turn', 0));
  atlas.add(name, gun.svg, gun.width, gun.height);
  const slots: Figure['armature']['slots'] = [{ name: recipe.text('slot', 'gun'), bone: 'root', displays: [[name, 0, -4, 0]], shown: 0 }];
  const bones: Figure['armature']['bones'] = [['root', '', 0, 0, 0, 1, 1]];
  return { armatureName: 'weaponSkin', armature: { bones, slots, actions: { idle: { ms: 1000, bones: {}, slots: {} } } } };
}

/** An icon of a weapon, turned to point right, cut to its outline and mirrored. */
export function drawGun(name: string, width: number, colour: string, turn = 0) {
  const turned = `rotate(${turn} 256 256)`;
  const path = iconPath(name);
  const box = new Resvg(wrap(`<g transform="${turned}"><path d="${path}"/></g>`, 512, 512)).getBBox() ?? { x: 0, y: 0, width: 512, height: 512 };
  const scale = (width - 6) / box.width;
  const height = box.height * scale + 6;
  const fill = gradient([mix(colour, '#ffffff', 0.35), mix(colour, '#000000', 0.3)]);
  const svg =
    `${fill.defs}<g transform="translate(${width - 3} 3) scale(${-scale} ${scale}) translate(${-box.x} ${-box.y}) ${turned}">` +
    `<path d="${path}" fill="${fill.fill}" stroke="#14170f" stroke-width="${4 / scale}" stroke-linejoin="round" paint-order="stroke"/></g>`;
  return { svg, width, height };
}
