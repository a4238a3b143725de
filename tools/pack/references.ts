import { ItemButton, ItemEffect } from '../../src/core/items/Item.ts';
import type { Faults, Place } from './faults.ts';
import { listFiles, textOf } from './files.ts';
import { placeOf, type RawTable } from './tables.ts';

type Tables = Record<string, RawTable>;
/** Which of a cell's numbers name something: all of them, the first or the second of each pair, the first, the last, or the second of each option. */
type Part = 'all' | 'keys' | 'values' | 'first' | 'last' | 'options';

const ITEMS = [
  'item_base', 'item_resource', 'hero_base', 'equip_equip', 'arms_arms', 'armament_armamentconf', 'command_base', 'mecha_base',
];

/** Columns of any table by their names, where they hold pairs such as "1001:5;2:300". The first line that fits counts. */
const PAIRS: readonly [name: RegExp, names: readonly string[]][] = [
  [/attr|^basics$|^senior$|^techplus$/, ['fight_attribute']],
  [/award|reward|gift|cost|price|item|spend|box|getback|^open$|^consume$|^buy$/, ITEMS],
];

/** Whatever else names a row of another table. */
const ROWS: Readonly<Record<string, Partial<Record<Part, string>>>> = {
  skin_base: {
    all: 'avatar_bubble.modelres avatar_fashion.modelres avatar_title.modelres avatar_weaponskin.modelres hero_base.skin hero_advance.changemodel '
      + 'mecha_base.skin firejourney_barrier.bossshow fort_bosskillrewards.bossskin fort_enemyarray.model',
    values: 'drama_dramamodel.show drama_dramamodel.friendshow',
  },
  skill_base: { all: 'hero_base.baseskill mecha_base.skill' },
  skill_effect: { all: 'skill_base.effect hero_talent.effect' },
  skill_effecttype: { all: 'skill_effect.effecttypeid skill_effect.effecttypeid2 skill_buff.effecttypeid skill_buff.effecttypeid2 skill_effecttype.followid' },
  skill_ballistic: { all: 'skill_base.ballistic' },
  skill_target: { all: 'skill_base.targetid skill_effect.targetid' },
  bubblebox_base: { all: 'skill_base.speak' },
  hero_base: { all: 'hero_displace.hero hero_recommend.army herobook_group.grouphero fort_campitemrewards.trainhero', values: 'dragon_chapter.joins' },
  hero_fetters: { all: 'hero_base.fetters' },
  hero_talent: { values: 'hero_advance.advancetalent hero_awaken.awakentalent hero_star.startalent hero_transform.transformtalent' },
  command_talent: { all: 'command_base.talent' },
  arms_talent: { values: 'arms_arms.talent' },
  equip_equip: { all: 'equip_equipsuit.equipid' },
  item_base: {
    all: 'hero_base.fragment equip_equip.equippatchid command_base.patchid mecha_base.fragment armament_armamentconf.patchid arms_arms.armspatchid '
      + 'item_resource.box item_base.box',
  },
  item_buy: { all: 'item_base.buyid' },
  drop_base: { all: 'fort_campitemrewards.itemrewards fort_enemyarray.drop' },
  module_module: { all: 'module_breach.target' },
  mastery_skill: { all: 'mastery_hero.recommend' },
  activity_entrance: { all: 'activity_entrance.linke' },
  i18n_local: {
    all: 'arms_marklevel.desc command_talent.desc dragon_foreshow.copy open_duplicall.depicttext open_timeties.depicttext weixin_guanzhu.test '
      + 'weixin_yaoqing.nameid',
  },
  recharge_base: { all: 'recharge_base.pid item_buy.pid forbiddenarea_supplygift.pid repayshop_surgift.pid repayshop_luxuryfund.fundprice' },
};

/** What a cell names where another one of its row is of some kind: it can't be empty then. Without tables it holds something else. */
const BY_KIND: readonly [column: string, part: Part, names: readonly string[], field: string, kinds: readonly number[]][] = [
  ['skill_effect.value', 'last', ['skill_buff'], 'type', [302, 304, 305, 309, 325, 331, 335, 350]],
  ['skill_effect.value', 'first', ['skill_buff'], 'type', [307]],
  ['skill_buff.value', 'first', ['fight_attribute'], 'type', [200, 203]],
  ['item_base.param', 'first', ITEMS, 'effecttype', [ItemEffect.boxWithKey]],
  ['item_base.param', 'last', ['drop_base'], 'effecttype', [ItemEffect.boxWithKey, ItemEffect.box]],
  ['item_base.param', 'options', ITEMS, 'effecttype', [ItemEffect.choice]],
  ['item_base.param', 'keys', ITEMS, 'effecttype', [ItemEffect.resource]],
  ['item_base.param', 'last', ITEMS, 'button', [ItemButton.item]],
  ['item_base.herocheck', 'all', ['hero_base'], 'button', [ItemButton.hero]],
  ['item_base.herocheck', 'all', ['equip_equip'], 'button', [ItemButton.equipment]],
  ['item_base.uiid', 'all', [], 'button', [ItemButton.go]],
  ['item_base.param', 'all', [], 'effecttype', [ItemEffect.minutes, ItemEffect.income]],
];

