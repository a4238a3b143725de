import { expect, test, vi } from 'vitest';
import { Bitmap } from '../engine/display/Bitmap.ts';
import { TOUCH_TAP } from '../engine/events.ts';
import { stage } from '../engine/display/Stage.ts';
import { lift, move, press, resizeWindow } from '../engine/testing.ts';
import { Texture } from '../engine/display/Texture.ts';
import { LoginUtil } from './LoginUtil.ts';
import { type AccountRecord, MainData } from './MainData.ts';

test('texts are filled with values as they are', () => {
  MainData.LoginCfg = {
    24: { tip_index: '24', content: '{0}%' },
    25: { tip_index: '25', content: '{0}:{1}:{0}' },
  };
  expect(LoginUtil.tr(24, 45)).toBe('45%');
  expect(LoginUtil.tr(25, '$&', 'x')).toBe('$&:x:$&');
  expect(LoginUtil.tr(25, 1)).toBe('1:{1}:1');
  expect(LoginUtil.tr(99)).toBe('{99}');
});

test.each([['34', 'xin'], ['13', 'wei'], ['35', 'wei'], ['5', 'back'], ['1', 'huo'], ['', 'huo']])(
  'a server labelled "%s" is shown as %s', (label, picture) => {
    expect(LoginUtil.getLabelTag2(label)).toBe(`dl_fonts_${picture}_png`);
  },
);

test('the last server is offered first, else the newest', () => {
  const newServer = { id: 9 };
  const account = { newServer, gsl: [{ id: 1, ne: 'old' }, { id: 1, ne: 'merged' }] };
  const lastOf = (preSid?: number | string) => {
    MainData.accountData = { ...account, preSid } as AccountRecord;
    return LoginUtil.getLastServer();
  };
  expect(lastOf('1')).toEqual({ id: 1, ne: 'merged' });
  expect(lastOf(2)).toBe(newServer);
  expect(lastOf()).toBe(newServer);
});

test('the stage follows the window until the game takes over', () => {
  LoginUtil.startFullscreenAdaptation(stage, 720, 1280);
  const sizes = [[1080, 1920], [1080, 2340], [1920, 1080]].map(([width, height]) => {
    resizeWindow(width, height);
    return [stage.stageWidth, Math.round(stage.stageHeight)];
  });
  expect(sizes).toEqual([[720, 1280], [720, 1560], [2275, 1280]]);
  LoginUtil.leaveStageSize();
  stage.setContentSize(500, 500);
  resizeWindow(1080, 1920);
  expect(stage.stageWidth).toBe(500);
});

test('a pressed button shrinks, keeps its mirror, and taps also when the finger slides off', () => {
  const button = stage.addChild(new Bitmap(Texture.blank(100, 100)));
  Object.assign(button, { x: 200, scaleX: -1 });
  LoginUtil.setBtnEffect(button);
  const tapped = vi.fn();
  button.on(TOUCH_TAP, tapped);
  press(button);
  expect([button.scaleX, button.scaleY]).toEqual([-0.9, 0.9]);
  move({ x: 600, y: 600 });
  lift();
  expect([button.scaleX, button.scaleY]).toEqual([-1, 1]);
  expect(tapped).toHaveBeenCalledOnce();
  LoginUtil.setBtnEffect(button, false);
  expect(button.touchEnabled).toBe(false);
});
