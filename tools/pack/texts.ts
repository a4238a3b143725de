import type { Faults } from './faults.ts';
import { textOf } from './files.ts';

/** Code names its texts in one object at the top of a file, or where it shows them. */
const TEXTS = /\bconst Text = \{[^}]*\}/g;
const COMMENT = /\/\/.*/g;
const NUMBER = /(?<![\w.])\d+\b/g;

/** Whose first argument names a row. */
const CALLS = /\b(?:(?<text>i18n|tr1|ToastUtils\.show)|(?<place>route|isWayOpen)|(?<system>checkSystemOpen\w*))\((?<name>\w+)(?:\.(?<field>\w+))?(?<end>[,)])/g;

interface Known {
  text: ReadonlyMap<number, string>;
  place: ReadonlySet<number>;
  system: ReadonlySet<number>;
}

/** A text, place or system that the code names and no table has is a fault: the player would read nothing, or get nowhere. */
export function checkCode(files: string[], known: Known, faults: Faults) {
  for (const file of files) {
    const code = textOf(file);
    const tell = (index: number, fault: string) => faults.add({ file, line: code.slice(0, index).split('\n').length }, fault);
    const check = (kind: keyof Known, id: string, index: number) => {
      if (!known[kind].has(Number(id))) tell(index, `there is no ${kind} ${id}`);
    };
    for (const { 0: part, index } of code.matchAll(TEXTS)) {
      for (const [id] of part.replaceAll(COMMENT, '').matchAll(NUMBER)) check('text', id, index);
    }
    for (const { groups, index } of code.matchAll(CALLS)) {
      const { name, field, text, end } = groups!;
      const id = /^\d+$/.test(name) ? name : numberOf(code, name, field);
      if (!id) continue;
      if (name !== 'Text') check((['text', 'place', 'system'] as const).find((kind) => groups![kind])!, id, index);
      if (text && end === ')' && known.text.get(Number(id))?.includes('{0}')) tell(index, `text ${id} wants a value for its {0}`);
    }
  }
}

/** What a constant of the file stands for. */
function numberOf(code: string, name: string, field?: string): string | undefined {
  const value = new RegExp(`\\bconst ${name} = (\\d+;|\\{[^}]*\\})`).exec(code)?.[1];
  return new RegExp(field ? `\\b${field}: (\\d+)\\b` : '^(\\d+);').exec(value ?? '')?.[1];
}
