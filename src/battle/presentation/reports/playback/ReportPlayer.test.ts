/*
 * Drives the report player from outside, as the game does: a report goes in through
 * `prepare().run()`, time is stepped with `advance`, and the tests look at the scene, the open
 * views, the tips and what the server hears. Each test logs in anew on the idle scene and swaps
 * two server handlers for ones that write into `told`. A callback given to `then` takes over when
 * a report ends, mostly to open its result; without one the player returns to the scene they came
 * from.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { handlers, type Role } from '../../../../../standin/game/game.ts';
import { fight } from '../../../../../standin/game/battle/fights.ts';
import { showReport } from '../../../../../standin/game/battle/reports.ts';
import { neighbours, sideOfNeighbour } from '../../../../../standin/game/crowd.ts';
import { login } from '../../../../../standin/login.ts';
import { EventMgr } from '../../../../boot/EventMgr.ts';
import { i18n } from '../../../../core/i18n.ts';
import { SceneId } from '../../../../core/kinds/SceneId.ts';
import { services } from '../../../../core/services.ts';
import { closeView, loadView, openView, provideViews, type ViewName, viewOf } from '../../../../core/views.ts';
import { Group } from '../../../../engine/components/Group.ts';
import { stage } from '../../../../engine/display/Stage.ts';
import { hitTest } from '../../../../engine/display/hits.ts';
import { resources } from '../../../../engine/resources/resources.ts';
import { advance, tap } from '../../../../engine/testing.ts';
import { App } from '../../../../framework/App.ts';
import { Click } from '../../../../framework/behaviors/Click.ts';
import { startNewRole } from '../../../../framework/newRole.ts';
import { LayerMgr } from '../../../../framework/views/LayerMgr.ts';
import { ItemUtils } from '../../../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../../ui/tips/ToastUtils.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import { SkillRenderManager } from '../../skills/SkillRenderManager.ts';
import type { BattleTotalHpItemRenderer } from '../../results/BattleTotalHpItemRenderer.ts';
import type { ActionVo, FightReport, PersonalRoundVo, TargetResultVo } from '../FightReport.ts';
import { CommonReportStatisticsView } from '../results/CommonReportStatisticsView.ts';

const SHOT = 1102;
const [FINISHED, SKIP] = [3061, 3053];
/**
 * Milliseconds after which a report that has been run is playing on its screen.
 */
const OPENS_WITHIN = 1200;
/** More than any report here takes. */
const LONG = 8000;
const AWARDS = [{ k: 2, v: '500' }];

/** What the server hears about reports. */
let told: number[];
let role: Role;

const shot = (...hits: TargetResultVo[]): ActionVo => ({ sk: SHOT, ts: hits });
const turn = (uid: string, ...as: ActionVo[]): PersonalRoundVo => ({ uid, as });

/** One tank against another. */
function report(rounds: PersonalRoundVo[][] = [[turn('1_0_1', shot({ uid: '2_0_1', d: 400 }))]], w = 1): FightReport {
  // Both sides start with 1000 hp, so the default single shot of 400 leaves the enemy 600.
  const unit = (side: number) => ({ uid: `${side}_0_1`, p: 1, thp: 1000, hp: 1000, ag: 0, t: 1, md: 210010 });
  // `mvp` below is the key `a` of this table, which is how the result comes to show this unit's
  // name. The other side has no entries.
  const sm = { a: { n: '铁卫', d: 400, dp: 1, bp: 0, qa: 3, ic: 'head_apc_png' } };
  return {
    s: 1, w, nrl: rounds.map((prl, r) => ({ r, prl })),
    aa: { us: [unit(1)], n: 'anna', sc: 10, d: 400, h: 103001, mvp: 'a', sm },
    pa: { us: [unit(2)], n: '<b>边境守军', sc: 10, d: 0, nh: 'head_tank_png', sm: {} },
  };
}

