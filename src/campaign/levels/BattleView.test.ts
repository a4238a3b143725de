import { afterEach, expect, test, vi } from 'vitest';
import { i18n } from '../../core/i18n.ts';
import { BattleState } from '../../battle/simulation/BattleMgr.ts';
import { SkillDetailView } from '../../battle/presentation/SkillDetailView.ts';
import { held } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { login } from '../../../standin/login.ts';

afterEach(() => vi.restoreAllMocks());

const overlay = () => viewOf('BattleView')!;
const slot = (id: 1 | 2 | 3) => overlay()[`comSkill${id}`] as unknown as Skins.CharacterSkillSlotSkin;
/** Till every part was drawn, and drawn anew. */
const drawn = () => advance(1000);
const fullMarks = () => {
  const { grpZd } = overlay();
  const marks = grpZd.children as UiImage[];
  return marks.filter(({ source }) => source === 'zjm_img_zd_png').length;
};

test('skills and morale stand at the first sight of the battle', async () => {
  await login();
  expect([1, 2, 3].map((id) => slot(id as 1).imgIcon.source)).toEqual([101, 102, 103].map(user.levels.getSkillIcon));
  expect([slot(1).labLvLim.visible, slot(1).labTip.text]).toEqual([false, '9/9']);
  expect([slot(2).labLvLim.text, slot(2).labTip.text]).toEqual([i18n(195, 5), '']);
  expect(fullMarks()).toBe(10);
});

test('entrances that were unfolded over the fight make room for whoever shoots, and stay for whoever fires a skill or taps on after an X', async () => {
  await login({ levels: { passed: 30 } });
  await drawn();
  const column = overlay().actIconLayout!;
  tap(column.extraBtns.get('switch')!);
  await drawn();
  tap(slot(1).grpCont);
  await openView('EmailListView');
  await drawn();
  const { btnClose } = viewOf('EmailListView')!.panel;
  const exit = btnClose.toStage(btnClose.width / 2, btnClose.height / 2);
  for (const pause of [450, 1100]) {
    tap(exit);
    await advance(pause);
  }
  expect(column.isUnfolded).toBe(true);
  tap({ x: 360, y: 700 });
  expect(column.isUnfolded).toBe(false);
  tap(column.extraBtns.get('switch')!);
  App.SceneMgr.runScene(SceneId.HOME);
  await drawn();
  expect(column.isUnfolded).toBe(false);
});

test('before the first level the chest is locked and there are no tasks', async () => {
  await login();
  user.levels.updateObject({ t: 7000 });
  await drawn();
  const { labHandUpCd, btnHandUp, btnDungeon } = overlay();
  expect([labHandUpCd.text, btnHandUp.source, btnDungeon.visible]).toEqual([i18n(819, 1), 'gj_img_bx1_png', false]);
});

test('the chest fills with the idle time', async () => {
  await login({ player: { level: 6 }, levels: { passed: 5 } });
  const chestAt = async (t: number) => {
    user.levels.updateObject({ t, l: 7200 });
    await drawn();
    const { labHandUpCd, btnHandUp, handUpEff } = overlay();
    return [labHandUpCd.text, btnHandUp.visible, handUpEff.numChildren];
  };
  expect(await chestAt(2400)).toEqual(['00:40', true, 0]);
  expect(await chestAt(4000)).toEqual(['01:06', false, 1]);
  expect(await chestAt(7200)).toEqual([i18n(1946), false, 1]);
});

test.each([[0, 0], [1, 1], [64, 7], [100, 10]])('morale of %d lights %d marks', async (m, marks) => {
  await login();
  user.levels.updateObject({ m });
  await drawn();
  expect(fullMarks()).toBe(marks);
});

test('a skill without uses shines again when the next level gives them back', async () => {
  await login();
  const shines = [];
  for (const change of [{ su: { 101: 9 }, sd: { 101: 1 } }, { sd: { 101: -1 } }, { su: { 101: 0 } }]) {
    user.levels.updateObject(change);
    await drawn();
    shines.push(slot(1).imgUse.visible);
  }
  expect(shines).toEqual([false, false, true]);
});

test('a story has the stage for itself', async () => {
  await login();
  vi.spyOn(services.guide, 'isInStory', 'get').mockReturnValue(true);
  user.levels.updateObject({ w: 1 });
  user.levels.startBattle();
  await drawn();
  const { grpProgress, totalHpItemGrp, grpNotice } = overlay();
  expect([grpProgress, totalHpItemGrp, grpNotice].some(({ visible }) => visible)).toBe(false);
});

test('the tap that closes the card of a villain is also for what lies beside him', async () => {
  await login({ levels: { passed: 40 } });
  await drawn();
  for (const name of ['BossIntrduceView', 'IdleAutoClickView'] as const) await loadView(name);
  void openView('BossIntrduceView', { heroId: 29001 });
  await advance(900);
  tap(overlay().btnClick.toStage(40, 40));
  await advance(500);
  expect([viewOf('BossIntrduceView'), viewOf('IdleAutoClickView')]).toEqual([undefined, expect.anything()]);
});

/** The enemies still come in. */
async function enemiesCome() {
  await login();
  const { battle } = services;
  for (let i = 0; i < 100 && battle.battleRoundMgr.getState() !== 'EnemyEnter'; i++) await advance(100);
  expect(battle.inBattle).toBe(false);
}

async function fightBegins() {
  for (let i = 0; i < 100 && !services.battle.inBattle; i++) await advance(100);
  await advance(300);
}

