import { TableParse } from '../../../core/tables/TableParse.ts';

// Cells of the battle's tables that hold several numbers.

/** Numbers joined by ";"; nothing for an empty or absent cell. */
export function parseNumbers(cell: unknown): number[] {
  if (cell === undefined || cell === '') return [];
  return TableParse[';'](cell) ?? [];
}

/** The parts of a parameter text. A part that is missing is no number. */
export function parts(cell: string | number | undefined, separator = ','): number[] {
  return String(cell ?? '').split(separator).map((part) => (part.trim() === '' ? NaN : Number(part)));
}
