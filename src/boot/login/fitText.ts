import type { Label } from '../../engine/text/Label.ts';

/** Puts a name on one line. Servers are called anything: a long name gets smaller letters. */
export function fitText(label: Label, text: string, size: number, maxWidth: number) {
  Object.assign(label, { text, size });
  label.size = Math.floor(size * Math.min(1, maxWidth / label.width));
}
