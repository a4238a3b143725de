import { expect, test, vi } from 'vitest';
import { Container } from './display/Container.ts';
import { DisplayEvent, Dispatcher } from './Dispatcher.ts';

test('listeners are held once, called by priority, and each `once` counts on its own', () => {
  const source = new Dispatcher();
  const seen: string[] = [];
  const [a, b, c] = [() => seen.push('a'), () => seen.push('b'), () => seen.push('c')] as const;
  source.on('x', a);
  source.on('x', b, undefined, false, 5);
  source.on('x', a);
  source.once('x', c);
  source.once('x', c);
  for (let i = 0; i < 2; i++) source.dispatchEventWith('x');
  expect(seen).toEqual(['b', 'a', 'c', 'c', 'b', 'a']);
  expect(source.listeners()).toEqual([b, a].map((fn) => ({ type: 'x', fn, owner: undefined })));
});

test('one removed meanwhile is not called, one added waits for the next event, also further up', () => {
  const outer = new Container();
  const inner = outer.addChild(new Container());
  const [removed, added] = [vi.fn(), vi.fn()];
  inner.once('x', () => {
    inner.remove('x', removed);
    inner.on('x', added);
    outer.on('x', added);
  });
  inner.on('x', removed);
  inner.dispatchEventWith('x', true);
  expect([removed.mock.calls.length, added.mock.calls.length]).toEqual([0, 0]);
  inner.dispatchEventWith('x', true);
  expect(added).toHaveBeenCalledTimes(2);
});

test('an event goes down to its target, then rises, until it is stopped', () => {
  const outer = new Container();
  const inner = outer.addChild(new Container());
  const seen: string[] = [];
  outer.on('x', () => seen.push('down'), undefined, true);
  inner.on('x', ({ data }) => seen.push(data));
  outer.on('x', () => seen.push('up'));
  inner.dispatchEventWith('x', false, 'still');
  inner.dispatch(new DisplayEvent('x', true, false, 'rising'));
  inner.on('x', (event) => event.stopPropagation());
  inner.dispatchEventWith('x', true, 'stopped');
  expect(seen).toEqual(['down', 'still', 'down', 'rising', 'up', 'down', 'stopped']);
});
