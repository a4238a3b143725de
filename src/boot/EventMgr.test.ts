/*
 * Checks on the shared bus that forgetting an owner ends its subscriptions, and that nested events
 * are delivered synchronously.
 */
import { expect, test } from 'vitest';
import { EventMgr } from './EventMgr.ts';

test('whoever is dropped hears nothing more, all others do', () => {
  const heard: string[] = [];
  const listener = (name: string) => ({ hear: ({ data }: { data: string }) => heard.push(`${name} ${data}`) });
  const [gone, left] = [listener('gone'), listener('left')];
  const bus = EventMgr.inst;
  for (const owner of [gone, left]) {
    bus.on('news', owner.hear, owner);
    // The repeat adds nothing: 'news' 1 reaches each owner a single time.
    bus.on('news', owner.hear, owner);
    bus.once('other', owner.hear, owner);
  }
  // A name typed as plain string takes any data, while a literal is checked against BusData.
  const say = (name: string, data: number) => bus.event(name, data);
  say('news', 1);
  bus.forget(gone);
  say('news', 2);
  // Forgetting ended the unused once too, so just 'left' hears this.
  say('other', 3);
  expect(heard).toEqual(['gone 1', 'left 1', 'left 2', 'left 3']);
});

test('an event raised inside a handler arrives before the outer one goes on', () => {
  const heard: string[] = [];
  const bus = EventMgr.inst;
  bus.on('outer', () => bus.event('inner'));
  bus.on('outer', () => heard.push('outer'));
  bus.on('inner', () => heard.push('inner'));
  bus.event('outer');
  expect(heard).toEqual(['inner', 'outer']);
});
