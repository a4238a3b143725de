import { table } from '../tables.ts';
import { veteran } from './veteran.ts';

// What the veteran has of the systems that every player knows. Others tell it beside their own part.

const RESOURCES = { 1: '32600', 2: '18600000', 3: '80', 7: '12400', 8: '5200', 11: '12', 12: '6', 18: '420', 21: '800', 23: '3600' };

veteran('player', () => ({ name: '铁血老兵', level: 68, vip: 6, vipPoints: 480, recharged: 480 }));
veteran('bag', () => ({
  ...RESOURCES,
  ...Object.fromEntries(Object.keys(table('item_base')).map((id, place) => [id, String(20 + ((place * 37) % 400))])),
}));
veteran('levels', () => ({ passed: 255 }));
