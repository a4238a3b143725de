import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

export interface StoryBattleView extends Skins.StoryBattleViewSkin {}

/** Shows the one stage that story battles are played on. */
@UIDef('skins.StoryBattleViewSkin', Layer.Fight)
export class StoryBattleView extends UIView {
  override open(argument?: unknown) {
    super.open(argument);
    services.storyRaid.addRaid(this.grpStory);
  }
}
