import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { App } from '../framework/App.ts';

/** The opening story, or the idle battle if it has been told. */
export function startPlaying(): void {
  if (services.guide.isPlayStory) App.SceneMgr.runScene(SceneId.STORY);
  else enterBattle();
}

/** The idle battle; who is new there is welcomed. */
export function enterBattle(): void {
  App.SceneMgr.runScene(SceneId.IDLE);
  void App.TimerMgr.nextFrame().then(() => {
    if (!user.guide.got) void openView('FirstLoginAwardView');
  });
}
