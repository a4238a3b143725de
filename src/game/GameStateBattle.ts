import { IdleBattleDrawing } from '../battle/presentation/IdleBattleDrawing.ts';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { services } from '../core/services.ts';
import { singleton } from '../framework/singleton.ts';

/** Moves the idle battle and the story battle on, at the speed of the scene. */
export class GameStateBattle {
  static readonly keep = true;
  /** The idle battle has come up once. */
  isPreLoadSuccess = false;
  #isBroken = false;

  constructor() {
    services.battle.drawing = IdleBattleDrawing.getInst();
    services.battle.init();
    services.story.init();
  }

  static get inst() {
    return singleton(GameStateBattle);
  }

  Update(elapsed: number) {
    if (this.#isBroken) return;
    const time = elapsed * battleSpeed.getTimeScale();
    services.battle.updateFrame(time);
    services.story.updateFrame(time);
    this.isPreLoadSuccess ||= services.battle.isPreLoadSuccess();
  }

  /** Stops all battles for good. */
  throwError() {
    this.#isBroken = true;
  }
}
