import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { grant } from '../../../standin/game/bag.ts';
import { login } from '../../../standin/login.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { closeView, loadView, openView, provideViews, viewOf } from '../../core/views.ts';
import { after } from '../../engine/loop.ts';
import { advance, lift, move, press, rowsIn, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import type { CommRow } from '../../ui/screen/CommRow.ts';
import { ForbidBattleTab, ForbidMainTab } from './forbidAreaKinds.ts';
import type { ForbidSupplyView } from './main/ForbidSupplyView.ts';
import type { ForbidTrainView } from './main/ForbidTrainView.ts';

const past = {
  levels: { passed: 58 }, player: { level: 28 }, bag: { 1312: '500' },
  heroes: { list: [21001, 22001, 22002, 22003, 23001, 23002].map((id) => ({ id, lv: 60, star: 5, awk: 0, adv: 0, an: 0 })) },
};

test('without a fighter only the formation opens; with one he grows, and the page follows', async () => {
  const { until } = await login(past);
  await loadView('ForbidBattleMainView');
  await until(openView('ForbidBattleMainView'));
  for (let frame = 0; frame < 5; frame++) await tick();
  const view = viewOf('ForbidBattleMainView')!;
  const { tabView } = view;
  expect(tabView.currentId).toBe(ForbidBattleTab.EMBATTLE);
  tabView.onButtonClick(0);
  expect(tabView.currentId).toBe(ForbidBattleTab.EMBATTLE);

  const [formation] = view.grpSub.children as any[];
  tap(formation.btnOne);
  while (!user.forbidArea.battlePos) await tick();
  expect(user.forbidArea.getBattleHeroIds()).toHaveLength(5);
  tabView.onButtonClick(0);
  for (let frame = 0; frame < 5; frame++) await tick();
  const [growth] = view.grpSub.children as any[];
  tap(growth.btnAwk);
  while (!user.forbidArea.wakObs) await tick();
  for (let frame = 0; frame < 5; frame++) await tick();
  expect([growth.labAwk.text, growth.labAwkUpDes.text]).toEqual(['突破+1', '升至+2']);
  tap(growth.grpHeroChange.getChildAt(1));
  await advance(50);
  expect(growth.labAwk.text).toBe('突破+0');
  closeView('ForbidBattleMainView');
});

test('a hero is carried to his place, out of the list or from another place', async () => {
  const { until } = await login(past);
  const { forbidArea: area } = user;
  await until(area.reqBattle(1, 21001));
  await loadView('ForbidBattleMainView');
  await until(openView('ForbidBattleMainView'));
  await advance(300);
  const view = viewOf('ForbidBattleMainView')!;
  view.tabView.onButtonClick(2);
  await advance(300);
  const [formation] = view.grpSub.children as any[];
  const placeOf = (position: number) => formation.contGrp.children.find((child: any) => child.position === position);
  const carry = async (from: any, position: number) => {
    press(from);
    await advance(300);
    move(placeOf(position));
    lift();
    await advance(300);
  };
  await carry(placeOf(1), 4);
  expect({ ...area.heroBattlePosDatas }).toEqual({ 4: 21001 });
  const [first] = rowsIn(formation.heroListGrp);
  const { id } = first.data.hero;
  await carry(first, 1);
  expect({ ...area.heroBattlePosDatas }).toEqual({ 1: id, 4: 21001 });
  // whoever comes back lies where the other one was: the rest keep their places
  const before = rowsIn(formation.heroListGrp).map(({ data }) => data.hero.id);
  await carry(rowsIn(formation.heroListGrp)[2], 1);
  expect(rowsIn(formation.heroListGrp).map(({ data }) => data.hero.id)).toEqual(before.with(2, id));
  closeView('ForbidBattleMainView');
});

test('whoever closes the result of a fight is back where it began', async () => {
  const { until } = await login(past);
  const { forbidArea: area } = user;
  for (const name of ['ForbidAreaMainView', 'ForbidBossView', 'DungeonsHallMainView', 'CommonWarReportView', 'ReportPlayerView'] as const) await loadView(name);
  await until(area.oneKeyBattle(10));
  for (const [fight, back] of [[() => area.reqChallCustom(1), 'ForbidAreaMainView'], [() => area.reqChallFullSevBs(), 'ForbidBossView']] as const) {
    await until(fight());
    for (let frame = 0; frame < 200; frame++) await tick();
    services.reportPlayer.skipBattle();
    while (!viewOf('CommonWarReportView')?.stage) await tick();
    viewOf('CommonWarReportView')!.closeWidget();
    while (!viewOf(back)?.stage) await tick();
    closeView(back);
  }
  expect([area.hadPassMaxCust, area.serBsChallRemaNum]).toEqual([1, 2]);
});

test('the way back to the boss leads through the hall, though its code comes last', async () => {
  const { until } = await login(past);
  const late = () => new Promise<typeof import('../dungeons/DungeonsHallMainView.ts')>(
    (done) => void after(500, () => done(import('../dungeons/DungeonsHallMainView.ts'))),
  );
  provideViews({ DungeonsHallMainView: late });
  const open = vi.spyOn(App.ViewMgr, 'open');
  await until(services.forbidArea.jumpToBossView());
  await advance(100);
  expect(open.mock.calls.map(([type]) => type.name.replace('_', ''))).toEqual(['DungeonsHallMainView', 'ForbidAreaMainView', 'ForbidBossView']);
});

test('quick taps buy one pack', async () => {
  const { world, role, until } = await login({ ...past, bag: { 21: '60' } });
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id === FunctionID.FORDIDAREA_SHOP);
  await until(openView('ForbidAreaMainView'));
  await advance(100);
  const view = viewOf('ForbidAreaMainView')!;
  view.selectView(ForbidMainTab.SUPPLY);
  await advance(500);
  world.faults.late = 20;
  const [pack] = rowsIn<CommRow>((view.getTransaction().getFragment(ForbidMainTab.SUPPLY) as ForbidSupplyView).grpGive);
  const at = pack.btn.toStage(60, 30);
  for (const pause of [60, 100, 300, 1500]) {
    tap(at);
    await advance(pause);
  }
  expect(role.parts.bag[21]).toBe('54');
  vi.restoreAllMocks();
});

test('a sweep that the fuel does not pay for looks so, until there is enough', async () => {
  const { role, until } = await login({ ...past, bag: { 1311: '6' }, forbidArea: { passed: 1 } });
  await until(openView('ForbidAreaMainView'));
  await advance(500);
  const page = viewOf('ForbidAreaMainView')!.getTransaction().getFragment(ForbidMainTab.TARIN) as ForbidTrainView;
  const looks = () => {
    const { btnRaidOne, btnRaidTen, costTen } = rowsIn<any>(page.grpCustom).find(({ grpRaid }) => grpRaid.visible);
    return [btnRaidOne.isOff, btnRaidTen.isOff, costTen.txt2.textColor === ColorUtils._cc.lack];
  };
  expect(looks()).toEqual([false, true, true]);
  grant(role, [{ k: 1311, v: 4 }]);
  await advance(300);
  expect(looks()).toEqual([false, false, false]);
});

test('the area stands bad lines', async () => {
  const { world, until } = await login(past);
  await until(user.forbidArea.oneKeyBattle(10));
  await drill(world, 4728, () => user.forbidArea.reqAwkHero(21001));
  // a victory counts, though its answer can't be read
  world.faults.garble.add(4723);
  await expect(until(user.forbidArea.reqChallCustom(1))).rejects.toMatchObject({ state: 100 });
  expect(user.forbidArea.hadPassMaxCust).toBe(1);
});
