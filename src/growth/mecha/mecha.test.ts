import { expect, test, vi } from 'vitest';
import { handlers } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { playWith, user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { MechaModel } from './MechaModel.ts';
import { MechaUtils } from './MechaUtils.ts';

const COMPOSE = 4479;
/**
 * Tables are maps from row id to row, as the reader expects them.
 */
const rows = (list: { id: number }[]) => new Map(list.map((row) => [row.id, row]));

/**
 * Installs tables with one template, two levels and one talent, then makes a player with mecha 1
 * current. Fields passed in extend or override that mecha's defaults.
 */
function own(mecha: object) {
  TableReader.setData({
    mecha_base: rows([{
      id: 50001, baseattr: '101:500;301:5000', riseattr: '2', starattr: '401:0,301:100', starmax: 1, starcost: '30',
      score: 10, starscore: 5, scoreparm: '2', consume: '3',
    } as { id: number }]),
    mecha_level: rows([1, 2].map((id) => ({ id, addattr: '101:10', addscore: id, costnum: '9:100' }))),
    mecha_talent: rows([{ id: 7, baseattr: '101:20', value: '5', score: 3 } as { id: number }]),
    mecha_init: { spend: '1:10|2:5;3:6' },
  });
  const store = new MechaModel();
  store.updateData({ ms: { 1: { id: 1, tid: 50001, ...mecha } } });
  playWith({ mecha: store });
  return store;
}

test('base, levels, stars and talents add up to what a mecha fights with', () => {
  own({ lv: 2, sr: 1, ts: [7] });
  expect(MechaUtils.getMechaTotalAttrs(1)).toEqual([{ k: 101, v: 565 }, { k: 301, v: 5100 }]);
  // Base 10, one star at 5, the level scores 1 and 2 doubled by scoreparm, and talent 3 add up to
  // 24.
  expect(MechaUtils.getMechaScore(1)).toBe(10 + 5 + (1 + 2) * 2 + 3);
  expect([MechaUtils.getMechaTotalAttrs(404), MechaUtils.getMechaScore(404)]).toEqual([[], 0]);
});

test('costs end with the tables, and may have alternatives', () => {
  own({});
  // Level 2 costs 100 times consume 3, hence 300; level 3 has no row and therefore no price.
  expect([MechaUtils.getMechaUpNeed(2, 50001), MechaUtils.getMechaUpNeed(3, 50001)]).toEqual([[{ k: 9, v: 300 }], []]);
  expect([0, 1].map((stars) => MechaUtils.getMechaStarNeed(stars, 50001))).toEqual([30, 0]);
  // The bar separates the kinds and the semicolon the alternatives, so kind 2 reads "2:5;3:6".
  expect(MechaUtils.getLearnSkillCost(2)).toEqual([{ k: 2, v: 5 }, { k: 3, v: 6 }]);
});

test('a change keeps what it does not name; another battle mecha makes the army anew, once', () => {
  const store = own({ rts: [7] });
  const reset = vi.fn();
  EventMgr.inst.on(GameEvent.BATTLE_FORMATION_RESET, reset);
  store.updateUm({ um: { v: { id: 1, tid: 50001, lv: 3 } } });
  expect(store.ms![1]).toMatchObject({ lv: 3, rts: [7] });
  // An explicit empty list does clear the talents, unlike a field left out.
  store.updateUm({ um: { v: { id: 1, tid: 50001, rts: [] } } });
  expect(store.ms![1].rts).toEqual([]);
  // Runs through none, a first one, a repeat and a removal; the event may come just once over all
  // four.
  for (const bm of [0, 1, 1, 0]) store.updateBm({ bm });
  expect(reset).toHaveBeenCalledOnce();
});

test("the player's first mecha goes into battle by itself, later ones don't", async () => {
  const { until } = await login();
  let id = 0;
  const compose = handlers.get(COMPOSE)!;
  // Replaces the reply so that ids count up from 1 and the expected battle id is known.
  handlers.set(COMPOSE, (_role, { mid }) => ({ uml: [{ id: ++id, tid: mid }], f: 1 }));
  for (const mechas of [1, 2]) {
    await until(user.mecha.mechaCompose(50001, 1));
    await advance(100);
    expect([Object.keys(user.mecha.ms!).length, user.mecha.bm]).toEqual([mechas, 1]);
  }
  // Puts the former handler back, since the map is shared with other tests.
  handlers.set(COMPOSE, compose);
});

test('while the system is closed no mecha fights', async () => {
  await login();
  // The store has a mecha and a battle id, so a missing mecha can't be why the answer is false.
  user.mecha.updateData({ ms: { 1: { id: 1, tid: 50001 } }, bm: 1 });
  expect(user.mecha.getMechaInBattle()).toBe(false);
});
