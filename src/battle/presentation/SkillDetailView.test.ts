/*
 * Opens the popup for skill 101 against a test battle whose level functions each test supplies,
 * then reads its labels after 100 ms. No texts are loaded, so a text shows as its number in
 * braces: {191} is the cooldown line, {198} the line of a locked skill.
 */
import { expect, test } from 'vitest';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { startKit } from '../../ui/testing.ts';
import { TestBattle } from '../simulation/testing.ts';
import { SkillDetailView } from './SkillDetailView.ts';

const avatar_skill = { 101: { name: '轰炸', icon: '', desc: '{0}点伤害', type: 1, parm: '6,0.1' } };

async function open(levels: object) {
  await startKit();
  new TestBattle({ tables: { avatar_skill }, host: { averageAttack: () => 10 }, levels });
  App.ViewMgr.open(SkillDetailView, 101);
  await advance(100);
  return App.ViewMgr.getOpenView(SkillDetailView) as SkillDetailView;
}

test('an open skill tells its uses and its cooldown', async () => {
  const { labSkillDes, labRemaN, labOpenDes, labCd } = await open({ getSkillCd: () => 3.4 });
  expect([labSkillDes.text, labRemaN.visible, labOpenDes.text, labCd.text]).toEqual(['60点伤害', true, '', '{191}']);
});

test('a locked one only when it opens', async () => {
  // The cooldown of 3.4 is given here too: being locked has to keep that line empty.
  const { labRemaN, labOpenDes, labCd } = await open({ getSkillIsOpen: () => false, getSkillCd: () => 3.4 });
  expect([labRemaN.visible, labOpenDes.text, labCd.text]).toEqual([false, '{198}', '']);
});