const screen = () => viewOf('ReportPlayerView')!;
const player = () => services.reportPlayer;

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const game = await login();
  role = game.role;
  await Promise.all((['ReportPlayerView', 'CommonWarReportView', 'CommonWarReportLoseView'] as const).map(loadView));
  expect(game.scene()).toBe(SceneId.IDLE);
  told = [];
  // The handler map outlives the test, so the originals are kept and put back by the function
  // returned below.
  const [finished, skip] = [handlers.get(FINISHED)!, handlers.get(SKIP)!];
  handlers.set(FINISHED, () => told.push(FINISHED)).set(SKIP, () => told.push(SKIP));
  return () => {
    handlers.set(FINISHED, finished).set(SKIP, skip);
    vi.restoreAllMocks();
  };
});

test('a report plays to its end, and leads back to where the player was', async () => {
  player().prepare().run(report());
  // Checked without any `advance`: the scene changes and the idle battle pauses within the call to
  // `run`.
  expect([App.SceneMgr.getCurrScene(), services.battle.isPaused]).toEqual([SceneId.BATTLE, true]);
  await advance(OPENS_WITHIN);
  expect(player().playingState).toBe(true);
  const enemy = player().context!.getPlayer('2_0_1')!;
  await advance(2000);
  expect(enemy.getHP()).toBe(600);
  await advance(LONG);
  // A report that plays to its end tells the server once that it has finished, and sends no skip.
  expect([told, player().playingState, App.SceneMgr.getCurrScene()]).toEqual([[FINISHED], false, SceneId.IDLE]);
  expect(services.battle.isPaused).toBe(false);
});

test('no tap gets through a fight to the base below', async () => {
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(1000);
  const base = viewOf('HomeBaseView')!;
  const isBase = (x: number, y: number) => base.stage !== undefined && base.contains(hitTest(stage, x, y)!);
  const places = [200, 400, 600].flatMap((x) => [300, 500, 700, 900].map((y) => [x, y] as const));
  // Makes sure that some of the twelve places do hit the base before the fight. Otherwise the
  // empty list expected at the end would prove nothing.
  expect(places.some(([x, y]) => isBase(x, y))).toBe(true);
  player().prepare().run(report());
  // the clouds have gone
  await advance(OPENS_WITHIN + 1500);
  expect([screen().stage !== undefined, places.filter(([x, y]) => isBase(x, y))]).toEqual([true, []]);
});

test.each([
  ['where they have begun the fight stays in it', 0, SceneId.BATTLE],
  ['on a button of the bar since the clouds came leaves it', 1000, SceneId.HOME],
])('whoever taps on %s', async (_who, after, scene) => {
  // Two sides of equal power and fixed dice give the same fight each time.
  const [one, other] = neighbours().slice(100, 102).map((neighbour) => sideOfNeighbour({ ...neighbour, power: 20_000 }));
  const { fr } = fight(one, other, { dice: 0.4 });
  const { btnBase } = viewOf('BottomNavigateView')!;
  const place = btnBase.toStage(btnBase.width / 2, btnBase.height / 2);
  // With no delay the button lies centred over the base button of the bar, so the finger that
  // starts the fight keeps tapping on the bar beneath. In the other case it sits at y 300, away
  // from the bar, and the taps on the bar begin a second later.
  const button = LayerMgr.getLayer(Layer.UI_Popup_Top)!.addChild(Object.assign(new Group(), { x: place.x - 100, y: after ? 300 : place.y - 50, width: 200, height: 100 }));
  button.addComponent(Click).trigger = () => {
    // The button goes away with the first tap, so that the later ones reach what lies under it.
    button.removeSelf();
    player().prepare().run(fr);
  };
  await advance(1000);
  tap({ x: place.x, y: button.y + 50 });
  await advance(after);
  const scenes = new Set();
  for (let taps = 0; taps < 14; taps++) {
    tap(place);
    await advance(700);
    scenes.add(App.SceneMgr.getCurrScene());
  }
  // A set keeps the order in which values were first added, so this is the scene that was reached
  // last as a new one.
  expect([...scenes].at(-1)).toBe(scene);
});

