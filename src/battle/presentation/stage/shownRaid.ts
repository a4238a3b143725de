import { isStoryShown } from '../shownBattle.ts';
import { BattleRaid } from './BattleRaid.ts';
import { StoryRaid } from './StoryRaid.ts';

/** The stage of the battle that the scene is about. */
export const shownRaid = () => (isStoryShown() ? StoryRaid.getInstance() : BattleRaid.getInstance());
