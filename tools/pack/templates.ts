import type { Recipe } from './Recipe.ts';
import * as bases from './bases.ts';
import * as buildings from './buildings.ts';
import * as flags from './flags.ts';
import * as frames from './frames.ts';
import * as scenes from './scenes.ts';
import * as symbols from './symbols.ts';
import { resetIds, wrap } from './svg.ts';
import { words } from './words.ts';

type Template = (recipe: Recipe) => string;

/** What the column "template" of a picture's recipe may say. */
const templates: Record<string, Template> = { ...frames, ...symbols, ...scenes, ...bases, ...buildings, ...flags, words, none: () => '' };
const WITH_ICON = new Set(['symbol', 'item', 'portrait', 'disc', 'tile', 'skill']);

/** The picture of a recipe as SVG; nothing when the recipe can't be drawn. */
export function drawRecipe(recipe: Recipe): string | undefined {
  resetIds();
  const drawing = drawPart(recipe);
  return drawing === undefined ? undefined : wrap(drawing, recipe.width, recipe.height);
}

/** The same as a part of a larger drawing. */
export function drawPart(recipe: Recipe): string | undefined {
  const template = templates[recipe.template];
  if (!template) {
    recipe.fault(`there is no template "${recipe.template}": ${Object.keys(templates).join(', ')}`);
    return undefined;
  }
  if (WITH_ICON.has(recipe.template) && !recipe.icon) {
    recipe.fault(`the template "${recipe.template}" needs an icon`);
    return undefined;
  }
  const drawing = template(recipe);
  recipe.checkOptions();
  return drawing;
}
