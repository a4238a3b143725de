import type { MechaVo } from '../../src/growth/mecha/MechaModel.ts';
import { on, part, refuse } from './game.ts';

const FIRST = 50001;
const UNKNOWN_MECHA = 1401;

/** A new player finds one when the system opens, ready to fight. */
const mechas = part('mecha', () => ({
  list: { 1: { id: 1, tid: FIRST, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [] } } as Record<number, MechaVo>,
  inBattle: 1,
}));

on(4471, (role) => {
  const { list, inBattle } = mechas(role);
  return { ms: list, bm: inBattle, bs: {} };
});

on(4472, (role, { mid }) => {
  const data = mechas(role);
  if (!data.list[mid]) refuse(UNKNOWN_MECHA);
  data.inBattle = mid;
  return { bm: mid };
});
