import { expect, test, vi } from 'vitest';
import type { World } from '../../../standin/game/World.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, viewOf } from '../../core/views.ts';
import type { UIView } from '../../ui/views/UIView.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { fingerTargetMap } from './GuideConst.ts';

const SEEN = 60;
const BACK_MS = 3000;
const PIECE = { uid: 1, id: 32011, s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [] };
const SCREENS = [
  'EquipMainView', 'HeroMainView', 'RecruitMainView', 'RecruitNormalView', 'RecruitCampView', 'RecruitEffectView', 'RecruitGetView', 'RecruitResultPopView',
  'BottomMoreView', 'HeroAvatarUpView', 'DeployMainView', 'DeploySkillMainView', 'DeployInfoView',
  'ExpeditionMainView', 'ExpeditionCustomsView', 'ExpediCustomDetaView',
  'RecruitSelectCampPopView', 'HeroEmbattleView', 'LimitGiftView',
  'FortMainView', 'FortCoinPopView', 'FortFightEnemyView', 'FortTrainPopView', 'FortTrainModePopView', 'ArenaView', 'ArenaChallengeView', 'DungeonsHallMainView', 'BraveTrialsMainView', 'BraveTrialsFightPopView',
] as const;

// camps, formations and gifts are chosen where these lead to
type Team = [team: number, past: Record<string, object>, steps: number[]];
const TEAMS: Team[] = [
  [1, {}, [101, 102]],
  [2, { levels: { passed: 1, since: Date.UTC(2026, 0, 4, 19, 58) } }, [202, 203, 204]],
  [3, { levels: { passed: 2 } }, [301, 302, 303]],
  [4, { levels: { passed: 3 }, bag: { 2: '100000' } }, [401, 402, 404, 405]],
  [9, { levels: { passed: 4 }, bag: { 2: '100000' } }, [901, 903, 904]],
  // something else grows behind the same button by now
  [9, { levels: { passed: 6 }, bag: { 2: '100000' } }, [901, 902, 903, 904]],
  [5, { levels: { passed: 6 }, equipment: { pieces: [PIECE], last: 1 } }, [501, 502, 503]],
  [6, { levels: { passed: 7 }, bag: { 1022: '1' } }, [601, 602]],
  [7, { levels: { passed: 8 } }, [701, 702]],
  [8, { levels: { passed: 5 }, limitGifts: { until: { 1: Infinity } } }, [802]],
  [10, { levels: { passed: 9, lost: 10 }, bag: { 2: '100000' } }, [1001]],
  [11, { levels: { passed: 6 } }, [1101, 1102, 1103]],
  [14, { levels: { passed: 14 } }, [1401, 1402, 1403, 1404]],
  [15, { levels: { passed: 17 }, bag: { 2: '100000' } }, [1501, 1502, 1503, 1504, 1505, 1506, 1507]],
  [17, { levels: { passed: 21 } }, [1701, 1702, 1703, 1704, 1705]],
  [18, { levels: { passed: 32 }, bag: { 64001: '20' } }, [1801, 1802, 1803, 1804, 1805, 1806, 1809, 1810]],
  [20, { levels: { passed: 24 } }, [2001, 2002, 2003, 2004, 2005]],
  [21, { levels: { passed: 28 } }, [2101, 2102, 2103, 2104, 2105]],
];

/** Waits until the hand points at something, and answers which step that is; nothing when the guide team is over. */
async function handAt(): Promise<number | undefined> {
  for (let idle = 0; idle < SEEN; idle++) {
    await advance(300);
    // celebrations on the way are tapped away
    for (const name of ['GetArticleView', 'RecruitResultPopView', 'RecruitGetView', 'RecruitEffectView', 'OpenPopView'] as const) {
      (viewOf(name) as UIView | undefined)?.closeWidget();
    }
    const { handData, isMoveFinish } = services.guide;
    if (handData && isMoveFinish && viewOf('GuideView')!.hand.visible) return handData.stepConf.id;
  }
  return undefined;
}

