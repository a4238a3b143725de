/*
 * Taps a button twice while one claim waits, and notes its look before each tap. The first tap
 * claims and empties the observable, which must turn the button grey and send the second tap to
 * `otherwise`.
 */
import { observable, runInAction } from 'mobx';
import { beforeEach, expect, test } from 'vitest';
import { stage } from '../../engine/display/Stage.ts';
import { advance, tap } from '../../engine/testing.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { startKit } from '../testing.ts';
import { claimsAll } from './claimsAll.ts';

beforeEach(startKit);

test('a button for all that waits asks for nothing, and looks so, when nothing does', async () => {
  const waiting = observable.box(1);
  const done: string[] = [];
  const button = stage.addChild(Object.assign(new Button(), { width: 200, height: 60 }));
  claimsAll(button, {
    waits: () => waiting.get() > 0, otherwise: () => done.push('otherwise'),
    claim: () => {
      // Changing the box here is what sets off the reaction in `claimsAll`.
      done.push('claim');
      runInAction(() => waiting.set(0));
    },
  });
  const looks = [];
  for (let taps = 0; taps < 2; taps++) {
    await advance(400);
    // Either sign counts as looking off: the state or the grey filter.
    looks.push(button.isOff || Boolean(button.filters));
    tap(button);
  }
  expect([done, looks]).toEqual([['claim', 'otherwise'], [false, true]]);
});
