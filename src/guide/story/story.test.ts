/*
 * Plays the stories from login to the scene after them: the opening for a new player, those around
 * a level's last wave, and the faces and heroes that they show. A test logs in with a given past,
 * moves the clock itself with advance, and then checks the story's state, the scene and the open
 * views. The milliseconds between taps are therefore part of what is tested. Services, user data
 * and spied objects are shared, so the order of steps within a test matters.
 */
import { expect, test, vi } from 'vitest';
import { login, tapLogin, untilScene } from '../../../standin/login.ts';
import { gameHost } from '../../battle/gameHost.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { MainData } from '../../boot/MainData.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { GameData } from '../../core/GameData.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { HomeBottomTab } from '../../core/kinds/HomeBottomTab.ts';
import { lastPlace } from '../../engine/display/taps.ts';
import { resources } from '../../engine/resources/resources.ts';
import { advance, lift, press, tap, tick } from '../../engine/testing.ts';
import { StoryConfig } from './StoryConfig.ts';
import { StoryBattleState, StoryState } from './StoryState.ts';

/**
 * Loaded by enter before a test goes on, so that loading them takes nothing from the timed steps.
 */
const SCREENS = ['StoryView', 'StoryBattleView', 'RoleSelectView', 'FirstLoginAwardView'] as const;
/**
 * A player without a name and with nothing recorded for the first login or the guide; the tests
 * that play the opening story start from it.
 */
const NEW = { player: { named: 0 }, firstLogin: {}, guide: {} };

/**
 * Hands on what login returned, from which the tests take the role, the scene and the world whose
 * faults they set.
 */
async function enter(past: Record<string, object>) {
  const started = await login(past);
  await Promise.all(SCREENS.map(loadView));
  return started;
}

/**
 * Advances in steps of 62.5 ms, at most 1500 of them, which is about 94 seconds of game time. If
 * the state is already there, no time passes.
 */
async function untilState(state: StoryState) {
  const { story } = services;
  for (let i = 0; i < 1500 && story.getState() !== state; i++) await advance(62.5);
  // A story that is stuck fails here and shows the state it is stuck in, instead of failing at
  // some later step.
  expect(story.getState()).toBe(state);
}

test('a new player is told the opening story, fights, and chooses a name', async () => {
  const { role, scene, world } = await enter(NEW);
  expect(scene()).toBe(SceneId.STORY);
  // Set after the login, so that only the story has to cope with the delay, and put back to 0
  // before the name is confirmed, because that result is checked just 500 ms after the tap.
  world.faults.late = 6000;
  const { story } = services;
  const reported = vi.spyOn(LoginUtil, 'report');
  const told = vi.spyOn(platform, 'updateRole');
  await untilState(StoryState.Airdrop);
  tap(viewOf('StoryView')!.storyBall);
  await untilState(StoryState.Fight);
  // At most 200 taps, half a second apart; the loop ends as soon as the fight is over, so that no
  // further tap falls into the next state.
  for (let i = 0; i < 200 && story.getState() === StoryState.Fight; i++) {
    tap(story.storyPlay.battleLayer.grpTouch);
    await advance(500);
  }
  await untilState(StoryState.CreateName);
  await advance(200);
  const view = viewOf('RoleSelectView')!;
  // on the slowest line, too, a name has come by then
  expect([view.inputName.text, user.userInfo.name]).toEqual([services.createRole.randomName, '指挥官100001']);
  expect(view.inputName.text).not.toBe(user.userInfo.name);
  world.faults.late = 0;
  // whoever taps on where the story's last words stood, or the last enemy, names nobody
  for (const at of [{ x: 360, y: 1000 }, { x: 560, y: 1000 }, { x: 360, y: 1160 }, { x: 490, y: 876 }]) {
    // Sixteen taps in all, four at each place, so that a repeated tap is tried there and not just
    // a first one.
    for (let i = 0; i < 4; i++) {
      tap(at);
      await advance(700);
    }
  }
  expect(user.userInfo.isAlterName).toBe(0);
  // Replaces the random name that the view had put in.
  view.inputName.text = '晨星';
  tap(view.btnConfirm);
  await advance(500);
  // The name is checked in the role that login returned and the change in the user data, so an
  // update that reaches just one of the two fails.
  expect([scene(), role.parts.player.name, user.userInfo.isAlterName]).toEqual([SceneId.IDLE, '晨星', 1]);
  // the face that the player chose looks out of the corner
  expect(user.appearance.headPicture).toBe(user.appearance.skinModel?.headicon);
  expect(viewOf('FirstLoginAwardView')).toBeTruthy();
  // The whole list of calls is compared, so a report that is missing, repeated or out of order
  // fails.
  expect(reported.mock.calls).toEqual([[90, 700_000], [95, 710_000]]);
  // as the role was before it had its name
  expect(told.mock.calls).toMatchObject([[{ updateType: 'createRole', role_name: '指挥官100001' }]]);
  // The spies sit on shared objects and would otherwise stay in place for the tests that follow.
  vi.restoreAllMocks();
});

