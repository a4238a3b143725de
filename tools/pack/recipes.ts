import { basename } from 'node:path';
import { readCsv } from './csv.ts';
import { written, type Faults, type Place } from './faults.ts';
import { hasIcon } from './icons.ts';
import { Recipe } from './Recipe.ts';
import type { RawTable } from './tables.ts';

export interface RecipeSources {
  /** CSV files with the columns name, template, size, icon, options. */
  files: string[];
  tables: Record<string, RawTable>;
  /** Names that the client uses; lines with "*" make those of them that no other line makes. */
  wanted: Iterable<string>;
  /** Where they are used: what such a line can't make is told there. */
  places?: ReadonlyMap<string, Place>;
  faults: Faults;
}
export interface RoomRecipe {
  /** Of the file "room.csv" or "room.sheet.csv". */
  room: string;
  sheet: string | undefined;
  recipe: Recipe;
}

const SIZE = /^(\d+)x(\d+)$/;
/** One of the game's texts by its id, as in skins. */
const TEXT = /@(\d+)/g;

/** All recipes of the files by name, families written out. */
export function readRecipes({ files, tables, wanted, places, faults }: RecipeSources): Map<string, RoomRecipe> {
  const recipes = new Map<string, RoomRecipe>();
  const open: { file: string; cells: string[]; place: Place }[] = [];
  const add = (file: string, cells: string[], place: Place) => {
    const [name = '', template = '', size = '', icons = '', options = ''] = cells;
    const other = recipes.get(name);
    if (other) return faults.add(place, `${name} is there already: ${written(other.recipe.place)}`);
    const [, width, height] = SIZE.exec(size) ?? [];
    if (!width) return faults.add(place, `${name}: size "${size}" is not of the form 96x96`);
    const icon = chooseIcon(icons, name);
    const words = options.replace(TEXT, (_, id: string) => {
      const text = tables.i18n_local?.fields[id]?.[1];
      if (text === undefined) faults.add(place, `${name}: there is no text ${id}`);
      return String(text ?? '');
    });
    const recipe = new Recipe(name, template, Number(width), Number(height), icon, words, place, faults);
    const [room = '', sheet] = basename(file, '.csv').split('.');
    recipes.set(name, { room, sheet, recipe });
  };
  for (const file of files) {
    for (const { place, cells } of readCsv(file, faults)) {
      const trimmed = cells.map((cell) => cell.trim());
      if (trimmed[0] === 'key') continue;
      if (trimmed.length > 5) faults.add(place, 'more than five cells: options are parted by ";"');
      else if (!knownIcons(trimmed[3] ?? '', place, faults)) continue;
      else if (trimmed[0].includes('*')) open.push({ file, cells: trimmed, place });
      else for (const line of writeOut(trimmed, tables, place, faults)) add(file, line, place);
    }
  }
  for (const name of new Set(wanted)) {
    if (recipes.has(name)) continue;
    for (const { file, cells, place } of open) {
      const match = new RegExp(`^${cells[0].replaceAll('*', '(.*)')}$`).exec(name);
      if (!match) continue;
      add(file, [name, ...cells.slice(1).map((cell) => fill(cell, match.slice(1)))], places?.get(name) ?? place);
      break;
    }
  }
  return recipes;
}

/** One line for each choice of the braces in its name: {1..7}, {tank|jet}, {item_base.icon}. */
function writeOut(cells: string[], tables: RecipeSources['tables'], place: Place, faults: Faults): string[][] {
  let lines: { name: string; values: string[] }[] = [{ name: '', values: [] }];
  for (const part of cells[0].split(/(\{[^}]*\})/)) {
    const choices = part.startsWith('{') ? choicesOf(part.slice(1, -1), tables, place, faults) : undefined;
    lines = lines.flatMap(({ name, values }) =>
      choices
        ? choices.map((choice) => ({ name: name + choice, values: [...values, choice] }))
        : [{ name: name + part, values }],
    );
  }
  return lines.map(({ name, values }) => [name, ...cells.slice(1).map((cell) => fill(cell, values))]);
}

function choicesOf(text: string, tables: RecipeSources['tables'], place: Place, faults: Faults): string[] {
  const range = /^(\d+)\.\.(\d+)$/.exec(text);
  if (range) {
    const [from, to] = [Number(range[1]), Number(range[2])] as const;
    return Array.from({ length: to - from + 1 }, (_, index) => String(from + index).padStart(range[1].length, '0'));
  }
  const column = /^(\w+)\.(\w+)$/.exec(text);
  if (!column) return text.split('|');
  const table = tables[column[1]];
  const index = table?.key[column[2]];
  // a table that isn't there yet has no rows: its room brings it along
  if (!table) return [];
  if (index === undefined) faults.add(place, `the table ${column[1]} has no column "${column[2]}"`);
  const cells = index === undefined ? [] : Object.values(table.fields).map((row) => String(row[index] ?? ''));
  return [...new Set(cells.filter((cell) => cell && cell !== '0'))];
}

function fill(cell: string, values: string[]) {
  return cell.replace(/\$(\d)/g, (whole, index: string) => values[Number(index) - 1] ?? whole);
}

function knownIcons(icons: string, place: Place, faults: Faults) {
  const unknown = icons.split('|').filter((icon) => icon && !icon.includes('$') && !hasIcon(icon));
  if (unknown.length) faults.add(place, `there is no icon ${unknown.join(', ')}`);
  return !unknown.length;
}

/** Several icons are taken in turn: by the number in the name, else by its letters. */
function chooseIcon(icons: string, name: string) {
  const choices = icons.split('|');
  const digits = /(\d{1,9})\D*$/.exec(name)?.[1];
  const turn = digits ? Number(digits) : [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7);
  return choices[turn % choices.length].trim();
}
