/*
 * Runs players and the file cache against made-up files on a clock moved by hand. Players are put
 * into a group on the stage, since entering it is what starts their loading. The later tests count
 * uses: 23 clips against the cache's 20 leave a surplus of 3 to be freed.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Group } from '../../engine/components/Group.ts';
import { resources } from '../../engine/resources/resources.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, picture, setFiles, until } from '../../engine/testing.ts';
import { MCComponent } from './MCComponent.ts';
import { MCDataCaches } from './MCDataCaches.ts';

const CLIP = { mc: { ani: { rate: 10, labels: { act: [0, 3] }, frames: [['a', 0, 0, 4]] } }, res: { a: [0, 0, 8, 8] } };
/** More than the cache keeps without need. */
const NAMES = Array.from({ length: 23 }, (_, i) => `c${i}`);
/**
 * As long as the cache keeps a clip after it was first asked for, even when nobody uses it.
 */
const MINUTE = 60_000;

let place: Group;

function add(name: string, file: unknown = CLIP) {
  resources.addResource(`${name}_json`, 'json', `${name}.json`);
  resources.addResource(`${name}_png`, 'image', `${name}.png`);
  return { [`${name}.json`]: file, [`${name}.png`]: picture(8, 8) };
}

/** Whether the clip's files are still loaded. */
const isLoaded = (name: string) => resources.get(`${name}_json`) !== undefined;

beforeEach(() => {
  setFiles(Object.assign({}, ...NAMES.map((name) => add(name)), add('zjm_mc_xt121')));
  place = stage.addChild(new Group());
});

test('a counted play shows, ends and tidies up after itself', async () => {
  const player = MCComponent.obtain('c0');
  Object.assign(player.movieClip, { x: 50, blendMode: 'add' });
  player.timeScale = 2;
  place.addChild(player.movieClip);
  expect(player.movieClip.visible).toBe(false);
  await advance(100);
  // The file's rate of 10 times the timeScale of 2 gives 20.
  expect([player.movieClip.visible, player.movieClip.frameRate, player.isCompleted]).toEqual([true, 20, false]);
  await advance(200);
  expect([player.isCompleted, place.numChildren, player.movieClip.x, player.movieClip.blendMode]).toEqual([true, 0, 0, 'normal']);
  MCComponent.release(player);
  // The play released itself at its end without entering the pool, and the static release skips a
  // player already released, so obtain has to build a new one.
  expect(MCComponent.obtain('c0')).not.toBe(player);
});

test('a released player is used again; without a place to show, nothing loads', async () => {
  const player = MCComponent.obtain('c0', -1);
  await advance(100);
  expect(isLoaded('c0')).toBe(false);
  MCComponent.release(player);
  // The second release must not pool the player twice, or both obtains below would get the same
  // one.
  MCComponent.release(player);
  expect(MCComponent.obtain('c1', -1)).toBe(player);
  expect(MCComponent.obtain('c1', -1)).not.toBe(player);
  place.addChild(player.movieClip);
  await advance(1000);
  expect(player.movieClip.isPlaying).toBe(true);
});

test('of two clips asked for in a row the second one shows', async () => {
  const player = new MCComponent('c0', -1);
  place.addChild(player.movieClip);
  // The display has a parent by now, so c1 loads at once; the files of c0 arrive late and are
  // dropped because the name has changed.
  player.source = 'c1';
  await advance(100);
  expect(player.movieClip.data!.sheet!.texture).toBe(resources.get('c1_png'));
});

test('who waits for a clip that can not be loaded hears its end', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const player = MCComponent.obtain('missing');
  place.addChild(player.movieClip);
  await advance(100);
  expect(player.isCompleted).toBe(true);
});

test('the cache frees what is too much and out of use, the oldest first', async () => {
  for (const name of NAMES) await until(MCDataCaches.getMCData(name));
  const free = () => {
    MCDataCaches.clear();
    return NAMES.filter((name) => !isLoaded(name));
  };
  await advance(MINUTE);
  // All are old enough, but each still has a use count of 1.
  expect(free()).toEqual([]);
  for (const name of NAMES) if (name !== 'c1') MCDataCaches.release(name);
  MCDataCaches.recordSkill('c2');
  MCDataCaches.recordSkill('c3', true);
  // A new formation forgets c3, so it is recorded again below.
  MCDataCaches.changeUserFormation([10, 9]);
  MCDataCaches.recordSkill('c3', true);
  // The same heroes in another order make the same key, so c3 stays recorded.
  MCDataCaches.changeUserFormation([9, 10]);
  // c1 is in use, c2 belongs to the fight and c3 to a hero, which leaves c0, c4 and c5 as the
  // oldest three.
  expect(free()).toEqual(['c0', 'c4', 'c5']);
  expect(free()).toEqual(['c0', 'c4', 'c5']);
});

test('players give back exactly what they took', async () => {
  const shown = new MCComponent('c0', -1);
  place.addChild(shown.movieClip);
  // These never had a place, so they took nothing; giving back anyway would bring the count of c0
  // from 1 down to -2.
  for (let i = 0; i < 3; i++) new MCComponent('c0').release();
  const changed = new MCComponent('c1', -1);
  place.addChild(changed.movieClip);
  changed.source = 'c2';
  for (const name of NAMES.slice(3)) {
    await until(MCDataCaches.getMCData(name));
    MCDataCaches.release(name);
  }
  await advance(MINUTE);
  MCDataCaches.clear();
  // c0 and c2 are still in use, while c1 was given back when its player changed to c2.
  expect(NAMES.filter((name) => !isLoaded(name))).toEqual(['c1', 'c3', 'c4']);
});
