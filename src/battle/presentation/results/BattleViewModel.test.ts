import { expect, test } from 'vitest';
import { playWith } from '../../../core/user.ts';
import { provideServices } from '../../../core/services.ts';
import { TestBattle } from '../../simulation/testing.ts';
import { BattleViewModel } from './BattleViewModel.ts';

test('a result takes the damage of both armies, and the lead character is one of them', () => {
  provideServices({ idle: () => ({ isWin: true }) });
  playWith({});
  const { battle } = new TestBattle({ monsters: { 1: {}, 2: {} }, tables: {
    dragon_notice: { 1: { level: 10, text: 'a' }, 2: { level: 20, text: 'b' } },
  } });
  battle.lastRoleHurt = { sum: 300, toNpc: { '202_2': 100 } };
  const [own, first] = [battle.getUnits(false)[0], battle.getUnits(true)[0]];
  battle.actArray.addDmg(own.getInfo().id, first.getInfo().id, 100, 1, 1);

  const model = BattleViewModel.getInstance();
  const stat = model.setBattleStat(battle.actArray);
  expect(stat.state).toBe('BattleOver');
  expect(model.dealActDmgHurtPerById(stat.act_dmg)).toEqual({ 1: 0.75, '101_1': 0.25 });
  expect(model.dealPassDefDmgPerById(stat.pas_defDmg, model.getLastEmenyDatas())).toEqual({ '201_1': 0.5, '202_2': 0.5 });
  expect(model.dealPassDmgPerById(stat.pas_dmg, model.getLastEmenyDatas())).toEqual({ '201_1': 0, '202_2': 0 });
  expect(model.setBattleStat(battle.actArray)).toMatchObject({ act_dmg: { 1: 300 }, pas_defDmg: {} });

  expect([10, 15, 35].map((level) => model.getNoticeTip(level))).toEqual([[10, 'a'], [20, 'b'], [0, '']]);
});
