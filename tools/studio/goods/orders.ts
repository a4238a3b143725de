import { readFileSync } from 'node:fs';
import { Faults } from '../../pack/faults.ts';
import { listFiles, namedKeys, sourceFiles } from '../../pack/files.ts';
import { developIcons, iconPath } from '../../pack/icons.ts';
import { ALONE, OWN } from '../../pack/pictures.ts';
import { readRecipes } from '../../pack/recipes.ts';
import type { Recipe } from '../../pack/Recipe.ts';
import { mix } from '../../pack/svg.ts';
import { readTables } from '../../pack/tables.ts';
import type { Order } from './page.ts';

/** Icons for which a model stands, first match first. All others are made solid from their outline. */
const MODELS: [RegExp, string][] = [
  [/^ak47|^thompson/, 'rifle'], [/^famas|^steyr/, 'bullpup'], [/^mp5|^uzi/, 'smg'], [/shotgun/, 'shotgun'], [/^machine-gun|^autogun|^bolter/, 'machinegun'], [/^flamethrower/, 'flamethrower'], [/^pistol/, 'pistol'], [/^minigun/, 'gatling'],
  [/^missile-launcher/, 'launcher'], [/^mortar/, 'mortar'], [/^ray-gun/, 'ion'], [/-vest$|^trench-body/, 'vest'], [/^(chest|shoulder|abdominal)-armor/, 'cuirass'], [/boots?$/, 'boots'], [/^riot-shield/, 'barrier'],
  [/^(robot|samus|astronaut|full-motorcycle)-helmet|^visored/, 'visored'], [/helm(et)?$/, 'helmet'], [/grenade$/, 'grenade'], [/talkie|radio$/, 'radio'], [/^binoculars/, 'binoculars'],
  // machines of the battlefield
  [/^anti-aircraft/, 'flak'], [/^field-gun/, 'howitzer'], [/^sentry-gun/, 'sentry'], [/^laser-turret/, 'laser'], [/^tesla-turret/, 'tesla'], [/^turret$/, 'turret'], [/^battle-tank/, 'tank'], [/^helicopter/, 'heli'], [/^delivery-drone/, 'drone'],
  [/^open-(treasure-)?chest/, 'chestopen'], [/chest$/, 'chest'], [/^two-coins|^coins|pile$/, 'coins'], [/coin$|^token/, 'coin'], [/^poker|casino-chip/, 'token'], [/diamond|^gem/, 'gem'], [/crystal/, 'crystal'],
  [/^wooden-crate/, 'crate'], [/cargo-crate|ammo-box|toolbox|^backpack/, 'supply'], [/shell$|^heavy-bullets/, 'shell'], [/bullets/, 'ammo'], [/^(star-)?medal$/, 'medal'], [/engine/, 'engine'],
  [/processor|microchip|circuit/, 'chip'], [/book/, 'book'], [/^batter/, 'battery'], [/ticket/, 'ticket'], [/gold-bar/, 'ingots'], [/metal-bar|^brick/, 'alloy'], [/medical-pack|first-aid/, 'medkit'], [/lightning|power-/, 'bolt'], [/(^|-)key$/, 'key'],
  [/jerrycan|gas-can|fuel/, 'fuel'], [/money|banknote|^cash/, 'cash'], [/sands-of-time|hourglass/, 'hourglass'], [/card/, 'card'], [/flag/, 'flag'], [/firework-rocket|flare/, 'flare'], [/food-can|canned/, 'ration'],
  [/bottle/, 'bottle'], [/^gears$|^cog/, 'gears'], [/^rank-\d|badge|chevron/, 'badge'], [/^(checked-|bordered-)?shield$/, 'shield'], [/trophy/, 'trophy'], [/notebook|papers|^checklist|clipboard/, 'orders'], [/present|gift/, 'gift'],
  [/barrel$|oil-drum/, 'barrel'], [/energy|atom|reactor/, 'core'], [/^(round-)?star$/, 'star'], [/wrench|tools|hammer/, 'tools'], [/^(rocket|missile)$/, 'missile'],
];

const [RED, BLUE, GREEN, TEAL, YELLOW, STEEL, GOLD] = ['#c93a2e', '#2f7fd0', '#5a9a42', '#2a9a94', '#f0b429', '#cfd6dc', '#eda024'];
/** A thing never has the colour of its quality's field. */
const BY_QUALITY: Record<number, { coats: string[]; metal: string }> = {
  1: { coats: [RED, BLUE, YELLOW], metal: GOLD }, 2: { coats: [RED, YELLOW, BLUE], metal: STEEL }, 3: { coats: [RED, YELLOW, GREEN], metal: GOLD }, 4: { coats: [GREEN, YELLOW, TEAL], metal: GOLD },
  5: { coats: [BLUE, TEAL, GREEN], metal: STEEL }, 6: { coats: [BLUE, YELLOW, TEAL], metal: STEEL }, 7: { coats: [BLUE, RED, TEAL], metal: STEEL },
};
/** Chests are shown in the colours of what they hold. */
const CHESTS = { green: GREEN, blue: '#2f86d8', purple: '#8f52cc', orange: '#e08028', red: RED, gold: '#dd9a10', silver: '#b9c4cc', bronze: '#9a5c30', navy: '#3a3f5c' };

/** Signs of entrances that no model stands for, made solid: the icon, its paint and that of its smaller pieces. */
const SIGNS: Record<string, [icon: string, paint: string, trim: string]> = {
  bell: ['ringing-bell', GOLD, RED], crown: ['crown', GOLD, RED], envelope: ['envelope', STEEL, RED], handshake: ['shaking-hands', GOLD, BLUE], phone: ['smartphone', BLUE, STEEL],
  calendar: ['calendar', RED, STEEL], calendar_blue: ['calendar', BLUE, STEEL], calendar_green: ['calendar', GREEN, STEEL], calendar_purple: ['calendar', '#8f52cc', STEEL],
};

