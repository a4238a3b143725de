import { action } from 'mobx';
import { expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { MCComponent } from '../core/clips/MCComponent.ts';
import { route } from '../core/route.ts';
import { provideServices, services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../core/views.ts';
import { host } from '../engine/host.ts';
import { advance, lift, press, resizeWindow, tap } from '../engine/testing.ts';
import type { BuildName } from './buildings.ts';

const BASE_MAP = 3704;
const SOON = 100;
/** Before that no tap is meant for what has come. */
const UNDERSTOOD = 500;
/** Beyond the campaign's first level. */
const TOP_LEVEL = 99;

async function openBase() {
  await login();
  await loadView('HomeBaseView');
  route(BASE_MAP);
  await advance(SOON);
  return viewOf('HomeBaseView')!;
}

const passLevels = action(() => {
  user.levels.idleInfo!.oid = TOP_LEVEL;
});

test('a locked building stays dark and says why; an open one is dark only while it is pressed', async () => {
  const { btnFort } = await openBase();
  const told = vi.spyOn(services.tips, 'showTipsDownToUp');
  const dark = () => [btnFort.imgLock.visible, btnFort.rectMask.visible];
  press(btnFort.grpClick);
  expect(dark()).toEqual([true, true]);
  lift();
  expect(dark()).toEqual([true, true]);
  expect(told).toHaveBeenCalledOnce();
  told.mockRestore();

  passLevels();
  await advance(SOON);
  expect(dark()).toEqual([false, false]);
  press(btnFort.grpTitle);
  expect(dark()).toEqual([false, true]);
  lift();
  expect(dark()).toEqual([false, false]);
});

test('a shortcut wears a padlock as long as its tap only tells why it is closed', async () => {
  await openBase();
  await advance(UNDERSTOOD);
  const told = vi.spyOn(services.tips, 'showTipsDownToUp');
  const { btnRank, btnWork, btnMedal, imgLockRank, imgLockWork, imgLockMedal } = viewOf('HomeHeadView')!;
  const locked = () => [imgLockRank.visible, imgLockWork.visible, imgLockMedal.visible];
  expect(locked()).toEqual([true, true, true]);
  for (const button of [btnRank, btnWork, btnMedal]) {
    tap(button);
    await advance(SOON);
  }
  expect(told).toHaveBeenCalledTimes(3);
  told.mockRestore();

  passLevels();
  await advance(SOON);
  expect(locked()).toEqual([false, false, false]);
});

test('a building leads to its system', async () => {
  const view = await openBase();
  const heard: number[] = [];
  const hear = (id: number) => void heard.push(id);
  provideServices({ open: () => ({ checkOpenRed: hear }) });
  const ways: [BuildName, number[]][] = [
    ['btnLegion', [1701]], ['btnFort', [1501]], ['btnArena', [3701]], ['btnExpe', [3302]],
    ['btnDungeons', [3702]], ['btnEvents', [3703]], ['btnCross', []],
  ];
  for (const [name, way] of ways) {
    tap(view[name].grpClick);
    expect([name, heard.splice(0)]).toEqual([name, way]);
  }
  expect([view.btnCross.grpTitle.visible, view.btnCross.imgLock.visible]).toEqual([false, false]);
});

test('a building, its sign and what lies between take taps as one, and none of a neighbour', async () => {
  const view = await openBase();
  const { btnExpe, btnArena, btnFort, btnDungeons } = view;
  await advance(400);
  const opened: unknown[] = [];
  provideServices({ open: () => ({ checkOpenRed: (id: number) => void opened.push(id) }) });
  for (const { grpTitle, grpClick } of [btnArena, btnExpe, btnFort]) {
    const sign = grpTitle.toStage(grpTitle.width / 2, 0);
    const bottom = grpClick.toStage(0, grpClick.height).y;
    tap({ x: sign.x, y: (sign.y + bottom) / 2 });
  }
  expect(opened.splice(0)).toEqual([3701, 3302, 1501]);
  // the tower beside the arena's sign, and the arena's wall beside the mine
  tap(btnExpe.toStage(120, -10));
  tap(btnArena.toStage(250, 200));
  tap(btnDungeons.grpTitle);
  expect(opened).toEqual([3302, 3701, 3702]);
});

test('the fort opens while the player looks on: a patrol sets out, and turns at each end of the wall', async () => {
  const { btnFort } = await openBase();
  expect(btnFort.grpEff.numChildren).toBe(0);
  const clip = vi.spyOn(MCComponent.prototype, 'source', 'set');
  passLevels();
  await advance(SOON);
  const seen: unknown[] = [];
  for (let leg = 0; leg < 3; leg++) {
    await advance(1500);
    const set = clip.mock.calls.findLast(([name]) => name?.startsWith('zjm'))?.[0];
    await advance(1500);
    seen.push([set, btnFort.grpEff.x > 200 ? 'far end' : 'start']);
  }
  expect(seen).toEqual([['zjm_mc_xlb6ges', 'far end'], ['zjm_mc_xlb6gex', 'start'], ['zjm_mc_xlb6ges', 'far end']]);
  clip.mockRestore();
});

test('only the legion asks for help, and only while a member waits for it', async () => {
  const helpFriSpeedScienstudy = vi.fn();
  const requests = [{ b: 1 }, { b: 0 }];
  const view = await openBase();
  closeView('HomeBaseView');
  const opened = vi.fn();
  EventMgr.inst.on('show_open_tween', opened);
  const help = vi.spyOn(user.legionScience, 'helpFriSpeedScienstudy').mockImplementation(helpFriSpeedScienstudy);
  const bubbles = async (list: object[]) => {
    provideServices({ legionScience: () => ({ scienHelpDatas: list }) });
    closeView('HomeBaseView');
    await openView('HomeBaseView');
    await advance(SOON);
    return [view.btnLegion.icon.visible, view.btnFort.icon.visible];
  };
  expect(await bubbles([{ b: 1 }])).toEqual([false, false]);
  expect(opened).not.toHaveBeenCalled();
  expect(await bubbles(requests)).toEqual([true, false]);
  expect(opened).toHaveBeenCalledOnce();
  tap(view.btnLegion.icon);
  expect(helpFriSpeedScienstudy).toHaveBeenCalledWith();
  help.mockRestore();
});

test('a phone scrolls the map, and begins in its middle; elsewhere it stands still', async () => {
  const view = await openBase();
  const { scContent, grpContent } = view;
  expect([scContent.width, grpContent.scrollH, scContent.policyH]).toEqual([720, 0, 'off']);
  const isMobile = vi.spyOn(host, 'isMobile', 'get').mockReturnValue(true);
  for (const [width, height, start] of [[720, 1560, 638], [1000, 1280, 519]] as const) {
    resizeWindow(width, height);
    view.locationMap();
    await advance(SOON);
    expect([scContent.width, scContent.height, grpContent.scrollH]).toEqual([width, height - 105, start]);
    expect(view.grpFort.toStage(0, 0).x).toBeCloseTo(1024 + 4 - 254 / 2 - start, 0);
  }
  // turned, it shows the same middle
  resizeWindow(720, 1280);
  await advance(SOON);
  expect([scContent.width, grpContent.scrollH]).toEqual([720, 519 + (1000 - 720) / 2]);
  isMobile.mockRestore();
});
