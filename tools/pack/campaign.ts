import type { RawTable } from './tables.ts';

type Cell = string | number;

/** Morale that one restore takes. */
const RESTORE = 20;
/** How a drop is written that comes by the minute, and one that comes now and then. */
const WEIGHTS = [100, 50];
/** The gold of the first level, in its steps. */
const LEAST = { coin: 60, step: 5 };

function tableOf(columns: readonly string[], rows: readonly Record<string, Cell>[]): RawTable {
  return {
    key: Object.fromEntries(columns.map((column, index) => [column, index])),
    fields: Object.fromEntries(rows.map((row) => [row.id, columns.map((column) => row[column])])),
  };
}

const rowsOf = ({ key, fields }: RawTable) =>
  Object.values(fields).map((cells) => Object.fromEntries(Object.entries(key).map(([column, index]) => [column, cells[index]])));

const nameOf = ({ key, fields }: RawTable, id: number) => fields[id][key.name];
/** The system whose name stands before that of who joins. */
const HEROES = 2;

/** Gold supplies bring an hour of what the level being fought does, by the level passed last. */
const GOLD = 2;
const SUPPLY_MINUTES = 60;

/** A building of the fort brings such a share of the campaign's income, and each of its levels costs some minutes of it more. */
const BUILDING = { share: 0.2, minutes: 5 };

const LEVEL = ['id', 'nextid', 'scene', 'bossname', 'ifbossdes', 'dramaid', 'basecoin', 'additional', 'expend', 'fastdrop'];

/**
 * The campaign's chapters are written by hand. Its levels, and how much gold supplies and forts bring, are made from them,
 * so that one figure changes all levels of a chapter. What the next levels bring is told from the chapters and the systems.
 */
export function writeCampaign(tables: Record<string, RawTable>) {
  const levels: Record<string, Cell>[] = [];
  const chapters = rowsOf(tables.dragon_chapter);
  const heroes = chapters.flatMap(({ joins }) => String(joins).split(';').filter(Boolean)).map((entry) => {
    const [level, hero] = entry.split(':').map(Number);
    return { level, text: `${nameOf(tables.open_system, HEROES)} ${nameOf(tables.hero_base, hero)}` };
  });
  // systems that players see while they are locked, or that have words of their own
  const systems = rowsOf(tables.open_system)
    .filter(({ name, papersee, about }) => name && (Number(papersee) > 0 || about))
    .map(({ paper, name }) => ({ level: paper, text: name }));
  const notices: Record<string, Cell>[] = [...heroes, ...systems];
  let before = 0;
  for (const chapter of chapters) {
    const [lands, names, bosses, stories, drops] = [chapter.lands, chapter.levels, chapter.bosses, chapter.stories, chapter.drops]
      .map((cell, i) => String(cell).split(i === 1 ? '|' : ';'));
    const first = levels.length + 1;
    const to = Number(chapter.coin);
    const from = before || LEAST.coin;
    // the very first level begins with the least, later chapters go on from the last
    const steps = before ? names.length : names.length - 1;
    if (before) notices.push({ level: levels.length, text: chapter.name });
    for (const [i, bossname] of names.entries()) {
      const id = first + i;
      const coin = from * (to / from) ** ((before ? i + 1 : i) / steps);
      const boss = bosses.find((entry) => entry.startsWith(`${id}:`))?.split(':')[1];
      levels.push({
        id, nextid: id + 1, scene: Number(lands[Math.floor((i * lands.length) / names.length)]), bossname,
        ifbossdes: boss ? `1,${boss}` : '0,0',
        dramaid: stories.filter((entry) => entry.startsWith(`${id}:`)).map((entry) => entry.slice(entry.indexOf(':') + 1)).join(';'),
        basecoin: Math.round(coin / LEAST.step) * LEAST.step,
        additional: WEIGHTS.map((weight, index) => `${drops[index]},${weight}`).join(';'), expend: RESTORE, fastdrop: Number(drops[2]),
      });
    }
    before = to;
  }
  levels.at(-1)!.nextid = -1;
  tables.dragon_base = tableOf(LEVEL, levels);
  tables.goldsupply_goldawards = tableOf(['id', 'goldawards'], [...levels, levels.at(-1)!].map(({ basecoin }, id) =>
    ({ id, goldawards: `${GOLD}:${Number(basecoin) * SUPPLY_MINUTES}` })));
  tables.fort_buildlevel = tableOf(['id', 'unlock', 'cost', 'receive', 'buildshow'], rowsOf(tables.fort_buildlevel).map((row) => {
    const income = Number(levels[Number(row.unlock) - 1].basecoin);
    return { ...row, cost: `${GOLD}:${income * BUILDING.minutes * Number(row.id)}`, receive: `${GOLD}:${Math.round(income * BUILDING.share)}` };
  }));
  // prayers bring minutes of income: their gold is multiplied by it
  tables.fort_goldrewards = tableOf(['id', 'mainline', 'goldmultiple'], levels.map(({ id, basecoin }) =>
    ({ id, mainline: `${id === 1 ? 0 : id},${id}`, goldmultiple: basecoin })));
  // the first that is still to come is told: so they stand in the order of their levels, heroes before systems, and these before chapters
  const sorted = notices.toSorted((a, b) => Number(a.level) - Number(b.level)).map((row, i) => ({ ...row, id: i + 1 }));
  tables.dragon_notice = tableOf(['id', 'level', 'text'], sorted);
}
