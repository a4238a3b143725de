import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { loadView, viewOf } from '../../core/views.ts';
import type { UIView } from '../../ui/views/UIView.ts';
import { advance, tap } from '../../engine/testing.ts';

const SEEN = 60;
const PIECE = { uid: 1, id: 32011, s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [] };
const SCREENS = [
  'EquipMainView', 'HeroMainView', 'RecruitMainView', 'RecruitNormalView', 'RecruitCampView', 'RecruitEffectView', 'RecruitGetView', 'RecruitResultPopView',
  'BottomMoreView', 'DeployMainView', 'DeploySkillMainView', 'DeployInfoView',
  'ExpeditionMainView', 'ExpeditionCustomsView', 'ExpediCustomDetaView',
  'FortMainView', 'FortCoinPopView', 'FortFightEnemyView', 'FortTrainPopView', 'FortTrainModePopView', 'ArenaView', 'ArenaChallengeView', 'DungeonsHallMainView', 'BraveTrialsMainView', 'BraveTrialsFightPopView',
] as const;

/** Taps whatever the hand points at, until it is gone, and tells which steps it showed. */
async function followHand() {
  const steps: number[] = [];
  for (let idle = 0; idle < SEEN; idle++) {
    await advance(300);
    const { handData, isMoveFinish } = services.guide;
    const view = viewOf('GuideView');
    if (!view && steps.length) break;
    // celebrations on the way are tapped away
    for (const name of ['GetArticleView', 'RecruitResultPopView', 'RecruitGetView', 'RecruitEffectView', 'OpenPopView'] as const) {
      (viewOf(name) as UIView | undefined)?.closeWidget();
    }
    if (!view || !handData?.isActive || !isMoveFinish || !view.hand.visible || steps.at(-1) === handData.stepConf.id) continue;
    steps.push(handData.stepConf.id);
    tap(handData.stepConf.finger === 0 ? view.grpClick : view.hand);
    idle = 0;
  }
  return steps;
}

test.each([
  [2, { levels: { passed: 1 } }, [201]],
  [3, { levels: { passed: 2 } }, [301, 302, 303]],
  [4, { levels: { passed: 3 }, bag: { 2: '100000' } }, [401, 402, 403]],
  [5, { levels: { passed: 6 }, equipment: { pieces: [PIECE], last: 1 } }, [501, 502, 503]],
  [14, { levels: { passed: 14 } }, [1401, 1402, 1403, 1404]],
  [15, { levels: { passed: 15 }, bag: { 2: '100000' } }, [1501, 1502, 1503, 1504, 1505]],
  [16, { levels: { passed: 16 } }, [1601, 1602, 1603, 1604]],
  [17, { levels: { passed: 19 } }, [1701, 1702, 1703, 1704, 1705]],
  [18, { levels: { passed: 20 }, bag: { 64001: '20' } }, [1801, 1802, 1803, 1804, 1805, 1806, 1807, 1808]],
  [20, { levels: { passed: 18 } }, [2001, 2002, 2003, 2004, 2005]],
  [21, { levels: { passed: 21 } }, [2101, 2102, 2103, 2104, 2105]],
])('guide team %i leads to its end', async (team, past, steps) => {
  const { role } = await login({ ...past, guide: { open: [team] } });
  await Promise.all(SCREENS.map(loadView));
  expect(await followHand()).toEqual(steps);
  // the end reaches the server a moment after the hand is gone
  await advance(1000);
  expect(role.parts.guide.open).toEqual([]);
});