test('a fight that the server has counted ends on the screen as it did there', async () => {
  const [one, other] = neighbours().slice(100, 102).map((neighbour) => sideOfNeighbour({ ...neighbour, power: 20_000 }));
  const { fr, left } = fight(one, other, { dice: 0.4 });
  player().prepare().run(fr);
  await advance(OPENS_WITHIN);
  const units = fr.aa.us.map(({ uid }) => player().context!.getPlayer(uid)!);
  while (player().playingState) await advance(1000);
  // Hit points are compared by position, so `left` has to list the units in the order of
  // `fr.aa.us`.
  expect(units.map((unit) => unit.getHP())).toEqual(Object.values(left));
});

test('the result shows who did best, statistics, and goes on when it closes', async () => {
  const backCallBack = vi.fn();
  const fr = report();
  // Registering this callback is what keeps the player on the battle scene: the way back then
  // belongs to the result, which takes it when `btnBack` closes it.
  player().prepare().run(fr, AWARDS).then(() => CommonUtils.showWarReport({ fr, ob: AWARDS, backCallBack }));
  await advance(LONG);
  const result = viewOf('CommonWarReportView')!;
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.BATTLE);
  // The tag in the enemy's name is expected letter for letter; names are not read as markup.
  expect([result.labHeroName.text, result.labTitleName.text]).toEqual(['铁卫', '<b>边境守军']);
  tap(result.btnHurt);
  await advance(500);
  const statistics = App.ViewMgr.getOpenView(CommonReportStatisticsView)!;
  // Each side has one child more than it has entries in `sm`: one entry gives 2, none gives 1.
  expect([statistics.grpOwns.numChildren, statistics.grpEnemys.numChildren]).toEqual([2, 1]);
  statistics.closeWidget();
  await advance(500);
  tap(result.btnBack);
  await advance(100);
  expect([App.SceneMgr.getCurrScene(), backCallBack.mock.calls.length]).toEqual([SceneId.IDLE, 1]);
});

test.each([['CommonWarReportView', 1], ['CommonWarReportLoseView', 0]] as const)('who taps on where they have skipped the fight doesn\'t tap the result away: %s', async (name, won) => {
  const round = [turn('1_0_1', shot({ uid: '2_0_1', d: 100 }))];
  const fr = report([round, round, round], won);
  // `failView` is true only for the fight that was won, so the lost one gets the view for defeats.
  void player().prepare().run(fr).then(() => CommonUtils.showWarReport({ fr, failView: won === 1 }));
  await advance(OPENS_WITHIN + 1000);
  // The clouds may still lie over the screen this early, so they are closed by hand to let the
  // taps reach the button.
  closeView('CloudView');
  const at = screen().btnSkip.toStage(40, 30);
  const isOpen = [];
  for (let taps = 0; taps < 6; taps++) {
    tap(at);
    await advance(500);
    isOpen.push(viewOf(name) !== undefined);
  }
  // After the first tap there is no result yet. It is open after the second, and four more taps on
  // the same spot, half a second apart, must leave it open.
  expect(isOpen).toEqual([false, true, true, true, true, true]);
});

test('a line that breaks during a fight takes no picture from its result', async () => {
  await advance(10_000);
  player().prepare().run(report());
  await advance(OPENS_WITHIN);
  // The pictures of the result have to be loaded by the time the fight begins, not when the result
  // opens. The filter keeps the missing ones, so a failure names them. `head_apc_png` comes from
  // the report itself, the icon of its best unit.
  expect(['zjm_img_zdsl_png', 'zjm_img_zdsb_png', 'head_apc_png'].filter((picture) => !resources.get(picture))).toEqual([]);
});

