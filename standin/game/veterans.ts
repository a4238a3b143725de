import { table } from '../tables.ts';
import { heroes } from './heroes/heroes.ts';
import { veteran } from './veteran.ts';

// What the veteran has of the systems that every player knows. Others tell it beside their own part.

const RESOURCES = { 1: '32600', 2: '18600000', 3: '80', 7: '12400', 8: '5200', 11: '12', 12: '6', 18: '420', 21: '800', 23: '3600' };

veteran('player', () => ({ name: '铁血老兵', level: 68, vip: 6, vipPoints: 480, recharged: 480 }));
veteran('bag', (role) => {
  const own = new Set(heroes(role).list.map(({ id }) => id));
  /** Who could be made was made long ago. */
  const missing = Object.values(table('hero_base')).filter(({ id }) => !own.has(id));
  return {
    ...Object.fromEntries(Object.keys(table('item_base')).map((id, place) => [id, String(20 + ((place * 37) % 400))])),
    ...Object.fromEntries(missing.filter(({ fragment }) => fragment).map(({ fragment, compose }) => [fragment, String(Math.floor(compose * 0.6))])),
    ...RESOURCES,
  };
});
/** Of the resources and the fragments, whose dots would never go out. */
veteran('silentPages', () => ({ 1: 1, 3: 1 }));
veteran('vipGifts', () => ({ 1: [1, 2, 3, 4, 5, 6], 2: [1, 2, 3, 4, 5, 6] }));
veteran('levels', () => ({ passed: 255 }));
