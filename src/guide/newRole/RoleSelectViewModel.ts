import { BuriedPoint } from '../../boot/BuriedPoint.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { filterWords } from '../../core/filterWords.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { startPlaying } from '../startPlaying.ts';
import { StoryState } from '../story/StoryState.ts';
import { RoleViewType } from '../../core/kinds/RoleViewType.ts';

const RENAMED = 1023;

/** Has names filtered, and leads on from them. */
export class RoleSelectViewModel extends ViewModel {
  static getInst(): RoleSelectViewModel {
    return singleton(RoleSelectViewModel);
  }

  async confirmName(name: string, gender: number, image: number, isReported = false): Promise<void> {
    if (name) await filterWords(name, (text) => services.createRole.alterName(text, gender, image, isReported));
  }

  /** From renaming, to where that began. */
  goBack(): void {
    App.SceneMgr.runScene(services.createRole.openSceneConst!);
    void openView('SettingMainView');
  }

  createSuccess(): void {
    const { openRoleViewType: type } = services.createRole;
    if (type === RoleViewType.RENAMING) {
      // who has gone back before the reply stays where they are
      if (App.SceneMgr.getCurrScene() === SceneId.CREATE) this.goBack();
      EventMgr.inst.event(GameEvent.CHANGE_ROLE_NAME);
      EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
      ToastUtils.show(RENAMED);
    } else if (type === RoleViewType.STORYRENAMING) {
      LoginUtil.report(GuildRecoordIndex.record11, BuriedPoint.point14);
      services.story.setState(StoryState.StoryEnd);
    } else startPlaying();
  }
}