const pressed = {
  itself: () => tap(overlay().comSkill1),
  'under the card of a villain': async () => {
    const opened = openView('BossIntrduceView', { heroId: 29001 });
    await advance(200);
    await opened;
    const { x, y } = overlay().comSkill1.toStage(9, 9);
    viewOf('BossIntrduceView')!.onShadowTouchClose(Object.assign(new FingerEvent(TOUCH_TAP), { stageX: x, stageY: y }));
    closeView('BossIntrduceView');
    await advance(200);
  },
};
test.each(Object.entries(pressed))('a skill that is pressed (%s) while the enemies come in is cast when they are here, and a row of taps asks nothing', async (_, press) => {
  await enemiesCome();
  const { comSkill1 } = overlay();
  await press();
  await fightBegins();
  expect(user.levels.getSkillUseNum(101)).toBe(1);
  for (let taps = 0; taps < 8; taps++) {
    tap(comSkill1);
    await advance(300);
  }
  expect([user.levels.getSkillUseNum(101), App.ViewMgr.getOpenView(SkillDetailView)]).toEqual([1, undefined]);
});

test('whoever taps on at a skill for want of an answer reads nothing in mid-fight', async () => {
  const { world } = await login({ player: { level: 30 }, levels: { passed: 60 } });
  await fightBegins();
  const { comSkill1 } = overlay();
  const place = comSkill1.toStage(comSkill1.width / 2, comSkill1.height / 2);
  world.faults.late = 600;
  for (let taps = 0; taps < 5; taps++) {
    tap(place);
    await advance(600);
  }
  expect([user.levels.getSkillUseNum(101), App.ViewMgr.getOpenView(SkillDetailView)]).toEqual([1, undefined]);
});

test('no skill is fired unseen: it waits for whoever opens a window before the enemies are here', async () => {
  await enemiesCome();
  tap(overlay().comSkill1);
  await openView('BagView');
  await fightBegins();
  expect(user.levels.getSkillUseNum(101)).toBe(0);
  closeView('BagView');
  await advance(500);
  expect(user.levels.getSkillUseNum(101)).toBe(1);
});

test('a locked skill that is pressed while the enemies come in explains nothing in mid-fight', async () => {
  await enemiesCome();
  tap(overlay().comSkill3);
  await fightBegins();
  expect(App.ViewMgr.getOpenView(SkillDetailView)).toBeUndefined();
});

async function reads(result: 'BattleResultLoseView' | 'BattleResultWinView') {
  await openView(result, {} as never);
  await advance(500);
  closeView(result);
  services.battle.setState(BattleState.LoadRes);
}

test.each([
  ['is cast in the next wave', 1, () => {}],
  ['is cast in the next attempt', 1, () => services.battle.setState(BattleState.LoadRes)],
  ['is forgotten when players have read that the fight is lost', 0, () => reads('BattleResultLoseView')],
  ['is forgotten when players have read that the fight is won', 0, () => reads('BattleResultWinView')],
  ['is forgotten when the level is over', 0, () => {
    const { chapter } = user.levels;
    vi.spyOn(user.levels, 'chapter', 'get').mockReturnValue({ ...chapter, id: chapter.nextid });
    services.battle.setState(BattleState.LoadRes);
  }],
])('a skill that is pressed at the end of a wave %s', async (_, uses, happens) => {
  await login({ player: { level: 6 }, levels: { passed: 5 } });
  const { battle } = services;
  for (let i = 0; i < 600 && battle.battleRoundMgr.getState() !== 'WaitForDead'; i++) await advance(100);
  const before = user.levels.getSkillUseNum(101);
  tap(overlay().comSkill1);
  // no offer comes between the tap and the shot
  expect(held().has('shot')).toBe(true);
  await happens();
  await fightBegins();
  expect([user.levels.getSkillUseNum(101) - before, held().has('shot')]).toEqual([uses, false]);
});

test('a skill that shows a 0 is cast as soon as it is ready; who reads about one that cools down sees it get ready', async () => {
  await login();
  await fightBegins();
  const detail = () => App.ViewMgr.getOpenView(SkillDetailView);
  user.levels.updateObject({ sd: { 101: 2.5 } });
  tap(overlay().comSkill1);
  await advance(300);
  expect(detail()).toBeDefined();
  await advance(4000);
  expect(detail()).toBeUndefined();
  user.levels.updateObject({ sd: { 101: 0.5 } });
  tap(overlay().comSkill1);
  await advance(300);
  expect([detail(), user.levels.getSkillUseNum(101)]).toEqual([undefined, 0]);
  await advance(1500);
  expect([detail(), user.levels.getSkillUseNum(101)]).toEqual([undefined, 1]);
});

test('whoever goes along the skills fires the next one, though the last one still cools down', async () => {
  await login({ player: { level: 30 }, levels: { passed: 60 } });
  await fightBegins();
  user.levels.updateObject({ sd: { 101: 20 } });
  const { comSkill1, comSkill2 } = overlay();
  const [cooling, ready] = [comSkill1, comSkill2].map((skill) => skill.toStage(skill.width / 2, skill.height / 2));
  tap(cooling);
  await advance(600);
  expect(App.ViewMgr.getOpenView(SkillDetailView)).toBeDefined();
  tap(ready);
  await advance(600);
  expect([App.ViewMgr.getOpenView(SkillDetailView), user.levels.getSkillUseNum(102)]).toEqual([undefined, 1]);
});
