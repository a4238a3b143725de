import { BuffType } from '../../src/battle/simulation/buffs/BuffType.ts';
import { BagPage, ItemButton, ItemEffect } from '../../src/core/items/Item.ts';
import type { Faults } from './faults.ts';
import { textOf } from './files.ts';
import { placeOf, type RawTable } from './tables.ts';

const EFFECTS = 'src/battle/simulation/effects/EffectTypeMapping.ts';

type Tables = Record<string, RawTable>;
/** Which of a cell's numbers name something: all of them, the first or the second of each pair, or the last one. */
type Part = 'all' | 'keys' | 'values' | 'last';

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
  hero_base: { all: 'hero_displace.hero hero_recommend.army herobook_group.grouphero fort_campitemrewards.trainhero' },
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
  recharge_base: { all: 'item_buy.pid forbiddenarea_supplygift.pid repayshop_surgift.pid repayshop_luxuryfund.fundprice' },
  open_linksystem: { all: 'item_base.uiid fight_fail.link dragon_limitedactivities.link' },
};

/** Kinds that the code knows, with the file that lists them. */
const KINDS: Readonly<Record<string, [file: string, kinds: () => readonly number[]]>> = {
  'skill_buff.type': ['src/battle/simulation/buffs/BuffType.ts', () => Object.values(BuffType)],
  // the classes behind these would bring the whole battle along
  'skill_effect.type': [EFFECTS, () => [...textOf(EFFECTS).matchAll(/^ {2}(\d+): /gm)].map(([, kind]) => Number(kind))],
  'item_base.button': ['src/core/items/Item.ts', () => [0, ...Object.values(ItemButton)]],
  'item_base.effecttype': ['src/core/items/Item.ts', () => [0, ...Object.values(ItemEffect)]],
  'item_base.category': ['src/core/items/Item.ts', () => [0, ...Object.values(BagPage)]],
};
/** Kinds of effects that bring a buff: the last number of their value. */
const BRING_BUFFS = [302, 304, 305, 309, 325, 331, 335, 350];

const READ: Readonly<Record<Part, (cell: string) => string[]>> = {
  all: (cell) => cell.match(/-?\d+/g) ?? [],
  keys: (cell) => [...cell.matchAll(/(\d+):/g)].map(([, id]) => id),
  values: (cell) => cell.split(';').flatMap((pair) => pair.split(':').slice(1).join().match(/-?\d+/g) ?? []),
  last: (cell) => [cell.split(',').at(-1)!],
};

/** Tells of each cell that names a row or a kind that isn't there: in the game it would be missing without a word. */
export function checkReferences(tables: Tables, faults: Faults): void {
  const check = (column: string, part: Part, names: readonly string[], isMeant = (_row: (field: string) => unknown) => true) => {
    const [table, field] = column.split('.');
    const { key, fields } = tables[table] ?? {};
    if (key?.[field] === undefined) throw new Error(`There is no column ${column}: references.ts names it`);
    for (const [id, cells] of Object.entries(fields)) {
      if (!isMeant((other) => cells[key[other]])) continue;
      for (const named of READ[part](String(cells[key[field]]))) {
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
  check('skill_effect.value', 'last', ['skill_buff'], (row) => BRING_BUFFS.includes(Number(row('type'))));
  for (const [column, [file, known]] of Object.entries(KINDS)) {
    const [table, field] = column.split('.');
    const kinds = new Set(known());
    const { key, fields } = tables[table];
    for (const [id, cells] of Object.entries(fields)) {
      const number = Number(cells[key[field]]);
      if (!kinds.has(number)) faults.add(placeOf(cells), `row ${id}, ${field}: ${file} has no kind ${number}`);
    }
  }
}