test('what a defeat has brought is told where the player comes back to', async () => {
  // Passing undefined picks the default rounds, so only the outcome differs: the shot still lands,
  // but the fight counts as lost.
  const fr = report(undefined, 0);
  player().prepare().run(fr, AWARDS).then(() => CommonUtils.showWarReport({ fr, ob: AWARDS }));
  await advance(LONG);
  tap(viewOf('CommonWarReportLoseView')!.btnBack);
  await advance(100);
  // The awards appear as a single tip, and only back on the idle scene.
  expect([App.SceneMgr.getCurrScene(), LayerMgr.getLayer(Layer.UI_Tips)!.numChildren]).toEqual([SceneId.IDLE, 1]);
});

test('a defeat leads to where the player grows stronger, unless its awards are to be seen', async () => {
  const fr = report([], 0);
  const opened = (name: ViewName) => viewOf(name)?.stage !== undefined;
  CommonUtils.showWarReport({ fr });
  await advance(300);
  expect([opened('CommonWarReportLoseView'), opened('CommonWarReportView')]).toEqual([true, false]);
  viewOf('CommonWarReportLoseView')!.closeWidget();
  // The same lost report, but `failView` asks for the view that can show awards instead of the one
  // for defeats.
  CommonUtils.showWarReport({ fr, failView: true });
  await advance(300);
  expect([opened('CommonWarReportLoseView'), opened('CommonWarReportView')]).toEqual([false, true]);
});

test('a world boss needs no report for its result and statistics', async () => {
  const unit = { n: '铁卫', d: 400, dp: 1, bp: 0 };
  const fsv = { n: '雷霆', h: 12_000, p: 0.25, all: 48_000, w: 1, an: 'anna', pn: '首领', sm: { a: unit }, sb: { b: unit } };
  // `fsv` stands in for a report here, with its own names, damage and tables for both sides. The
  // rates 0.5 and 0.25 are shown as 50% and 25%.
  CommonUtils.showWarReport({ failView: true, extra: { fsv, rate: [0.5, 0.25] } });
  await advance(1000);
  const result = viewOf('CommonWarReportView')!;
  expect([result.labHeroName.text, result.labRateHurt.text]).toEqual(['雷霆', i18n(2541, '50%、25%')]);
  tap(result.btnHurt);
  await advance(300);
  const statistics = App.ViewMgr.getOpenView(CommonReportStatisticsView)!;
  // Here each side has as many children as entries, one, without the extra child that a report's
  // statistics show.
  expect([statistics.grpOwns.numChildren, statistics.grpEnemys.numChildren]).toEqual([1, 1]);
});

test('the server has a report played, and stored ones are watched', async () => {
  showReport(role, report());
  await advance(OPENS_WITHIN);
  expect(player().getReport()?.aa.n).toBe('anna');
  // Ending the pushed report first leaves the player free, so the stored one starts instead of
  // waiting or cutting it short.
  player().skipBattle();
  const then = vi.fn();
  void player().fightLookVideo(1, then);
  await advance(OPENS_WITHIN + 200);
  expect(player().getReport()?.pa.us).toHaveLength(6);
  player().skipBattle();
  // No time passes after the skip: the callback and the return to the idle scene happen within the
  // call.
  expect([then.mock.calls.length, App.SceneMgr.getCurrScene()]).toEqual([1, SceneId.IDLE]);
});

test('it is skipped from the round on that allows it', async () => {
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const ended = vi.fn();
  const round = [turn('1_0_1', shot({ uid: '2_0_1', d: 100 }))];
  player().prepare().run(report([round, round, round])).then(ended);
  await advance(OPENS_WITHIN + 1000);
  closeView('CloudView');
  tap(screen().btnSkip);
  await advance(100);
  // The first tap comes too early: it brings a tip, and the server hears nothing.
  expect([tip.mock.lastCall, told]).toEqual([[i18n(100)], []]);
  await advance(1500);
  tap(screen().btnSkip);
  await advance(100);
  // The order matters: the skip is reported first and the end second, and the callback has run
  // once.
  expect([told, ended.mock.calls.length, player().playingState]).toEqual([[SKIP, FINISHED], 1, false]);
  expect(screen().ObjectLayer.getChildByName('display')).toBeFalsy();
  await advance(LONG);
  // Long after the skip there are still two messages, so the playback that was cut off doesn't
  // report an end of its own.
  expect(told).toHaveLength(2);
});

