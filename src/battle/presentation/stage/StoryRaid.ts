import type { Container } from '../../../engine/display/Container.ts';
import { singleton } from '../../../framework/singleton.ts';
import { BattleStage } from './BattleStage.ts';

/** Distance by which everybody stands lower than in the campaign, whose buttons take the foot of the screen. */
const DOWN = 100;

/** The stage of story battles: those on it are seen from nearer by. */
export class StoryRaid extends BattleStage {
  static readonly keep = true;

  static getInstance() {
    return singleton(StoryRaid);
  }

  protected override get figureScale() {
    return 1.3;
  }

  protected override fit() {
    super.fit();
    this.y = DOWN;
    // land and taps stay where the window is
    this.grpBackground.bottom = this.grpTouch.bottom = DOWN;
  }

  static addRaid(parent: Container) {
    const raid = this.getInstance();
    return raid.moveTo(parent, () => raid.clearRaid());
  }

  /** Running effects go, and with `all` everybody on the stage. */
  clearRaid(all = false) {
    if (all) for (const layer of [this.grpRole, this.grpToast, this.grpSpeak]) layer.removeChildren();
    this.clearEffects();
  }
}
