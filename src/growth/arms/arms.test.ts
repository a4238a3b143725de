import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ArmsActivateKind, ArmsQuality } from './armsKinds.ts';
import type { ArmsView } from './ArmsView.ts';

/**
 * Arm 44001 is paid with item 4401 and arm 44007 with item 4407, which is how the bags below are
 * filled.
 */
const PISTOL = 44001;
const BINOCULARS = 44007;
/**
 * Turns pairs of id and stars into a record list keyed by id; own([44001, 3]) gives an entry 44001
 * with sr 3.
 */
const own = (...arms: [id: number, sr: number][]) => ({ list: Object.fromEntries(arms.map(([id, sr]) => [id, { id, sr }])) });

test('an arm is activated, wins stars, and strengthens the army and the fort', async () => {
  const { until, role, world } = await login({ levels: { passed: 100 }, bag: { 4401: '80', 4407: '10' } });
  const model = services.arms;
  const power = user.hero.heroPowerDatas[21001];
  expect([model.isShowArmsRedDots, model.getArmsAfsByType(ArmsActivateKind.ARMS_AFSTYPE2)]).toEqual([true, 0]);
  await loadView('ArmsShowView');
  await until(model.getArmsActive(PISTOL));
  await advance(300);
  // The activation cost 10 of the 80 fragments, and the new record starts at 0 stars.
  expect([role.parts.bag[4401], user.arms.as![PISTOL].sr]).toEqual(['70', 0]);
  expect(user.hero.heroPowerDatas[21001]).toBeGreaterThan(power);
  expect([viewOf('ArmsShowView')!.titleImg.source, viewOf('ArmsShowView')!.starGrp.visible]).toEqual(['tj_fonts_jhcg_png', false]);
  viewOf('ArmsShowView')!.closeWidget();

  await drill(world, 4462, () => model.getArmsActive(PISTOL));
  await until(model.getArmsActive(BINOCULARS));
  expect(model.getArmsAfsByType(ArmsActivateKind.ARMS_AFSTYPE2)).toBe(0.02);
  // The bag was given no fragments for 44002, so the request must be rejected and not resolve
  // quietly.
  await expect(until(model.getArmsActive(44002))).rejects.toMatchObject({ state: 1002 });
});

test('a reset leaves the first star and returns what the others have cost, as boxes', async () => {
  const { until, role } = await login({ levels: { passed: 100 }, bag: { 1: '50' }, arms: own([PISTOL, 3], [44002, 1], [47003, 5]) });
  const model = services.arms;
  // The four cases are an arm with three stars, one with a single star, one with five that still
  // has no reset, and one that is not owned.
  expect([PISTOL, 44002, 47003, 44003].map((id) => model.getCanReset(id))).toEqual([{ cost: { k: 1, v: 50 }, resetId: 4490 }, undefined, undefined, undefined]);
  // One star gives nothing back, since activation and first star are kept; three stars give back
  // the price of the second and third together, 35.
  expect([1, 3].map((stars) => model.getStarCostNeed(PISTOL, stars))).toEqual([0, 35]);
  await loadView('ArmsResetView');
  await until(openView('ArmsResetView', { baseId: PISTOL }));
  await advance(500);
  tap(viewOf('ArmsResetView')!.btn);
  await advance(500);
  // Two stars are gone and the first remains, the 35 fragments came back as item 4490, and the 50
  // of item 1 were spent.
  expect([user.arms.as![PISTOL].sr, role.parts.bag[4490], role.parts.bag[1]]).toEqual([1, '35', '0']);
  // The reset window closes by itself, and no show window appears.
  expect([viewOf('ArmsResetView'), viewOf('ArmsShowView')]).toEqual([undefined, undefined]);
});