test('on a slow line nobody reads that a fight which they have skipped is still on its way', async () => {
  const round = [turn('1_0_1', shot({ uid: '2_0_1', d: 100 }))];
  player().prepare().run(report([round, round, round]));
  await advance(OPENS_WITHIN + 2500);
  const late = vi.fn();
  EventMgr.inst.on('SHOW_TIPS', late);
  // Set just before the tap, so that opening the fight isn't slowed down. The delay of 7000 is
  // shorter than `LONG`, which leaves time for a late tip to show up if there were one.
  role.world.faults.late = 7000;
  tap(screen().btnSkip);
  await advance(LONG);
  expect([told.includes(SKIP), late.mock.calls]).toEqual([true, []]);
});

test('a report goes on while the player is elsewhere, and is up to date when they come back', async () => {
  const round = [turn('1_0_1', shot({ uid: '2_0_1', d: 100 }))];
  // Eight rounds of 100 take 800 of the enemy's 1000 hp, so it is still alive whenever the player
  // comes back.
  player().prepare().run(report(Array(8).fill(round)));
  await advance(OPENS_WITHIN + 1000);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(2500);
  App.SceneMgr.runScene(SceneId.BATTLE);
  await advance(OPENS_WITHIN);
  const { grpRound, grpPve } = screen();
  const { labHp } = grpPve.getChildAt(0) as BattleTotalHpItemRenderer;
  const left = player().context!.getPlayer('2_0_1')!.getHP();
  // The label must match what the unit has left now, not what it had when the player went away.
  // The idle battle has to be paused as well.
  expect([grpRound.visible, labHp.text, services.battle.isPaused]).toEqual([true, String(left), true]);
});

test('a new report cuts the one that plays short', async () => {
  const [show, showItems] = [vi.spyOn(ToastUtils, 'showTipsDownToUp'), vi.spyOn(ItemUtils, 'showItems')];
  const awards = [{ k: 2, v: '12000' }];
  const [first, second] = [vi.fn(), vi.fn()];
  // This fight is lost and carries awards, so that both its outcome and its awards have to be told
  // when the next report cuts it short.
  player().prepare().run(report(undefined, 0), awards).then(first);
  await advance(OPENS_WITHIN);
  player().prepare().run(report()).then(second);
  // The change from one report to the next must not wake the idle battle.
  expect(services.battle.isPaused).toBe(true);
  // clouds would close over it now
  expect(show).not.toHaveBeenCalled();
  await advance(LONG);
  expect(show.mock.lastCall![0]).toBe('上一场战斗失败');
  // The callback of the report that was cut short never runs, so no result opens for it. The
  // server still hears of both.
  expect([first.mock.calls.length, second.mock.calls.length, told.length]).toEqual([0, 1, 2]);
  // The awards are shown once, and the caller's array is left as it was.
  expect([showItems.mock.calls.length, awards]).toEqual([1, [{ k: 2, v: '12000' }]]);
  // The second report has a callback that opens no result, so the player is still on the battle
  // scene until this call leads them back.
  player().playComplete();
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.IDLE);
});

test('a result waits for who is in their bag; when another battle comes first, its outcome is told', async () => {
  await loadView('BagView');
  const show = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const fightBesideBag = async () => {
    const fr = report();
    player().prepare().run(fr).then(() => CommonUtils.showWarReport({ fr }));
    await advance(OPENS_WITHIN);
    await openView('BagView');
    await advance(LONG);
    // The fight has ended by now, but its result holds back while the bag is open.
    expect(viewOf('CommonWarReportView')).toBeUndefined();
  };
  await fightBesideBag();
  expect(show).not.toHaveBeenCalled();
  // The second fight takes the place of the waiting result: the outcome of the first becomes a
  // tip, while the second's result waits for the bag to close. That makes exactly one tip and one
  // view at the end.
  await fightBesideBag();
  closeView('BagView');
  await advance(500);
  expect(show.mock.calls.map(([text]) => text)).toEqual(['上一场战斗胜利']);
  expect(viewOf('CommonWarReportView')).toBeDefined();
});

