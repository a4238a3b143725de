import { onReset } from '../../engine/reset.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { SceneMgr } from '../../framework/views/SceneMgr.ts';
import { singleton } from '../../framework/singleton.ts';

/** How fast battles run: battle time is real time multiplied by the scale of the current scene. */
export const battleSpeed = {
  /** In the idle scene. */
  timeScale: 1,
  /** In every other scene. */
  otherTimeScale: 1,
  /** The last temporary speed, which the idle scene takes up again when it is entered. */
  curTimeScale: 1,

  isIdleScene() {
    return singleton(SceneMgr).getCurrScene() === SceneId.IDLE;
  },

  getTimeScale(): number {
    return battleSpeed.isIdleScene() ? battleSpeed.timeScale : battleSpeed.otherTimeScale;
  },
};

onReset(() => Object.assign(battleSpeed, { timeScale: 1, curTimeScale: 1 }));
