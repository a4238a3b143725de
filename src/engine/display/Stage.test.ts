import { expect, test, vi } from 'vitest';
import { STAGE_RESIZE } from '../events.ts';
import { Group } from '../components/Group.ts';
import { host } from '../host.ts';
import { stage } from './Stage.ts';
import { resizeWindow, tick } from '../testing.ts';

const size = () => [stage.stageWidth, stage.stageHeight];

test('the stage follows the window, and tells of it only then', async () => {
  const resized = vi.fn(() => stage.setContentSize(720, 1280));
  stage.on(STAGE_RESIZE, resized);
  const view = stage.addChild(Object.assign(new Group(), { left: 0, right: 0, top: 0, bottom: 0 }));
  resizeWindow(1080, 2340);
  await tick();
  expect([host.innerWidth, host.innerHeight]).toEqual([1080, 2340]);
  expect(size()).toEqual([720, 1560]);
  expect([view.width, view.height]).toEqual([720, 1560]);
  stage.scaleMode = 'showAll';
  expect(size()).toEqual([720, 1280]);
  stage.setContentSize(360, 640);
  expect(size()).toEqual([360, 640]);
  expect(resized).toHaveBeenCalledOnce();
});
