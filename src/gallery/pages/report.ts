import { videos } from '../../../standin/game/battle/videos.ts';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { SkillRenderManager } from '../../battle/presentation/skills/SkillRenderManager.ts';
import { World } from '../../battle/presentation/World.ts';
import { Clock } from '../../core/Clock.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { loadView, openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { App } from '../../framework/App.ts';
import { BaseScene } from '../../framework/views/BaseScene.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { startGameData } from '../items.ts';
import { holdTime, wantedMoment } from '../timeline.ts';

/** Of held time: reports are long. */
const STEP_MS = 50;
const AWARDS = [{ k: 2, v: '12000' }, { k: 1, v: '50' }, { k: 1001, v: '3' }];

class ReportScene extends BaseScene {
  override onEnter() {
    World.instance.reportMode = true;
    void openView('ReportPlayerView');
  }
}

/**
 * A fight report from its first to its last moment, and its result: `report=1` to 4 chooses it, `style=15`
 * the kind of battle, `won=0` a defeat. `at=6000` holds it at that moment.
 */
export async function show(page: Group) {
  await startGameData();
  const wanted = new URLSearchParams(location.search);
  const fr: FightReport = videos[Number(wanted.get('report') ?? 1)]();
  if (wanted.has('style')) fr.s = Number(wanted.get('style'));
  if (wanted.has('won')) fr.w = Number(wanted.get('won'));

  page.addComponent(Clock).startTick();
  App.SceneMgr.register(SceneId.BATTLE, new ReportScene());
  App.SceneMgr.register(SceneId.HOME, new BaseScene());
  App.TimerMgr.doFrame(1, 0, (ms) => World.instance.render(ms), page);
  App.TimerMgr.doFrame(1, 0, (ms) => SkillRenderManager.getInst().render(ms), page);
  await Promise.all([loadView('ReportPlayerView'), loadView('CommonWarReportView'), loadView('CommonWarReportLoseView')]);

  const moment = wantedMoment();
  const play = moment === undefined ? undefined : holdTime(STEP_MS);
  services.reportPlayer.prepare().run(fr, AWARDS).then(() => CommonUtils.showWarReport({ fr, ob: AWARDS }));
  // for whoever looks at several moments
  Object.assign(globalThis, { play, reportPlayer: services.reportPlayer });
  await play?.(moment!);
}