test('a level tells its story before its last wave or after it, and the battle goes on', async () => {
  const { scene } = await enter({ levels: { passed: 4 } });
  const { story, battle } = services;
  const { idleInfo } = user.levels;
  // Moves the real idle record to a level and a wave, then gives the drama ids before and after
  // the battle, with undefined where there is no story. The record stays where the last call left
  // it.
  const at = (oid: number, w: number) => {
    idleInfo!.updateObject({ oid, w });
    return [StoryBattleState.before, StoryBattleState.after].map((when) => story.isShowStoryBattle(when)?.dramaid);
  };
  // Waves count from 0. The index is taken from the level that is current after the login and then
  // used for the other levels too.
  const last = idleInfo!.ms.length - 1;
  const none = [undefined, undefined];
  const final = TableReader.rows('dragon_base').at(-1)!.id;
  // patrols after the final level bring nobody back
  expect([at(final - 1, last), at(final, last)]).toEqual([[45, undefined], none]);
  // At its last wave level 3 has no story, and neither has level 4 one wave earlier. Level 10 at
  // wave 0 has drama 6 after the battle, level 4 at its last wave drama 4 before it. That call has
  // to come last, since the story played below starts from the record it leaves.
  expect([at(3, last), at(4, last - 1), at(10, 0), at(4, last)]).toEqual([none, none, [undefined, 6], [4, undefined]]);

  // the story is read where the way to the base lies before and after it
  const { norBtn } = viewOf('BottomNavigateView')!.btnList.get(HomeBottomTab.BASE)!;
  // Kept as a point on the stage, so that the taps below fall on the same spot during the story
  // and after it.
  const base = norBtn.toStage(norBtn.width / 2, norBtn.height / 2);
  expect(gameHost.playStory('before')).toBe(true);
  expect([scene(), battle.getState()]).toEqual([SceneId.STORY, 'none']);
  await untilState(StoryState.StoryPaly);
  await untilState(StoryState.StoryTalk);
  await advance(300);
  for (const line of StoryConfig.getTalks(4)) {
    // Compares the part of the line between its first and second line breaks.
    expect(viewOf('StoryView')!.talkTxt.text).toContain(line.talkdes.split('\n')[1]);
    tap(base);
    await advance(700);
  }
  // The tap on the last line ends the story: the idle scene is back, and the story's id and its
  // character are cleared.
  expect([scene(), story.curStoryBattleId, story.getCharacter()]).toEqual([SceneId.IDLE, 0, undefined]);
  // taps too many for the story's last words lead nowhere until who has spoken them fights
  const opened = vi.spyOn(services.task, 'jumpToView').mockReturnValue(undefined);
  // The taps come about 200 and 1400 ms after the story's end. The wait is part of the compared
  // list so that a failure shows which of them went wrong.
  for (const wait of [200, 1200]) {
    await advance(wait);
    tap(base);
    expect([wait, scene(), battle.isBossComing]).toEqual([wait, SceneId.IDLE, true]);
  }
  // but a skill is fired at him
  const cast = vi.spyOn(user.levels, 'castSkill');
  tap(viewOf('BattleView')!.comSkill1);
  // Gives the enemy's card up to ten seconds to appear.
  for (let i = 0; i < 100 && !viewOf('BossIntrduceView'); i++) await advance(100);
  await advance(1000);
  tap({ x: 360, y: 600 });
  // whoever has closed his card means the next button
  await advance(600);
  tap(viewOf('BattleView')!.btnDungeon);
  // Once in all: the earlier taps on the base opened nothing, and the tap on this button did.
  expect(opened).toHaveBeenCalledOnce();
  await advance(2000);
  expect(cast).toHaveBeenCalledOnce();
  // Jumps do their real work again before the tap that has to lead to the base.
  opened.mockRestore();
  await advance(1000);
  tap(norBtn);
  await advance(1000);
  expect([scene(), battle.isBossComing]).toEqual([SceneId.HOME, false]);
});