/** Columns whose kinds an object of the code lists. With a "?" the cell may also be empty. */
const KINDS: readonly [columns: string, file: string, object: string][] = [
  ['skill_buff.type', 'src/battle/simulation/buffs/BuffType.ts', 'BuffType'],
  ['skill_effect.type', 'src/battle/simulation/effects/EffectTypeMapping.ts', 'classes'],
  ['skill_effect.trigger', 'src/battle/simulation/triggers/EffectTriggerFactory.ts', 'triggerMap'],
  ['skill_buff.form', 'src/battle/simulation/skills/BuffTemplate.ts', 'BuffForm'],
  ['skill_buff.consult', 'src/battle/simulation/skills/BuffTemplate.ts', 'BuffConsult'],
  ['skill_buff.disappear', 'src/battle/simulation/skills/BuffTemplate.ts', 'BuffRoundEnd'],
  ['skill_effect.triggernode? skill_effect.effectnode? skill_buff.trigger?', 'src/battle/simulation/BattleNode.ts', 'BattleNode'],
  ['skill_target.type', 'src/battle/simulation/filters/TargetFilterFactory.ts', 'TargetFilterTypeMapping'],
  ['skill_effecttype.fontposition?', 'src/battle/presentation/effects/flutterMotions.ts', 'FlutterKind'],
  ['item_base.type item_resource.type', 'src/core/items/Item.ts', 'ItemType'],
  ['item_base.quality item_resource.quality', 'src/core/values/QualityColor.ts', 'COLOR'],
  ['item_base.button?', 'src/core/items/Item.ts', 'ItemButton'],
  ['item_base.effecttype?', 'src/core/items/Item.ts', 'ItemEffect'],
  ['item_base.category?', 'src/core/items/Item.ts', 'BagPage'],
  ['item_base.classify?', 'src/inventory/Bag.ts', 'Prop'],
  ['item_base.child?', 'src/inventory/Bag.ts', 'Fragment'],
  ['activity_entrance.type', 'src/activities/framework/ActivityConfig.ts', 'EntranceType'],
];

/** Columns that lead to a place of the game. */
const PLACES = /^(linked|link|uiid)$/;

/** Tables whose "value" holds as many numbers in all rows of one type. */
const VALUED = ['skill_buff', 'skill_effect'];

/** Tables whose rows do nothing unless another row names them. */
const BROUGHT = ['skill_buff', 'skill_effecttype'];

const READ: Readonly<Record<Part, (cell: string) => string[]>> = {
  all: (cell) => cell.match(/-?\d+/g) ?? [],
  keys: (cell) => [...cell.matchAll(/(\d+):/g)].map(([, id]) => id),
  values: (cell) => cell.split(';').flatMap((pair) => pair.split(':').slice(1).join().match(/-?\d+/g) ?? []),
  first: (cell) => [cell.split(',')[0]],
  last: (cell) => [cell.split(',').at(-1)!],
  options: (cell) => cell.split('|').map((option) => option.split(',')[1]),
};

/** The numbers by which an object, or an enumeration, lists its kinds: its keys, or what these stand for. */
function kindsOf(file: string, object: string): Set<number> {
  const [, body] = new RegExp(`\\b${object}\\b[^\\n]*\\{([^]*?)\\n?\\}`).exec(textOf(file)) ?? [];
  if (!body) throw new Error(`There is no ${object} in ${file}: references.ts names it`);
  return new Set([...body.matchAll(/(?:^|[,\n]) *(?:\w+(?::| =) )?(\d+)\b/g)].map(([, kind]) => Number(kind)));
}

/** What features export by numbers, with the word that follows each. */
const sharesOf = (kind: string) => listFiles('src', 'feature.ts').flatMap((file) => {
  const code = textOf(file);
  const found = new RegExp(`^export const ${kind}\\b[^{]*\\{([^]*?)\\};$`, 'm').exec(code);
  const place: Place = { file, line: code.slice(0, found?.index).split('\n').length };
  return [...(found?.[1] ?? '').matchAll(/(?<=^|\n|, ) *(\d+): (\w*)/g)].map(([, id, value]) => ({ id: Number(id), value, place }));
});

/** Places of systems, and those that the features' routes name. */
export const placesOf = ({ open_linksystem: systems }: Tables): Set<number> =>
  new Set([...Object.keys(systems.fields).map(Number), ...sharesOf('routes').map(({ id }) => id)]);

