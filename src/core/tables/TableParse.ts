interface Options {
  /** "int": the parts are numbers, otherwise texts. */
  to: string;
}

type Parts = (string | Parts)[];

/** Makes a parser for cells that hold lists. */
function parser<T>(separators: readonly string[], options?: Options) {
  const convert: (part: unknown) => unknown = options?.to === 'int' ? Number : String;
  return (cell: unknown): T | undefined => {
    if (typeof cell !== 'string') {
      console.log('TableParse Error: value illegal');
      return undefined;
    }
    const parts = splitMuilt(cell, separators);
    if (!options) return parts as T;
    return parts.map((part) => (Array.isArray(part) ? part.map(convert) : convert(part))) as T;
  };
}

/** Splits by the first separator, each piece by the next one, and so on. */
function splitMuilt(text: string, [first, ...others]: readonly string[]): Parts {
  const pieces = text.split(first);
  return others.length ? pieces.map((piece) => splitMuilt(piece, others)) : pieces;
}

const numbers = { to: 'int' };

/** Parsers of cells that hold lists. What isn't a text is refused. */
export const TableParse = {
  parser,
  splitMuilt,
  ',': parser<number[]>([','], numbers),
  ';': parser<number[]>([';'], numbers),
  ':': parser<number[]>([':'], numbers),
  ';:': parser<number[][]>([';', ':'], numbers),
};
