import { expect, test } from 'vitest';
import { resources } from '../../engine/resources/resources.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../App.ts';
import { LRU } from './LRU.ts';

test('a group stays while views use it, and some time longer', async () => {
  const groups = App.ResourceUtils;
  resources.put('map', {});
  groups.createGroup('battle', ['map']);
  groups.recodeGroup('battle');
  groups.recodeGroup('battle');
  groups.destroyGroup('battle');
  await advance(9000);
  groups.destroyRes();
  expect(resources.get('map')).toBeDefined();
  groups.destroyGroup('battle');
  groups.destroyRes();
  expect(resources.get('map')).toBeDefined();
  await advance(9000);
  groups.destroyRes();
  expect(resources.get('map')).toBeUndefined();
});

test('only what is over the capacity, unused and idle can be freed, the least used first', async () => {
  const lru = LRU.getLRUCache(1000, 2);
  for (const key of ['often', 'often', 'once', 'twice', 'twice', 'held']) lru.get(key);
  for (const key of ['often', 'often', 'once', 'twice', 'twice']) lru.put(key);
  lru.get('often');
  lru.put('often');
  expect(lru.getClearArray()).toEqual([]);
  await advance(1100);
  expect(lru.getClearArray()).toEqual(['once', 'twice']);
  lru.delete('once');
  lru.delete('twice');
  expect(lru.getClearArray()).toEqual([]);
});
