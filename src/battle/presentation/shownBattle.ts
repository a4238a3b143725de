import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { App } from '../../framework/App.ts';
import type { SkillContext } from '../simulation/BattleDrawing.ts';
import { BattleMgr } from '../simulation/BattleMgr.ts';
import type { Figure } from './Figure.ts';

interface Battle extends SkillContext {
  getCharacter(): Figure | undefined;
}

export const isStoryShown = () => App.SceneMgr.getCurrScene() === SceneId.STORY;

/** The battle that the scene is about: the story's, or the idle one. */
export function shownBattle(): Battle {
  return isStoryShown() ? services.story : BattleMgr.getInst();
}
