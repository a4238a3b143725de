import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn } from '../../engine/testing.ts';
import { CardPrivilegeKind, CardTaskId, RechargeTabType } from '../recharge/RechargeDefine.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;

test('cards are bought, pay out once a day, add fights, and run out', async () => {
  const { world, until } = await login({ levels: { passed: 5 } }, { host: 'h5' });
  const { monthCard, membershipCard, recharge } = services;
  expect([monthCard.monthCardState, monthCard.foreverCardState, monthCard.allCardRed]).toEqual([NOTATTAIN, NOTATTAIN, false]);
  for (const product of [21, 22]) {
    recharge.rechargeReqId(product);
    await advance(200);
  }
  expect([monthCard.monthCardState, monthCard.foreverCardState, monthCard.getMonthCardRemaDays()]).toEqual([NOTGET, NOTGET, 30]);
  expect([monthCard.getCardAddNum(CardPrivilegeKind.FORTNUM), monthCard.getCardAddNum(99)]).toEqual([2, 0]);
  const before = Number(user.resource.diamond);
  await until(monthCard.getModel().reqReceAward(CardTaskId.MonthCard));
  await advance(50);
  expect([monthCard.monthCardState, Number(user.resource.diamond) - before, recharge.hasAllRed]).toEqual([HASGET, 100, true]);
  pass(world, { days: 1 });
  await advance(1100);
  expect([monthCard.monthCardState, monthCard.getMonthCardRemaDays()]).toEqual([NOTGET, 29]);

  // the dearest cards are still far
  expect(membershipCard.memshipDats.map(({ taskId }) => taskId)).toEqual([1, 2]);
  recharge.rechargeReqId(32);
  await advance(200);
  expect(membershipCard.memshipDats.map(({ taskId, state }) => [taskId, state])).toEqual([[2, NOTGET], [1, NOTATTAIN]]);
  await drill(world, 2119, () => {
    pass(world, { days: 1 });
    return membershipCard.getModel().reqReceAward(2);
  });
  pass(world, { days: 30 });
  await advance(1100);
  expect([monthCard.monthCardState, monthCard.foreverCardState]).toEqual([NOTATTAIN, NOTGET]);
  expect(membershipCard.memshipDats.map(({ state }) => state)).toEqual([NOTATTAIN, NOTATTAIN]);
});

test('a card that is bought, or claimed from, keeps its place: whoever taps on there buys no other one', async () => {
  const { until } = await login({ levels: { passed: 5 } }, { host: 'h5' });
  await loadView('MembershipCardView');
  await openView('MembershipCardView');
  const cards = () => rowsIn(viewOf('MembershipCardView')!.grpList).map(({ data }) => data.taskId);
  services.recharge.rechargeReqId(32);
  await advance(500);
  const bought = cards();
  await until(services.membershipCard.getModel().reqReceAward(2));
  await advance(500);
  expect([bought, cards()]).toEqual([[1, 2], [1, 2]]);
});

test('places open the recharge window on their tabs, and one tab shows at a time', async () => {
  await login({ levels: { passed: 5 } });
  await Promise.all((['RechargeMainView', 'RechargeView', 'GiftCoinView', 'MonthCardView'] as const).map(loadView));
  const shown = () => (['RechargeView', 'MonthCardView', 'GiftCoinView'] as const).filter((name) => viewOf(name));
  route(108);
  await advance(200);
  expect([shown(), services.recharge.curIndex]).toEqual([['GiftCoinView'], RechargeTabType.GIFTCION]);
  route(107);
  await advance(200);
  expect(shown()).toEqual(['MonthCardView']);
  // its pictures turn by themselves, there and back
  const { grpTip } = viewOf('MonthCardView')!;
  const places: boolean[] = [];
  await advance(400);
  for (let i = 0; i < 2; i++) {
    await advance(3000);
    places.push(grpTip.x < 0);
  }
  expect(places).toEqual([true, false]);
  viewOf('RechargeMainView')!.closeWidget();
  await advance(100);
  expect([shown(), services.recharge.curIndex]).toEqual([[], 0]);
  user.rechargeAvaiable = false;
  route(105);
  await advance(100);
  expect(viewOf('RechargeMainView')).toBe(undefined);
});