test('taps that were meant for the enemies, or for a line that has just passed by itself, turn none that has come', async () => {
  await enter({ levels: { passed: 4 } });
  const { story } = services;
  user.levels.idleInfo!.updateObject({ w: user.levels.idleInfo!.ms!.length - 1 });
  expect(gameHost.playStory('before')).toBe(true);
  const tapOn = async (ms: number) => {
    press({ x: 500, y: 600 });
    lift();
    await advance(ms);
  };
  // Keeps tapping through the fight, so that the talk begins while the player is still in the
  // rhythm of it.
  while (story.getState() !== StoryState.StoryTalk) await tapOn(420);
  await advance(350);
  const view = viewOf('StoryView')!;
  const lines: number[] = [];
  // The first tap must leave the view at 0, and the second, 650 ms later, must bring it to 1.
  for (let i = 0; i < 2; i++) {
    await tapOn(650);
    lines.push(view.state);
  }
  // Waits for the line to pass by itself, in steps of 20 ms, so that the next tap follows the
  // change almost at once.
  for (let waits = 0; waits < 500 && view.state === 1; waits++) await advance(20);
  const isTold = [];
  // The first tap comes too soon after the change to end the talk; the second, 400 ms later, ends
  // it.
  for (let i = 0; i < 2; i++) {
    await tapOn(400);
    isTold.push(story.getState() !== StoryState.StoryTalk);
  }
  expect([lines, isTold]).toEqual([[0, 1], [false, true]]);
});

test('a chapter ends with the fall of its villain, words about it, and what was won', async () => {
  const { scene } = await enter({ levels: { passed: 10 } });
  // This view isn't among SCREENS, and the result is shown in it at the end of the story.
  await loadView('BattleResultWinView');
  const { story } = services;
  // the first story since the game was started, while the campaign is in the next land already
  story.storyPlay.mapEntity = undefined;
  user.levels.idleInfo!.updateObject({ w: 0 });
  expect(gameHost.playStory('after', services.battle.getBattleStat())).toBe(true);
  await untilState(StoryState.StoryPaly);
  const [{ scene: land }] = StoryConfig.getTalks(6);
  // The first part makes sure that the two lands differ; otherwise a map taken from the current
  // chapter would pass as well.
  expect([land !== user.levels.chapter.scene, story.storyPlay.mapEntity!.mapGroup.getChildAt(0)]).toMatchObject([true, { source: `${land}_map_01_png` }]);
  const [villain] = story.soldierArray!.getAllUnits();
  const figure = villain.drawing.getEntity()!;
  // He enters nearly beaten, with less than a tenth of his health, and still stands; 600 ms later
  // he is dying, before any words are spoken.
  expect([villain.getHpPer() < 0.1, figure.display.visible, figure.spine!.action]).toEqual([true, true, 'idle']);
  await advance(600);
  expect([story.getState(), figure.spine!.action]).toEqual([StoryState.StoryPaly, 'die']);
  await untilState(StoryState.StoryTalk);
  expect(figure.display.visible).toBe(false);
  await advance(300);
  for (const _ of StoryConfig.getTalks(6)) {
    tap({ x: 500, y: 600 });
    await advance(100);
  }
  await advance(900);
  // one tap too many for the last words doesn't take the result away
  tap(lastPlace());
  await advance(100);
  // The result stands over the story's scene, which is left only through the continue button.
  expect([scene(), viewOf('BattleResultWinView')?.visible]).toEqual([SceneId.STORY, true]);
  tap(viewOf('BattleResultWinView')!.btnContinue);
  // the pause after it has room for an offer
  const offered = vi.fn();
  inTurn('offer', offered);
  await advance(600);
  // Going on closes the result and also drops the stored victory, so that it can't be shown again.
  expect([scene(), viewOf('BattleResultWinView'), story.victory]).toEqual([SceneId.IDLE, undefined, undefined]);
  await advance(5000);
  expect(offered).toHaveBeenCalledOnce();
});