test('whoever opens their bag in the moment in which a result comes reads it after that, and is led back', async () => {
  await loadView('BagView');
  const fr = report();
  player().prepare().run(fr).then(() => CommonUtils.showWarReport({ fr }));
  // Steps of 20 ms stop at the first moment in which the result is on the stage; a longer step
  // could pass over it.
  while (!viewOf('CommonWarReportView')?.stage) await advance(20);
  tap(viewOf('BottomNavigateView')!.btnDepot.toStage(50, 50));
  await advance(2000);
  // The result has given way to the bag, and opens again once that is closed.
  expect(viewOf('CommonWarReportView')).toBeUndefined();
  viewOf('BagView')!.closeWidget();
  await advance(1500);
  tap(viewOf('CommonWarReportView')!.btnBack);
  await advance(100);
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.IDLE);
});

test('reports that come before the screen play one after another', async () => {
  const ends: string[] = [];
  player().prepare().run(report()).then(() => ends.push('first'));
  // The first report hasn't reached its screen yet, so this one queues behind it. Once a report is
  // playing, a new one would cut it short instead.
  player().prepare().run(report()).then(() => ends.push('second'));
  await advance(2 * LONG);
  expect([ends, told]).toEqual([['first', 'second'], [FINISHED, FINISHED]]);
});

test('another role hears nothing of it', async () => {
  player().prepare().run(report());
  await advance(OPENS_WITHIN);
  startNewRole();
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(LONG);
  // The new role must neither send the old one's message nor be pulled out of its scene when the
  // old report would have ended.
  expect([told, App.SceneMgr.getCurrScene()]).toEqual([[], SceneId.HOME]);
});

test('without its screen a report ends like one that has played', async () => {
  // With no views provided the screen can't open, yet the server must hear of the end and the
  // player must get back.
  provideViews({});
  player().prepare().run(report());
  await advance(12_000);
  expect([told, App.SceneMgr.getCurrScene()]).toEqual([[FINISHED], SceneId.IDLE]);
});

test('what is broken in a report is skipped, the rest plays', async () => {
  const fr = report([[
    turn('1_0_1', { sk: 99, ts: [] }, shot({ uid: '9_0_9', d: 5 }, { uid: '2_0_1', d: 100 })),
    turn('1_0_5', shot({ uid: '2_0_1', d: 500 })),
    turn('2_0_1', shot({ uid: '1_0_1', d: 200 })),
  ]]);
  // The fight also holds a unit with a place and a model that don't fit, besides the skill, the
  // target and the attacker that don't exist.
  fr.aa.us.push({ ...fr.aa.us[0], uid: '1_0_2', p: 99, md: 1 });
  player().prepare().run(fr);
  await advance(OPENS_WITHIN);
  const [own, enemy] = ['1_0_1', '2_0_1'].map((uid) => player().context!.getPlayer(uid)!);
  await advance(LONG);
  // What remains valid still counts: 1000 - 200 = 800 for the own unit and 1000 - 100 = 900 for
  // the enemy. The 500 from the unknown attacker are not taken.
  expect([own.getHP(), enemy.getHP(), told]).toEqual([800, 900, [FINISHED]]);
});

test('a reply without a report leads to its result, and the idle battle goes on', async () => {
  player().prepare().run(undefined);
  await advance(OPENS_WITHIN);
  // With no report there is nothing to finish, so the server hears nothing, and the idle battle
  // isn't left paused.
  expect([App.SceneMgr.getCurrScene(), services.battle.isPaused, told]).toEqual([SceneId.IDLE, false, []]);
});

