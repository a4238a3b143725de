/*
 * Sets red dots beside a usual tab and checks where a window opens: the usual tab wins if it is
 * red itself.
 */
import { expect, test } from 'vitest';
import { waitingTab } from './waitingTab.ts';

test.each([
  ['nothing waits: the usual tab', [false, undefined, { redFlag: false }], 1, 1],
  ['something waits elsewhere: the first such tab', [false, { redFlag: true }, true], 0, 1],
  ['something waits on the usual tab, too', [true, false, true], 2, 2],
  ['no tabs', [], 0, 0],
] as const)('%s', (_name, reds, usual, tab) => {
  expect(waitingTab(reds, usual)).toBe(tab);
});
