import { after } from '../../../../engine/loop.ts';
import { onReset } from '../../../../engine/reset.ts';
import { services } from '../../../../core/services.ts';
import { App } from '../../../../framework/App.ts';
import { SkillRegion } from '../../battleKinds.ts';

const ID_STEP = 2;

/** Why an action was cut short. */
export const INTERRUPTED = '[play interrupted]';

/** What the playback of reports shares. All its times are real milliseconds. */
export const ReportGlobal = {
  SKILL_REGION: SkillRegion,
  /** How long the battle on the screen has lasted. */
  battle_duration: 0,
  lastId: 0,

  generateBattleId: () => (ReportGlobal.lastId += ID_STEP),

  start_counting() {
    ReportGlobal.finish_counting();
    App.TimerMgr.doFrame(1, 0, count, ReportGlobal);
  },

  finish_counting() {
    App.TimerMgr.remove(count, ReportGlobal);
    ReportGlobal.battle_duration = 0;
  },
};

function count(elapsed: number) {
  ReportGlobal.battle_duration += elapsed;
}

/** A time in whole milliseconds; what is no number is 0. */
export const battleTimeScale = (ms: number) => Math.ceil(Number(ms)) || 0;

/** Waits while a report plays. Fails when none does any more. */
export function battleWait(ms: number): Promise<void> {
  const time = battleTimeScale(ms);
  if (time <= 0) return Promise.resolve();
  return new Promise((done, fail) => {
    after(time, () => (services.reportPlayer.playingState ? done() : fail(new Error(INTERRUPTED))));
  });
}

onReset(() => Object.assign(ReportGlobal, { battle_duration: 0, lastId: 0 }));