test('in the fight two taps wait at most, none while the game is away, and a new login begins anew', async () => {
  await enter(NEW);
  const { story } = services;
  await untilState(StoryState.MonsterTalk);
  // Skips ahead to the arms, since this test is about the fight.
  story.setState(StoryState.GetArms);
  await untilState(StoryState.Fight);
  const shots = vi.spyOn(story, 'characterAtk');
  const { grpTouch } = story.storyPlay.battleLayer;
  // Five taps with no time between them; two shots follow, so the other three are dropped and not
  // saved up.
  for (let i = 0; i < 5; i++) tap(grpTouch);
  await advance(2000);
  expect(shots).toHaveBeenCalledTimes(2);
  EventMgr.inst.event('GAME_PAUSE');
  tap(grpTouch);
  await advance(1000);
  EventMgr.inst.event('GAME_RESUME');
  await advance(1000);
  // Still two shots: the tap made during the pause isn't made up for after the resume.
  expect([shots.mock.calls.length, story.getState()]).toEqual([2, StoryState.Fight]);
  EventMgr.inst.event('RELOGIN');
  // A new login leaves no state, no units and no pause behind, even out of the middle of a fight.
  expect([story.getState(), story.getUnits(true), story.isPaused]).toEqual([StoryState.None, [], false]);
  while (!MainData.loginUI) await tick();
  GameData.readyNotify = false;
  await tapLogin();
  await untilScene();
  await untilState(StoryState.MonsterTalk);
  expect(story.getUnits(true, true).length).toBeGreaterThan(0);
  // also if the line is lost while the arms are on their way
  const view = viewOf('StoryView')!;
  story.setState(StoryState.Airdrop);
  await advance(700);
  tap(view.storyBall);
  await untilState(StoryState.Fight);
  await advance(300);
  // a crate that is opened in its fall calls for no taps where it would have landed
  expect([view.armsImg.visible, view.norClickGrp.visible]).toEqual([true, false]);
  closeView('StoryView');
  // Closing the view halfway through the drop resets what the drop had changed, so the next
  // opening starts from a clean screen.
  expect([view.armsImg.visible, view.allGrp.alpha]).toEqual([false, 1]);
});

test('in the stories the commander has the face that the player chose', async () => {
  await login({ levels: { passed: 5 } });
  const looks = TableReader.rows('skin_base').map(({ picture }) => picture).filter((picture) => /^lead\d$/.test(picture));
  // Guards the loop below, which would pass without checking anything if the pattern matched no
  // picture.
  expect(looks.length).toBeGreaterThan(3);
  for (const picture of looks) {
    vi.spyOn(user.appearance, 'skinModel', 'get').mockReturnValue({ picture } as never);
    const faces = TableReader.rows('drama_talk').flatMap(({ chapterid }) => StoryConfig.getTalks(chapterid)).map(({ actorpic }) => actorpic);
    // The first look has no number in its face names: lead1 gives face_lead_, while lead2 gives
    // face_lead2_.
    expect(faces.some((face) => face.startsWith(picture === 'lead1' ? 'face_lead_' : `face_${picture}_`))).toBe(true);
    // Lists the faces without a resource, so a failure names them; lines without a face are left
    // out.
    expect(faces.filter((face) => face && !resources.resolve(face))).toEqual([]);
  }
  vi.restoreAllMocks();
});

test("the player's own heroes stand in a story so that they hide little of each other: who flies furthest back, then the highest", async () => {
  await login({ levels: { passed: 5 } });
  const { story } = services;
  vi.spyOn(story, 'curStoryBattleId', 'get').mockReturnValue(5);
  // Puts the given heroes in the line-up and returns place and picture in order of place, whatever
  // order the units come in.
  const ranks = (...heroes: number[]) => {
    vi.spyOn(user.hero, 'fightIds', 'get').mockReturnValue(heroes);
    return story.storyPlay.friendPrepare()!.getAllUnits().map((unit) => unit.getInfo()).sort((a, b) => a.pos - b.pos).map(({ pos, model }) => [pos, model?.picture]);
  };
  // The 0 is an empty slot and is passed over. Four heroes are left for three places: 22002, 21001
  // and 21004 take 4, 5 and 6, and 21002 stays out.
  expect(ranks(21004, 0, 22002, 21001, 21002)).toEqual([[4, 'hero_22002'], [5, 'hero_21001'], [6, 'hero_21004']]);
  expect(ranks(22002, 21005, 23002)).toEqual([[4, 'hero_22002'], [5, 'hero_21005'], [6, 'hero_23002']]);
  // whoever they lack is one of our troops, at the place that the list gives them
  expect(ranks(22002)).toEqual([[4, expect.stringMatching(/^own_/)], [5, 'hero_22002'], [6, expect.stringMatching(/^own_/)]]);
  vi.restoreAllMocks();
});
