/*
 * Clears the screen and opens the story of a new role or the choice of one, depending on
 * `isCreate`, then reports that step.
 */
import { BuriedPoint } from '../../boot/BuriedPoint.ts';
import { GuildRecoordIndex } from '../../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { GameScene } from './GameScene.ts';

/** The role gets its name. */
export class CreateScene extends GameScene {
  override readonly holds = 'story';

  protected enter() {
    this.closeAll();
    GameUtils.adapterLayer();
    void openView(user.userInfo.isCreate ? 'CreateRoleStoryView' : 'RoleSelectView');
    LoginUtil.report(GuildRecoordIndex.record10, BuriedPoint.point13);
    this.listenForTouch();
    this.playBgMusic();
  }

  protected leave() {
    // No view is kept for the next scene, unlike in scenes that only detach their layers.
    this.closeAll();
  }
}