test('a quality opens with its level, or with the first arm that can be paid', async () => {
  const { role, until } = await login({ levels: { passed: 12 }, bag: { 4690: '19' } });
  const model = services.arms;
  const { ARMS_QUALITY1, ARMS_QUALITY3 } = ArmsQuality;
  await loadView('ArmsMainView');
  await until(openView('ArmsMainView'));
  await advance(100);
  expect([model.getQualityLockState(ARMS_QUALITY1), model.getQualityLockState(ARMS_QUALITY3)]).toEqual([false, true]);
  const { grant } = await import('../../../standin/game/bag.ts');
  // With 19 of this item the quality was still locked; the twentieth makes an activation payable
  // and lifts the lock, although the level stays at 12.
  grant(role, [{ k: 4690, v: 1 }]);
  await advance(100);
  // boxes count for the dots, not for the order nor for the request
  expect([model.getQualityLockState(ARMS_QUALITY3), model.isShowRedDotsByQuality(ARMS_QUALITY3), model.getQualityDesc(8)]).toEqual([false, true, '']);
});

test('what can be activated leads the list, then what can win a star; values follow the stars', async () => {
  await login({ levels: { passed: 100 }, bag: { 4403: '10', 4402: '15' }, arms: own([44001, 1], [44002, 1], [44004, 5]) });
  const model = services.arms;
  // The payable activation 44003 has the key 44003 - 1000000 = -955997. The payable star of 44002
  // gives 44002 - 100 - 10000 = 33902. Then come 44004 with five stars at 43504 or lower and 44001
  // with one star at 43901.
  expect(model.getShowListByQua(4).slice(0, 4).map(({ id }) => id)).toEqual([44003, 44002, 44004, 44001]);
  // The first is 0.05 + 3 × 0.01 = 0.08, written as a percentage because its base is not above 1.
  // The second is 100 + 2 × 20 = 140, with the group after the semicolon ignored.
  expect([model.getAttrDesc({ parm: '0.05,0.01' }, 3), model.getAttrDesc({ parm: '100,20;7,7' }, 2)]).toEqual(['8%', '140']);
});

test('an arm that has won a star keeps its place while the list is open', async () => {
  const { until } = await login({ levels: { passed: 100 }, bag: { 4401: '500', 4402: '500' }, arms: own([44001, 4], [44002, 1]) });
  await loadView('ArmsMainView');
  await until(openView('ArmsMainView'));
  await advance(500);
  const { itemGrp } = viewOf('ArmsMainView')!.pageOver() as ArmsView;
  const order = () => rowsIn(itemGrp).slice(0, 4).map(({ data }) => data.id);
  const before = order();
  await until(services.arms.getArmsActive(before[0]));
  await advance(500);
  expect(order()).toEqual(before);
  // A fresh sort must differ, or the line above would prove nothing. While payable, 44001 leads
  // with 33601; once full or unpaid it falls behind 44002 at 33902.
  expect(services.arms.getShowListByQua(ArmsQuality.ARMS_QUALITY1).slice(0, 4).map(({ id }) => id)).not.toEqual(before);
});

test('a star can be won with what boxes hold, and not without them', async () => {
  const { until } = await login({ levels: { passed: 100 }, bag: { 4401: '2', 4490: '50' } });
  await loadView('ArmsStarView');
  const isOffAt = async (arm: number) => {
    await until(openView('ArmsStarView', arm));
    await advance(300);
    const { btn } = viewOf('ArmsStarView')!;
    viewOf('ArmsStarView')!.closeWidget();
    return btn.isOff;
  };
  // Two fragments alone would not do for the first arm; the 50 boxes bring it within reach. They
  // do not help 47003, whose button stays off.
  expect([await isOffAt(PISTOL), await isOffAt(47003)]).toEqual([false, true]);
});

test('when the armoury opens, one arm can be activated at once', async () => {
  const { role, until } = await login({ levels: { passed: 12 } });
  expect(services.arms.isShowArmsRedDots).toBe(false);
  tell(role, 'levelPassed', { level: 12 });
  await advance(100);
  expect(services.arms.isShowArmsRedDots).toBe(true);
  // The test puts nothing in the bag itself, so this succeeds on what the game gave.
  await until(services.arms.getArmsActive(PISTOL));
  expect(user.arms.as![PISTOL].sr).toBe(0);
});