/** Taps whatever the hand points at, until it is gone, and tells which steps it showed. */
async function followHand(before: (step: number) => unknown = () => {}) {
  const steps: number[] = [];
  for (let step = await handAt(); step && steps.length < 20; step = await handAt()) {
    if (steps.at(-1) !== step) steps.push(step);
    await before(step);
    if (services.guide.handData) tap(viewOf('GuideView')!.hand);
    await advance(300);
  }
  return steps;
}

async function begin([team, past]: Team) {
  const started = await login({ ...past, guide: { open: [team] } });
  await Promise.all(SCREENS.map(loadView));
  return started;
}

function hush() {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
}

const loseLine = async (world: World) => {
  for (const session of [...world.sessions]) session.close();
  await advance(BACK_MS);
};

test.each(TEAMS)('guide team %i leads to its end', async (...team) => {
  const { role } = await begin(team);
  // a level that is passed meanwhile opens the next team
  const steps = await followHand();
  expect(steps.filter((step) => Math.floor(step / 100) === team[0])).toEqual(team[2]);
  expect(role.parts.guide.open).not.toContain(team[0]);
});

test.each([[2, [201, 202, 203, 204]], [8, [801, 802]]])('guide team %i fetches whoever is in the base when their level is won', async (team, steps) => {
  const { role } = await login(TEAMS.find(([id]) => id === team)![1]);
  await Promise.all(SCREENS.map(loadView));
  services.home.openBase();
  await advance(1000);
  user.guide.updateData({ gs: [team], lp: 0 });
  expect([await followHand(), role.parts.guide.open]).toEqual([steps, []]);
});

test('who has raised a hero before is still shown how to send new ones into battle', async () => {
  const { until } = await begin([4, { levels: { passed: 3 }, bag: { 2: '100000' } }, []]);
  await until(user.hero.upGrade(user.hero.fightIds[0], 1));
  expect(await followHand()).toEqual([403, 404, 405]);
});

test.each([[14, 1403], [15, 1506], [21, 2104]])('guide team %i goes on for who taps the button of step %i beside its hand', async (id, step) => {
  await begin(TEAMS.find(([team]) => team === id)!);
  while ((await handAt()) !== step) tap(viewOf('GuideView')!.hand);
  services.guide.handData!.target.dispatchEventWith(TOUCH_TAP, true);
  expect(await handAt()).toBe(step + 1);
});

test('who challenges somebody else than the hand shows has learnt that', async () => {
  const { role } = await begin(TEAMS.find(([id]) => id === 14)!);
  while ((await handAt()) !== 1403) tap(viewOf('GuideView')!.hand);
  const shown = services.guide.handData!.target;
  const above = rowsIn(viewOf('ArenaView')!.grpRankList).filter(({ data, btnChallenge }) => data.r < user.arena.selfRank && btnChallenge !== shown);
  tap(above.toSorted((a, b) => b.data.r - a.data.r)[0].btnChallenge);
  await advance(1000);
  tap(viewOf('ArenaChallengeView')!.btnChallenge);
  await advance(3000);
  expect(role.parts.guide.open).toEqual([]);
});

// of the first reward the data don't tell that it was claimed: the next one ends that lesson
test.each(TEAMS.filter(([team]) => team !== 2))('guide team %i goes on when the line is lost at any of its steps, or behind its taps', async (...team) => {
  hush();
  const { world, role } = await begin(team);
  const lost = new Set<number>();
  const steps = await followHand((step) => {
    const { proto } = fingerTargetMap[services.guide.stepConf!.finger]!;
    if (lost.has(step)) return;
    lost.add(step);
    if (proto) world.faults.cut.add(proto);
    else return loseLine(world);
  });
  expect([steps[0], steps.at(-1), role.parts.guide.open.includes(team[0])]).toEqual([team[2][0], team[2].at(-1), false]);
});