test('of two battles at once each shows its result, the second after the first has closed', async () => {
  const titles: string[] = [];
  for (const name of ['one', 'two']) {
    const fr = report();
    // `name` ties each result to its own fight, so the order of the two can be read from the
    // titles.
    player().prepare().run(fr).then(() => CommonUtils.showWarReport({ fr, titleName: name }));
  }
  for (let i = 0; i < 2; i++) {
    // Long enough for one fight and its result. The second fight's result may come only after
    // `closeWidget` below has closed the first.
    await advance(2 * LONG);
    const result = viewOf('CommonWarReportView')!;
    titles.push(result.labTitleName.text);
    result.closeWidget();
  }
  expect(titles.map((title) => /one|two/.exec(title)?.[0])).toEqual(['one', 'two']);
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.IDLE);
});

test('who has gone on to the base stays there, and is told what the fight has brought, at once and also in their bag', async () => {
  const [show, showInBag, showItems] = [vi.spyOn(ToastUtils, 'showTipsDownToUp'), vi.spyOn(ItemUtils, 'showToast'), vi.spyOn(ItemUtils, 'showItems')];
  const ob = [{ k: 2, v: '12000' }];
  // Other items may be shown meanwhile, so only calls with a single award of kind 2 are counted.
  const tellings = () => showItems.mock.calls.filter(([awards]) => awards?.length === 1 && awards[0].k === 2);
  for (const isInBag of [false, true]) {
    const fr = report();
    player().prepare().run(fr, ob).then(() => CommonUtils.showWarReport({ fr, ob }));
    await advance(OPENS_WITHIN);
    App.SceneMgr.runScene(SceneId.HOME);
    if (isInBag) await openView('BagView');
    await advance(LONG);
  }
  expect([viewOf('CommonWarReportView'), App.SceneMgr.getCurrScene()]).toEqual([undefined, SceneId.HOME]);
  expect([...show.mock.calls, ...showInBag.mock.calls].map(([text]) => text)).toEqual(Array(2).fill('上一场战斗胜利'));
  // In the bag the outcome goes through `showToast`, elsewhere through `showTipsDownToUp`; the
  // awards are told once for each of the two fights.
  expect([showInBag.mock.calls.length, tellings().length]).toEqual([1, 2]);
  // the outcome comes first
  expect(show.mock.invocationCallOrder[0]).toBeLessThan(showItems.mock.invocationCallOrder[0]);
});

test.each([[14, '上一场战斗造成 12.8K 伤害'], [1, '上一场战斗失败']])('who leaves a lost fight of the style %i is told: %s', async (style, told) => {
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const fr = report(undefined, 0);
  Object.assign(fr, { s: style });
  // Style 14 tells the damage instead of the defeat, shortened to 12.8K from 12,841. Style 1
  // ignores it.
  fr.aa.d = 12_841;
  const fight = async () => {
    player().prepare().run(fr, []).then(() => CommonUtils.showWarReport({ fr, failView: true }));
    await advance(OPENS_WITHIN);
  };
  await fight();
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(LONG);
  await fight();
  // another one cuts it short
  player().prepare().run(report());
  await advance(LONG);
  // Leaving the scene and being cut short by another report tell the same text, once each.
  expect(tip.mock.calls.map(([text]) => text)).toEqual(Array(2).fill(told));
});

test('the idle battle that begins anew behind a report leaves its effects alone', async () => {
  player().prepare().run(report());
  await advance(OPENS_WITHIN);
  // A bare effect that does nothing but record whether it is made to exit.
  const effect = { state: 0, render() {}, onEnter() {}, onExit: vi.fn() };
  SkillRenderManager.getInst().push(effect);
  // Moves the idle battle on to a new field while the report plays. The effects share one manager,
  // so a field that cleared all of them would end this one too.
  services.battle.drawing.nextField();
  expect(effect.onExit).not.toHaveBeenCalled();
});
