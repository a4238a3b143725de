import type { Faults, Place } from './faults.ts';
import { textOf } from './files.ts';

export interface CsvRow {
  place: Place;
  cells: string[];
}

/** Rows of a CSV file with the lines where they begin. Comment lines (#) and empty ones are left out. */
export function readCsv(file: string, faults: Faults): CsvRow[] {
  const text = textOf(file).replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const rows: CsvRow[] = [];
  let line = 1;
  let at = 0;
  while (at < text.length) {
    const place = { file, line };
    if (text[at] === '#') {
      at = endOfLine(text, at) + 1;
      line++;
      continue;
    }
    const cells: string[] = [];
    for (;;) {
      let cell = '';
      // blanks before a quote are no part of the cell
      const quote = /[ \t]*"/y;
      quote.lastIndex = at;
      if (quote.test(text)) {
        at = quote.lastIndex - 1;
        const end = closingQuote(text, at + 1);
        if (end < 0) {
          faults.add(place, 'a quote is never closed');
          return rows;
        }
        cell = text.slice(at + 1, end).replaceAll('""', '"');
        line += cell.split('\n').length - 1;
        at = end + 1;
        if (at < text.length && text[at] !== ',' && text[at] !== '\n') {
          faults.add(place, `text after the closing quote of cell ${cells.length + 1}`);
          at = Math.min(nextOf(text, ',', at), endOfLine(text, at));
        }
      } else {
        const end = Math.min(nextOf(text, ',', at), endOfLine(text, at));
        cell = text.slice(at, end);
        at = end;
      }
      cells.push(cell);
      if (text[at] !== ',') break;
      at++;
    }
    at++;
    line++;
    if (cells.length > 1 || cells[0].trim()) rows.push({ place, cells });
  }
  return rows;
}

function nextOf(text: string, mark: string, from: number) {
  const at = text.indexOf(mark, from);
  return at < 0 ? text.length : at;
}

function endOfLine(text: string, from: number) {
  return nextOf(text, '\n', from);
}

function closingQuote(text: string, from: number) {
  for (let at = from; ; at += 2) {
    at = text.indexOf('"', at);
    if (at < 0 || text[at + 1] !== '"') return at;
  }
}
