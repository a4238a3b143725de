import { SkillDetailView } from '../../battle/presentation/SkillDetailView.ts';
import { App } from '../../framework/App.ts';
import { startGameData } from '../items.ts';

const SKILL = 101;

/** A skill of the lead character, cooling down. */
export async function show() {
  const { levels } = await startGameData();
  Object.assign(levels, { idleInfo: { sd: { [SKILL]: 12 }, su: {} } });
  App.ViewMgr.open(SkillDetailView, SKILL);
}
