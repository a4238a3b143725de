import type { Container } from '../../../engine/display/Container.ts';
import { singleton } from '../../../framework/singleton.ts';
import { BattleStage } from './BattleStage.ts';

/** The stage of story battles. */
export class StoryRaid extends BattleStage {
  static readonly keep = true;

  static getInstance() {
    return singleton(StoryRaid);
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
