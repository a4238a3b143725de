import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { services } from '../core/services.ts';
import { singleton } from '../framework/singleton.ts';

/** Moves the idle battle and the story battle on, at the speed of the scene. */
export class GameStateBattle {
  static readonly keep = true;

  constructor() {
    services.battle.init();
    services.story.init();
  }

  static get inst() {
    return singleton(GameStateBattle);
  }

  get isPreLoadSuccess() {
    return services.battle.isPreLoadSuccess();
  }

  Update(elapsed: number) {
    const time = elapsed * battleSpeed.getTimeScale();
    services.battle.updateFrame(time);
    services.story.updateFrame(time);
  }
}