/** What heroes stand on: new ones by quality, those that grow on blue. */
const PEDESTALS = { zb_img_jsdzl_png: '#3f9fd0', zb_img_jsdzz_png: '#a45fe0', zb_img_jsdzc_png: '#f09a2c', zb_img_jsdzh1_png: '#e8453a', zb_img_jsdzh_png: '#ffd45f' };

const LARGE = { size: ALONE, room: 8 };
const OLIVE = '#6d7440';
/** Of the models under their own names; red unless named here. */
const COATS: Record<string, string> = {
  alloy: '#6f8fae', ammo: OLIVE, barrel: BLUE, battery: GREEN, card: BLUE, chest: '#a5672d', chip: '#3f9a52', core: '#e08028', crystal: '#a060e8', fuel: OLIVE, grenade: OLIVE, helmet: OLIVE, radio: OLIVE, supply: OLIVE, shield: BLUE, chestopen: '#a5672d',
};

const ordered = (coat: string, metal: string): Order['colours'] => ({ coat, coatDark: mix(coat, '#0c0c10', 0.45), metal, metalDark: mix(metal, '#1a1410', 0.55), gemstone: coat });

const coatOf = (thing: string) => ordered(COATS[thing] ?? RED, STEEL);

/** What is to be photographed, by key: every picture of the template "item", and all models under their own names. */
export async function readOrders(models: string[]): Promise<Map<string, Order>> {
  await developIcons(listFiles('resource/pictures', '.csv'));
  const faults = new Faults();
  const tables = readTables('resource/config/tables', faults);
  const wanted = namedKeys([...sourceFiles(), ...listFiles('resource/config/tables', '.csv')]).map(({ key }) => key);
  const recipes = readRecipes({ files: listFiles('resource/pictures', '.csv'), tables, wanted, faults });
  const { key, fields } = tables.item_base;
  const qualities = new Map(Object.values(fields).map((row) => [String(row[key.icon]), Number(row[key.quality])]));
  const owned = new Set([tables.item_base, tables.item_resource, tables.module_module].flatMap((table) => (
    Object.values(table.fields).map((row) => String(row[table.key.icon])))));

  const orders = new Map<string, Order>();
  for (const { recipe } of recipes.values()) {
    const model = /^photo:good_(.*)/.exec(recipe.icon)?.[1];
    if (model && owned.has(recipe.name)) orders.set(`large_${recipe.name}`, { thing: model, ...LARGE, colours: coatOf(model) });
    // the signs of skills stay flat
    const order = recipe.template === 'item' && !recipe.name.includes('skill') && orderOf(recipe, qualities.get(recipe.name) ?? 3);
    if (!order) continue;
    orders.set(recipe.name, order);
    // of what players own, for the windows that show a thing alone
    const hasOwn = OWN.some((own) => recipes.has(own + recipe.name.slice(1)));
    if (owned.has(recipe.name) && !hasOwn) orders.set(`large_${recipe.name}`, { ...order, ...LARGE });
  }
  const large = { size: 160, room: 4 };
  for (const thing of models) orders.set(`good_${thing}_png`, { thing, ...large, colours: coatOf(thing) });
  for (const [name, [icon, paint, trim]] of Object.entries(SIGNS)) {
    orders.set(`good_${name}_png`, { outline: iconPath(icon), trim: 0.45, ...large, colours: ordered(trim, paint) });
  }
  for (const [name, colour] of Object.entries(CHESTS)) {
    for (const thing of ['chest', 'chestopen']) orders.set(`good_${thing}_${name}_png`, { thing, ...large, colours: ordered(colour, GOLD) });
  }
  // a new VIP level has it in the middle of the screen
  orders.set('large_badge_png', { thing: 'badge', size: 320, room: 8, colours: ordered(RED, STEEL) });
  for (const [key, colour] of Object.entries(PEDESTALS)) orders.set(key, { thing: 'pedestal', size: 620, height: 256, room: 0, colours: ordered(colour, GOLD) });
  return orders;
}

function orderOf(recipe: Recipe, quality: number): Order | undefined {
  const turn = Number(/\d+/.exec(recipe.name)?.[0] ?? 0);
  const { coats, metal } = BY_QUALITY[Math.min(7, quality)] ?? BY_QUALITY[3];
  const own = recipe.text('colour') && recipe.colour('colour', '');
  const thing = MODELS.find(([icons]) => icons.test(recipe.icon.replace('noto:', '')))?.[1];
  // coloured icons have no outline
  if (!thing && recipe.icon.includes(':')) return undefined;
  const size = Math.min(recipe.width, recipe.height);
  const trim = recipe.text('trim') && recipe.colour('trim', '');
  if (own && trim) {
    const outline = { outline: iconPath(recipe.icon), trim: 0.45, colours: ordered(trim, own) };
    return { size, room: Math.round(size * 0.05), ...(thing ? { thing, colours: ordered(own, trim) } : outline) };
  }
  const colours = own ? ordered(own, own) : ordered(coats[turn % coats.length], metal);
  return { ...(thing ? { thing } : { outline: iconPath(recipe.icon) }), size, room: Math.round(size * 0.05), colours };
}

export const LIST = 'tools/studio/goods/taken.json';
export const readTaken = (): Record<string, string> => JSON.parse(readFileSync(LIST, 'utf8'));
