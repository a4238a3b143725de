import { beforeEach, expect, test } from 'vitest';
import { advance } from '../engine/testing.ts';
import { App } from './App.ts';
import { beginErrand, isStillHere, keepPlace, noteWish, places } from './place.ts';
import { startFramework } from './testing.ts';

let place = 'mail';
const seen: [what: string, isHere: boolean][] = [];

/** Who has been answered goes on through some functions, each of which waits for the last. */
async function goesOn(what: string, reply: Promise<unknown>) {
  await (async () => reply)();
  await (async () => {})();
  seen.push([what, isStillHere()]);
}

/** Someone asks for it where they are now; the answer is called when the reply comes. */
function ask(what: string) {
  const answer = keepPlace();
  let done!: () => void;
  void goesOn(what, new Promise<void>((settle) => void (done = settle)));
  return () => answer(done);
}

const tapFor = (what: string) => {
  beginErrand();
  return ask(what);
};

beforeEach(() => {
  startFramework();
  seen.length = 0;
  place = 'mail';
  const { remember } = places;
  places.remember = () => {
    const from = place;
    return () => place === from;
  };
  return () => void (places.remember = remember);
});

test('replies that come at once each go on for their own tap', async () => {
  const answers = [tapFor('claim')];
  await advance(100);
  answers.push(ask('a countdown'), ask('a count'));
  place = 'campaign';
  answers.push(tapFor('fight'));
  await advance(100);
  for (const answer of answers) answer();
  await advance(100);
  expect(seen).toEqual([['claim', false], ['a countdown', true], ['a count', true], ['fight', true]]);
});

test('who has rested goes on for their own tap, whatever reply has come meanwhile', async () => {
  const answer = tapFor('claim');
  await advance(100);
  place = 'campaign';
  beginErrand();
  App.TimerMgr.doTimer(100, 1, answer, undefined);
  void goesOn('fight', App.TimerMgr.sleep(100));
  await advance(200);
  expect(seen).toEqual([['claim', false], ['fight', true]]);
});

test('what was bought opens its window, though a gift was claimed meanwhile', async () => {
  const answer = tapFor('a pack');
  await advance(100);
  beginErrand(true, true);
  const claimed = ask('a gift');
  await advance(100);
  for (const done of [answer, claimed]) done();
  await advance(100);
  expect(seen).toEqual([['a pack', true], ['a gift', true]]);
});

test('what was tapped for before a window that has opened at once doesn\'t come any more, also when that is closed', async () => {
  const answer = tapFor('a mine');
  await advance(100);
  beginErrand();
  noteWish();
  await advance(100);
  // its X
  beginErrand();
  await advance(100);
  answer();
  await advance(100);
  expect(seen).toEqual([['a mine', false]]);
});
