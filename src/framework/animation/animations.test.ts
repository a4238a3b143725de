/*
 * Tests how effects, frame animations, skeletons and pictures are loaded, shared and freed. Before
 * each test the framework is started and the resource config read from the files in `.cache/pack`.
 * The tests then move time on with advance, so that loads finish and idle limits pass at chosen
 * moments, and look at the stage, the use counts and the resources that are left.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { Clip } from '../../engine/animation/Clip.ts';
import { Group } from '../../engine/components/Group.ts';
import { resources } from '../../engine/resources/resources.ts';
import { skeletons } from '../../engine/animation/skeletons.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, setFiles, until } from '../../engine/testing.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { App } from '../App.ts';
import { BaseUiView } from '../views/BaseUiView.ts';
import { checkNotUsingImage } from '../resources/enginePatches.ts';
import { Rorizedova } from './Rorizedova.ts';
import type { SpineAnimator } from './SpineAnimator.ts';
import { startFramework } from '../testing.ts';

const HIT = 'zd_mc_hit';
const TANK = 'own_tank';
const JET = 'own_jet';

beforeEach(async () => {
  startFramework();
  setFiles('.cache/pack');
  await until(resources.loadConfig('default.res.json', 'resource/'));
});

test('one effect of a name on a container; it ends with its callback and is freed when idle', async () => {
  const box = stage.addChild(new Group());
  const other = stage.addChild(new Group());
  const done = vi.fn();
  // The second call for box finds a clip of that name there and does nothing, so three calls give
  // two clips, a count of 2 and two callbacks.
  for (const container of [box, box, other]) void App.MCUtils.addUIEffect(container, HIT, 0, 0, 1, done);
  await advance(50);
  expect([box.numChildren, other.numChildren, App.MCUtils.refList.get(HIT)]).toEqual([1, 1, 2]);
  await advance(3000);
  expect(done).toHaveBeenCalledTimes(2);
  expect([box.numChildren, App.MCUtils.refList.get(HIT)]).toEqual([0, 0]);
  // Some 3 s after the effect began this is too early. The next call comes after 51 s, past the
  // limit of 48 s.
  App.MCUtils.destroyRes();
  expect(resources.get(`${HIT}_png`)).toBeDefined();
  await advance(48_000);
  App.MCUtils.destroyRes();
  expect(resources.get(`${HIT}_png`)).toBeUndefined();
});

test('an effect removed while it loads never shows; missing files are asked for again', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const box = stage.addChild(new Group());
  void App.MCUtils.addUIEffect(box, HIT);
  // The load goes on, but is no longer wanted: the factory is stored with a count of 0, so that
  // destroyRes can free it later.
  App.MCUtils.removeEffect(box, HIT);
  await advance(50);
  expect([box.numChildren, App.MCUtils.refList.get(HIT)]).toEqual([0, 0]);
  const done = vi.fn();
  void App.MCUtils.addUIEffect(box, 'nonsense', 0, 0, 1, done);
  await advance(50);
  // An effect without files still ends, so whoever waits for its callback isn't left hanging.
  expect(done).toHaveBeenCalledOnce();
  // The first try has left a factory without files under this name. The next call has to build a
  // new one from these.
  for (const end of ['_json', '_png']) resources.put(`nonsense${end}`, resources.get(HIT + end));
  void App.MCUtils.addUIEffect(box, 'nonsense');
  await advance(50);
  expect((box.getChildByName('nonsense') as Clip).data!.frames.length).toBeGreaterThan(0);
  warn.mockRestore();
});

test('files that others play too are not freed, and loaded anew when others have freed them', async () => {
  const box = stage.addChild(new Group());
  await until(App.MCUtils.addUIEffect(box, HIT, 0, 0, 1));
  // This clip bypasses MCUtils, whose count for the name is 0. What keeps the picture is that the
  // texture itself has a user.
  const other = stage.addChild(new Clip(App.MCUtils.mcFactoryList.get(HIT)!.clipData('ani')));
  await advance(50_000);
  App.MCUtils.destroyRes();
  expect(resources.get(`${HIT}_png`)).toBeDefined();
  other.removeSelf();
  // MCUtils still holds the factory, but its picture is gone, so the next effect has to load the
  // files again.
  resources.destroy(`${HIT}_png`);
  await until(App.MCUtils.addUIEffect(box, HIT));
  expect((box.getChildByName(HIT) as Clip).data!.sheet!.texture.alive).toBe(true);
});

test('groups of animations answer all who wait, the last one first, and none for a missing one', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const answers: unknown[] = [];
  App.MCMgr.loadRes(HIT, () => answers.push(1), 'a');
  App.MCMgr.loadRes(HIT, () => answers.push(2), 'b');
  App.MCMgr.loadRes('nonsense', (factory) => answers.push(factory));
  await advance(50);
  // The missing name answers first, with undefined; of the two callers for HIT the later one comes
  // first.
  expect(answers).toEqual([undefined, 2, 1]);
  App.MCMgr.destroyAnim(HIT, 'a');
  // Two answers made two uses, and destroyAnim took one back.
  expect(App.MCMgr._completeList.get(HIT)?.ref).toBe(1);
  expect(error).toHaveBeenCalledOnce();
  error.mockRestore();
  warn.mockRestore();
});

test('animators share a skeleton; the last one asked for is shown', async () => {
  const load = vi.spyOn(resources, 'load');
  const first = Rorizedova.createArmature(TANK);
  const second = Rorizedova.createArmature(TANK);
  await advance(50);
  // Bones, atlas and picture, loaded once for both animators.
  expect(load).toHaveBeenCalledTimes(3);
  expect([first.isloaded, second.isloaded]).toEqual([true, true]);
  expect(Rorizedova.loadedMap.get(TANK)?.suid).toEqual([first.suid, second.suid]);
  expect(Rorizedova.createArmature(TANK, first)).toBe(first);
  // Three requests in a row for one animator. The one for TANK finds another name and gives up; of
  // the two for JET, the one that comes second finds the skeleton loaded, so a single armature is
  // added.
  Rorizedova.createArmature(JET, first);
  Rorizedova.createArmature(TANK, first);
  Rorizedova.createArmature(JET, first);
  await advance(50);
  expect(first.display?.name).toBe(JET);
  expect(first.numChildren).toBe(1);
  expect(Rorizedova.loadedMap.get(TANK)?.suid).toEqual([second.suid]);
});

test('destroyed while it loads, an animator stays empty; a failed load is tried again later', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const gone = Rorizedova.createArmature(TANK);
  // Clears the animator's name, by which the pending load sees that it is no longer wanted.
  gone.destroy();
  const missing = Rorizedova.createArmature('nonsense');
  await advance(50);
  expect([gone.numChildren, missing.isloaded]).toEqual([0, false]);
  // Puts the files of TANK under the missing name, so that a new request can succeed.
  for (const key of Rorizedova.getBonesLoad('nonsense')) {
    resources.put(key, resources.get(key.replace('nonsense', TANK)));
  }
  Rorizedova.createArmature('nonsense');
  await advance(50);
  expect(skeletons.has('nonsense')).toBe(true);
  warn.mockRestore();
});

test('skeletons that nobody shows are freed, but for the last two', async () => {
  const names = [TANK, JET, 'own_heli', 'own_jeep'];
  const shown: SpineAnimator[] = names.map((name) => Rorizedova.createArmature(name));
  await advance(50);
  // Taking the first destroy as 0 s, the others follow at 1 and 2 s. The sweep at 15 s finds none
  // idle for more than 20 s.
  for (const animator of shown.slice(0, 3)) {
    animator.destroy();
    await advance(1000);
  }
  await advance(15_000);
  // At 18 s TANK is taken up again, before any sweep could free it.
  const last = Rorizedova.createArmature('own_tank');
  await advance(30_000);
  shown[3].destroy();
  await advance(15_100);
  // The sweep at 63 s finds JET and own_heli idle for 62 and 61 s, and these are the two it keeps.
  // TANK is on show, and own_jeep was released 15 s ago.
  expect(names.map((name) => skeletons.has(name))).toEqual([true, true, true, true]);
  last.destroy();
  await advance(10_000);
  // At 73 s own_jeep has been idle for 25 s and is the third, so JET, released first, goes. TANK,
  // idle for 10 s, is not yet considered.
  Rorizedova.doClearData();
  expect(names.map((name) => skeletons.has(name))).toEqual([true, false, true, true]);
});

test('in the background a skeleton stands still; a slot keeps its picture over a change', async () => {
  const replace = vi.spyOn(skeletons, 'replaceSlot');
  const animator = stage.addChild(Rorizedova.createArmature('lead1'));
  const gun = { skeletonName: 'gun1', armatureName: 'weaponSkin', slotName: 'gun', displayName: 'gun' };
  // Asked for before the first skeleton is there. The picture is put in once for lead1 and again
  // for lead2, hence two results.
  void animator.replaceSlot('WuQi', gun);
  await advance(50);
  Rorizedova.createArmature('lead2', animator);
  await advance(50);
  expect(replace.mock.results.map(({ value }) => value)).toEqual([true, true]);
  const ended = vi.fn();
  animator.after(ended);
  // Two ways back to motion: the event that ends the background, and entering the stage anew while
  // the background lasts.
  const returns = [
    () => EventMgr.inst.event('battle.background', false),
    () => {
      animator.removeSelf();
      stage.addChild(animator);
    },
  ];
  for (const [i, comeBack] of returns.entries()) {
    animator.play('atk');
    EventMgr.inst.event('battle.background', true);
    await advance(5000);
    // `atk` plays once per round. In the background 5 s pass without its end; after the return it
    // ends, so the count goes from 0 to 1, then from 1 to 2.
    expect(ended).toHaveBeenCalledTimes(i);
    comeBack();
    await advance(5000);
    expect(ended).toHaveBeenCalledTimes(i + 1);
  }
  replace.mockRestore();
});

test('a picture is released when its last view is gone and nobody took it up for a while', async () => {
  App.ResourceMgr.isViewId = true;
  App.ResourceMgr.start(30_000);
  const key = 'com_btn_yellow_png';
  // Both views hold the same picture, so destroying the first must not release it, even after a
  // minute.
  const views = [1, 2].map((id) => {
    const view = stage.addChild(new BaseUiView());
    view.setDesc({ key: id, view: BaseUiView, layer: '' });
    view.addChild(new UiImage(key));
    return view;
  });
  await advance(100);
  views[0].destroy();
  await advance(60_000);
  expect(resources.get(key)).toBeDefined();
  views[1].destroy();
  // still drawn
  await advance(30_000);
  expect(resources.get(key)).toBeDefined();
  // Until here the images were still on the stage although their views were destroyed, and that
  // alone kept the picture.
  for (const view of views) view.removeSelf();
  await advance(30_000);
  expect(resources.get(key)).toBeUndefined();
});

test('pictures that the game as a whole holds on to are found when nothing draws them', async () => {
  const key = 'com_btn_yellow_png';
  const image = stage.addChild(new UiImage());
  App.ResourceMgr.setImageSource(image, key, '__global_view');
  await advance(100);
  expect(checkNotUsingImage()).toEqual([]);
  image.removeSelf();
  // Off the stage the image no longer counts as drawing the picture, which is still held under
  // `__global_view`, so it is listed.
  expect(checkNotUsingImage().length).toBe(1);
});
