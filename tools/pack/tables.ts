import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { readCsv, type CsvRow } from './csv.ts';
import { written, type Faults, type Place } from './faults.ts';
import { KEY_IN_CELL } from './files.ts';

type Cell = string | number;
export interface RawTable {
  /** Column by field name. */
  key: Record<string, number>;
  /** Cells by row id. */
  fields: Record<string, Cell[]>;
}

const TEXTS = 'i18n_local';
// longer digits than these are ids or amounts that a number would round
const NUMBER = /^-?(0|[1-9]\d{0,14})(\.\d{1,9})?$/;
/** Numbers as the battle, prices and awards have them: "0.5,1001", "1:500;1013:5". */
const NUMBERS = /^[-\d.,;:|_]+$/;
/** A number and what it counts, without blanks around it. */
const CLOSE = /[\u4e00-\u9fff](?:<[^>]*>)*(?:\{\d\}|\d+)(?:<[^>]*>)*[级次个件关名星阶波颗]/;

const places = new WeakMap<readonly Cell[], Place>();
/** Where a row stands. */
export const placeOf = (cells: readonly Cell[]): Place => places.get(cells)!;

interface Part {
  header: CsvRow;
  rows: CsvRow[];
}

/** All tables of the folder by name. "name.part.csv" adds its rows to the table "name". */
export function readTables(folder: string, faults: Faults): Record<string, RawTable> {
  const parts = new Map<string, Part[]>();
  for (const file of readdirSync(folder).filter((name) => name.endsWith('.csv')).sort()) {
    const [header, ...rows] = readCsv(join(folder, file), faults);
    if (!header) {
      faults.add({ file: join(folder, file), line: 1 }, 'no line with the names of the columns');
      continue;
    }
    const name = file.split('.', 1)[0];
    parts.set(name, [...(parts.get(name) ?? []), { header, rows }]);
  }
  return Object.fromEntries([...parts].map(([name, files]) => {
    const { header, rows } = joined(files, faults);
    return [name, readTable(name, header, rows, faults)];
  }));
}

/** The files of a table in the columns of the widest: others may leave some out. */
function joined(files: readonly Part[], faults: Faults): Part {
  const { header } = files.reduce((widest, file) => (file.header.cells.length > widest.header.cells.length ? file : widest));
  const rows = files.flatMap((file) => {
    const { cells: own, place } = file.header;
    if (own.join() === header.cells.join()) return file.rows;
    const others = own.filter((cell) => !header.cells.includes(cell));
    if (others.length) {
      faults.add(place, `${header.place.file} has no column "${others.join('", "')}"`);
      return [];
    }
    const columns = header.cells.map((cell) => own.indexOf(cell));
    return file.rows.map((row) =>
      (row.cells.length === own.length ? { ...row, cells: columns.map((column) => row.cells[column] ?? '') } : row));
  });
  return { header, rows };
}

function readTable(name: string, header: CsvRow, rows: CsvRow[], faults: Faults): RawTable {
  const isText = name === TEXTS || name.includes('_init');
  const columns = header.cells.map((cell) => {
    const [field = '', type = ''] = cell.trim().split(':');
    if (type && type !== 'text') faults.add(header.place, `unknown type "${type}" of column "${field}"`);
    return { field, isText: isText || type === 'text' };
  });
  const key: RawTable['key'] = {};
  columns.forEach(({ field }, index) => {
    if (field in key) faults.add(header.place, `column "${field}" comes twice`);
    if (field) key[field] = index;
  });
  const seen = new Map<string, CsvRow>();
  for (const row of rows) {
    const id = row.cells[0].trim();
    const other = seen.get(id);
    if (row.cells.length !== columns.length) {
      faults.add(row.place, `${row.cells.length} cells in place of ${columns.length}`);
    } else if (!id) faults.add(row.place, 'a row without id');
    else if (other) faults.add(row.place, `id ${id} is taken: ${written(other.place)}`);
    else seen.set(id, row);
    const close = CLOSE.exec(row.cells.join('\n'));
    if (close) faults.add(row.place, `blanks are missing around the number in "${close[0]}"`);
  }
  const isNumber = columns.map(({ field, isText: isDeclared }, index) => {
    const filled = [...seen.values()].filter(({ cells }) => cells[index]);
    /** Tells of the first cell that is otherwise than most others of its column. */
    const areMost = (kind: RegExp, wrong: string, isMixed = false) => {
      const others = filled.filter(({ cells }) => !kind.test(cells[index]));
      const isSo = others.length * 2 < filled.length;
      if (field && others.length && (isSo || (isMixed && others.length < filled.length))) {
        faults.add(others[0].place, `${field}: "${others[0].cells[index]}" ${wrong}`);
      }
      return isSo;
    };
    if (isText) return false;
    areMost(KEY_IN_CELL, 'names no picture or clip, as others of the column do');
    if (!isDeclared) return areMost(NUMBER, `is no number, as others of the column are; one of texts is "${field}:text"`, true);
    areMost(NUMBERS, 'holds a word, others of the column only numbers');
    return false;
  });
  const read = (cell: string, index: number): Cell => {
    // "drop_base" tells by an empty cell that the column says nothing
    if (isNumber[index] && (cell || name !== 'drop_base')) return Number(cell) || 0;
    return cell.replaceAll('\\n', '\n');
  };
  return {
    key,
    fields: Object.fromEntries([...seen].map(([id, row]) => {
      const cells = row.cells.map(read);
      places.set(cells, row.place);
      return [id, cells];
    })),
  };
}

/** The declaration file with an interface for each table: its columns, or the keys of its settings. */
export function writeTableTypes(tables: Record<string, RawTable>) {
  const lines = ['// Made from resource/config/tables by the resource pack.', 'interface Tables {'];
  const quoted = (name: string) => (/^[A-Za-z_]\w*$/.test(name) ? name : `'${name}'`);
  for (const [name, { key, fields }] of Object.entries(tables)) {
    if (name === TEXTS) continue;
    const rows = Object.values(fields);
    const members = name.includes('_init')
      ? Object.keys(fields).map((setting) => `${quoted(setting)}: string`)
      : Object.entries(key).map(([field, column]) => {
        const isNumber = rows.length > 0 && rows.every((cells) => typeof cells[column] === 'number');
        return `${quoted(field)}: ${isNumber ? 'number' : 'string'}`;
      });
    lines.push(`  ${name}: { ${members.join('; ')} };`);
  }
  lines.push('}', '/** The ids of rows, for numbers in the code that name one. */', 'interface RowIds {');
  for (const [name, { fields }] of Object.entries(tables)) {
    const ids = Object.keys(fields);
    if (ids.length && ids.every((id) => NUMBER.test(id))) lines.push(`  ${name}: ${ids.join(' | ')};`);
  }
  return [...lines, '}', ''].join('\n');
}
