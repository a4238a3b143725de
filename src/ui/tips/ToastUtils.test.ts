import { beforeEach, expect, test, vi } from 'vitest';
import { GameData } from '../../core/GameData.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { advance, tap } from '../../engine/testing.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { showTextLine } from '../items/awardLines.ts';
import { startKit } from '../testing.ts';
import { Layer } from '../views/Layer.ts';
import { ToastTipView } from './ToastTipView.ts';
import { ToastUtils } from './ToastUtils.ts';

const MIDDLE = 640;

beforeEach(startKit);

function tips() {
  const layer = LayerMgr.getLayer(Layer.UI_Tips)!;
  return layer.children as Group[];
}

test('a tip rises, fades after two seconds, and is used again', async () => {
  ToastUtils.showTipsDownToUp('短');
  const [holder] = tips();
  const tip = holder.getChildAt(0) as ToastTipView;
  expect([tip.width, tip.alpha, tip.toStage(tip.width / 2, 0).x]).toEqual([ToastTipView.minW, 0, 360]);
  await advance(900);
  expect(tip.toStage(0, 0).y).toBe(MIDDLE - 120);
  await advance(1200);
  expect(tips()).toEqual([]);
  ToastUtils.showTipsDownToUp("<font color='#F39C36'>很长很长很长很长很长很长很长很长</font>的提示", true);
  expect(tips()[0].getChildAt(0)).toBe(tip);
  expect(tip.width).toBe(tip.txtLb.width + 80);
  expect(tip.txtLb.text).toBe('很长很长很长很长很长很长很长很长的提示');
});

test('later tips push earlier ones up by a line each, also on their way', async () => {
  for (const text of ['一', '二', '三']) {
    ToastUtils.showTipsDownToUp(text);
    await advance(50);
  }
  await advance(500);
  expect(tips().map(({ y }) => Math.round(y))).toEqual([MIDDLE - 80, MIDDLE - 40, MIDDLE]);
});

test('below lines of gains later tips come under earlier ones, and push none behind the lines', async () => {
  showTextLine('获得 金币', false);
  for (const text of ['一', '二', '三']) {
    ToastUtils.showTipsDownToUp(text);
    await advance(50);
  }
  await advance(800);
  expect(ToastUtils.contentList.map(({ tips }) => Math.round(tips!.toStage(0, 0).y))).toEqual([MIDDLE, MIDDLE + 40, MIDDLE + 80]);
});

test('a row of taps on what is locked shows one tip, until a while after the last tap; others come as usual', async () => {
  for (let i = 0; i < 8; i++) {
    ToastUtils.showTipsDownToUp('通过第 15 关后开启');
    await advance(400);
  }
  expect(tips().map((holder) => Math.round(holder.getChildAt(0)!.alpha))).toEqual([1]);
  ToastUtils.showTipsDownToUp('现在还不能跳过');
  expect(tips()).toHaveLength(2);
  await advance(1200);
  expect(tips()).toHaveLength(1);
  await advance(1000);
  expect(tips()).toEqual([]);
  ToastUtils.showTipsDownToUp('通过第 15 关后开启');
  expect(tips()).toHaveLength(1);
});

test('what is asked for while the player loads is never shown', async () => {
  GameData.readyNotify = false;
  ToastUtils.showTipsDownToUp('太早');
  GameData.readyNotify = true;
  await advance(100);
  expect(tips()).toEqual([]);
});

test('a change of scene takes the tips away for good; new ones come as usual', async () => {
  ToastUtils.showTipsDownToUp('一');
  LayerMgr.removeAllLayer();
  await advance(1000);
  ToastUtils.showTipsDownToUp('二');
  await advance(1500);
  expect(tips()).toHaveLength(1);
  await advance(1000);
  expect(tips()).toEqual([]);
  expect(ToastUtils.tipsPool).toHaveLength(1);
});

test('taps go to what lies below', async () => {
  const below = LayerMgr.getLayer(Layer.UI)!.addChild(Object.assign(new Group(), { width: 720, height: 1280 }));
  const tapped = vi.fn();
  below.on(TOUCH_TAP, tapped);
  await advance(400);
  ToastUtils.showTipsDownToUp('一');
  tap({ x: 360, y: MIDDLE + 10 });
  expect(tapped).toHaveBeenCalledOnce();
});