/** Each activity has one number, where it is built, in its feature and at its entrance. */
export function checkActivities(files: readonly string[], { activity_entrance: { key, fields } }: Tables, faults: Faults): void {
  const activities = sharesOf('activities');
  const built = new Map(files.flatMap((file) => [...textOf(file).matchAll(/const (\w+) = activityConf\((\d+)/g)].map(([, name, id]) => [name, Number(id)])));
  const shown = new Set<number>();
  for (const cells of Object.values(fields)) {
    for (const id of String(cells[key.activity]).split(';').map(Number)) {
      shown.add(id);
      if (id && !activities.some((one) => one.id === id)) faults.add(placeOf(cells), `no feature has an activity ${id}`);
    }
  }
  for (const { id, value, place } of activities) {
    if ((built.get(value) ?? id) !== id) faults.add(place, `${value} is the activity ${built.get(value)}, not ${id}`);
    if (!shown.has(id)) faults.add(place, `no row of "activity_entrance" names the activity ${id}`);
  }
}

/** What the server of the tests gives and takes, as its files write it: '1:500;1013:5'. */
export function checkAmounts(tables: Tables, faults: Faults): void {
  const things = [...ITEMS, 'fight_attribute'].map((name) => tables[name].fields);
  for (const file of listFiles('standin', '.ts').filter((name) => !name.endsWith('.test.ts'))) {
    const code = textOf(file);
    for (const { 0: list, index } of code.matchAll(/'\d+:\d+(?:;\d+:\d+)*'/g)) {
      for (const id of READ.keys(list)) {
        if (!things.some((rows) => id in rows)) faults.add({ file, line: code.slice(0, index).split('\n').length }, `there is no item ${id}`);
      }
    }
  }
}

/** Tells of each cell that names a row or a kind that isn't there: in the game it would be missing without a word. */
export function checkReferences(tables: Tables, faults: Faults): void {
  const brought = new Set<string>();
  const check = (column: string, part: Part, names: readonly string[], isMeant = (_row: (field: string) => unknown) => true) => {
    const [table, field] = column.split('.');
    const { key, fields } = tables[table] ?? {};
    if (key?.[field] === undefined) throw new Error(`There is no column ${column}: references.ts names it`);
    for (const [id, cells] of Object.entries(fields)) {
      if (!isMeant((other) => cells[key[other]])) continue;
      for (const named of READ[part](String(cells[key[field]]))) {
        for (const name of names) brought.add(`${name} ${named}`);
        if (Number(named) <= 0 || names.some((name) => named in tables[name].fields)) continue;
        faults.add(placeOf(cells), `row ${id}, ${field}: ${names.length > 1 ? 'there is no item' : `"${names[0]}" has no row`} ${named}`);
      }
    }
  };
  for (const [table, { key, fields }] of Object.entries(tables)) {
    for (const [field, column] of Object.entries(key)) {
      const [, names] = PAIRS.find(([name]) => name.test(field)) ?? [];
      if (names && Object.values(fields).some((row) => /^\d+:\d/.test(String(row[column])))) check(`${table}.${field}`, 'keys', names);
    }
  }
  for (const [name, parts] of Object.entries(ROWS)) {
    for (const [part, columns] of Object.entries(parts)) for (const column of columns.split(' ')) check(column, part as Part, [name]);
  }
  for (const [column, part, names, field, kinds] of BY_KIND) {
    const [table, named] = column.split('.');
    const { key, fields } = tables[table];
    for (const [id, cells] of Object.entries(fields)) {
      const kind = Number(cells[key[field]]);
      if (kinds.includes(kind) && !cells[key[named]]) faults.add(placeOf(cells), `row ${id}: the ${field} ${kind} wants "${named}"`);
    }
    if (names.length) check(column, part, names, (row) => kinds.includes(Number(row(field))));
  }
  for (const { key, fields } of VALUED.map((name) => tables[name])) {
    const usual: Record<string, number> = {};
    for (const [id, cells] of Object.entries(fields)) {
      const type = cells[key.type];
      const count = String(cells[key.value]).split(',').length;
      usual[type] ??= count;
      if (count !== usual[type]) faults.add(placeOf(cells), `row ${id}, value: ${count} in place of the ${usual[type]} numbers of others with the type ${type}`);
    }
  }
  for (const name of BROUGHT) {
    for (const [id, cells] of Object.entries(tables[name].fields)) {
      if (!brought.has(`${name} ${id}`)) faults.add(placeOf(cells), `row ${id}: no other row names it, so that nobody sees it`);
    }
  }

  const places = placesOf(tables);
  for (const { key, fields } of Object.values(tables)) {
    for (const field of Object.keys(key).filter((name) => PLACES.test(name))) {
      for (const [id, cells] of Object.entries(fields)) {
        for (const way of String(cells[key[field]]).split(';').map(parseFloat)) {
          if (way > 0 && !places.has(way)) faults.add(placeOf(cells), `row ${id}, ${field}: there is no place ${way}`);
        }
      }
    }
  }
  for (const [columns, file, object] of KINDS) {
    const kinds = kindsOf(file, object);
    for (const column of columns.split(' ')) {
      const [table, field] = column.replace('?', '').split('.');
      const { key, fields } = tables[table];
      for (const [id, cells] of Object.entries(fields)) {
        const number = Number(cells[key[field]]);
        if (kinds.has(number) || (column.endsWith('?') && !number)) continue;
        faults.add(placeOf(cells), `row ${id}, ${field}: ${object} in ${file} has no kind ${number}`);
      }
    }
  }
}
