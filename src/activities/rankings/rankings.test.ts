import { expect, test, vi } from 'vitest';
import { pay } from '../../../standin/game/bag.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, tap } from '../../engine/testing.ts';
import { AvatarViewModel } from '../../social/playerCard/AvatarViewModel.ts';
import { ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { ConsumeRankViewModel } from './ConsumeRankViewModel.ts';

test('places of a spending ranking show who holds them and what they win', async () => {
  const { world, role, until } = await login({ bag: { 1: '90000' } });
  runCommand(world, '/activity', '{"id":10033,"state":"open"}');
  await advance(200);
  pay(role, [{ k: 1, v: 80_000 }]);
  await advance(200);
  const model = ConsumeRankViewModel.getInst();
  await until(user.rank.openViewRankData(model.rankType, model.places));
  const [first, , , fourth] = model.rankShowList;
  expect([model.myCost, model.me?.r, first.holder?.r, first.extraCount, fourth.reward[0]]).toEqual([80_000, 1, 1, 5000, { k: 1, v: 800 }]);
  // the total brings the first one more
  runCommand(world, '/activity', '{"id":10033,"state":"gone"}');
  expect(role.parts.mail.list.at(-1).att).toContainEqual(first.extraReward);
  // open to the end: for the list of awards alone
  expect([model.rewardShowList.at(-1)!.rearRank, model.getRewardByRank(60)]).toEqual([-1, undefined]);
  // the smallest threshold counts, and the earlier row
  expect(model.getExtra({ 300: [{ k: 1, v: 3 }], 100: [{ k: 1, v: 1 }] })).toEqual({ extraCount: 100, extraReward: { k: 1, v: 1 } });
});

test('the first three wear medals where a ranking has them; nobody reads a number beside one', async () => {
  await login();
  const row = stage.addChild(Object.assign(new ScratchCardRankItem(), { skinName: 'skins.ScratchCardRankItemSkin' }));
  const shown = (rank: number, hasMedals: boolean) => {
    row.data = { rank, hasMedals, holder: undefined, inRank: false, name: '', icon: 0, curValueDesc: '', titleDesc: '' };
    return [row.medalImg.source, row.rankTxt.text];
  };
  expect([shown(3, true), shown(4, true), shown(0, true), shown(3, false)])
    .toEqual([['jt_img_ph3_png', ''], [undefined, '4'], [undefined, '—'], [undefined, '3']]);
});

test('a tap on a head opens the card of whoever holds the place, but not one\'s own', async () => {
  const { role } = await login();
  const looked = vi.spyOn(AvatarViewModel.getInst(), 'lookAvatar').mockResolvedValue();
  const row = stage.addChild(Object.assign(new ScratchCardRankItem(), { skinName: 'skins.ScratchCardRankItemSkin' }));
  for (const i of [role.id, role.id + 1]) {
    row.data = { rank: 1, holder: { r: 1, i, n: 'a', v: 1 }, inRank: true, name: 'a', icon: 0, curValueDesc: '', titleDesc: '' };
    await advance(500);
    tap(row.head);
  }
  expect(looked.mock.calls).toEqual([[role.id + 1]]);
});
