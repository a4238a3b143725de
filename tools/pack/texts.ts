import type { Faults } from './faults.ts';
import { textOf } from './files.ts';

/** Code names its texts in one object at the top of a file, or where it shows them. */
const NAMED = /\bconst Text = \{[^}]*\}|\b(?:i18n|tr1|ToastUtils\.show)\(\d+/g;
const COMMENT = /\/\/.*/g;
const NUMBER = /(?<![\w.])\d+\b/g;

/** A text that the code names and no table has is a fault: the player would read nothing. */
export function checkTexts(files: string[], texts: Record<string, unknown>, faults: Faults) {
  for (const file of files) {
    const code = textOf(file);
    for (const { 0: part, index } of code.matchAll(NAMED)) {
      for (const [id] of part.replaceAll(COMMENT, '').matchAll(NUMBER)) {
        if (!texts[id]) faults.add({ file, line: code.slice(0, index).split('\n').length }, `there is no text ${id}`);
      }
    }
  }
}
