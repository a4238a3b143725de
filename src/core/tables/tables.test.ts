import { expect, test, vi } from 'vitest';
import { tick } from '../../engine/testing.ts';
import { parse, type RawConfigTable } from './parseTables.ts';
import { TableParse } from './TableParse.ts';
import { provideFeatures } from '../features.ts';
import { isWithin, rangeOf } from './ranges.ts';
import { TableReader } from './TableReader.ts';

const table = (key: RawConfigTable['key'], fields: RawConfigTable['fields']): RawConfigTable => ({ key, fields });

test('tables become rows, settings and texts become values', () => {
  const columns = { id: 0, name: 1, unused: '', price: 2 };
  const bundle = {
    hero_base: table(columns, { 12: [12, '旧', 1], '0012': [12, '新', ''], a1: ['a1', '短'] }),
    drop_base: table(columns, { 5: [5, '', 0] }),
    activity_init_more: table({}, { speed: ['speed', '3'], gone: null }),
    i18n_local: table({}, { 1: [1, '确定'] }),
  };
  const config = parse(bundle);
  expect(bundle).toEqual({});
  expect([...config.hero_base]).toEqual([
    [12, { id: 12, name: '新', price: '' }],
    ['a1', { id: 'a1', name: '短' }],
  ]);
  expect(config.hero_base.get(12)).toBe([...config.hero_base.values()][0]);
  expect(config.drop_base.get(5)).toEqual({ id: 5, price: 0 });
  expect(config.activity_init_more).toEqual({ speed: '3' });
  expect(config.i18n_local).toEqual({ 1: '确定' });
});

test('readers are installed in order, the later ones before the next frame, and none stops another', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const seen: string[] = [];
  const reader = (name: string) => () => void seen.push(name);
  const broken = () => {
    throw new Error('no table');
  };
  provideFeatures({
    one: { readTables: { items: reader('second'), mechas: reader('later') } },
    two: { readTables: { chat: broken, fight: reader('first') } },
  });
  TableReader.setData({});
  expect(seen).toEqual(['first', 'second']);
  await tick();
  expect(seen).toEqual(['first', 'second', 'later']);
});

test('records of a class are made from the rows of its table', () => {
  class Skill {
    static configName = 'skill_base';
    name = '';
    readonly doubled: number;
    constructor({ power }: { power: number }) {
      this.doubled = power * 2;
    }
  }
  TableReader.setData({ skill_base: new Map([[7, { name: '轰炸', power: 4, absent: undefined }]]) });
  const records = TableReader.loadValue(Skill);
  expect(records.get(7)).toBeInstanceOf(Skill);
  expect(records.get(7)).toEqual({ name: '轰炸', power: 4, doubled: 8 });
  TableReader.setData({});
  expect(TableReader.loadValue(Skill).size).toBe(0);
});

test('cells that hold lists', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  expect(TableParse[';']('1;;2')).toEqual([1, 0, 2]);
  expect(TableParse[';:']('1:2;3:x')).toEqual([[1, 2], [3, NaN]]);
  expect(TableParse.parser(['|'], { to: 'text' })('1|2')).toEqual(['1', '2']);
  expect(TableParse.parser(['|', ';', ':'])('1:2;3|4')).toEqual([[['1', '2'], ['3']], [['4']]]);
  expect(TableParse[','](5)).toBeUndefined();
  expect(console.log).toHaveBeenCalledWith('TableParse Error: value illegal');
});

test('cells that hold a range', () => {
  expect(['4-10', '4,10', '0.5:1', '7', '51--1'].map(rangeOf)).toEqual([[4, 10], [4, 10], [0.5, 1], [7, 7], [51, -1]]);
  expect([3, 4, 10, 11].map((value) => isWithin(value, '4-10'))).toEqual([false, true, true, false]);
  expect([isWithin(50, '51--1'), isWithin(900, '51--1'), isWithin(0, '')]).toEqual([false, true, false]);
});
