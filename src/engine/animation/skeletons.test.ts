import { expect, test, vi } from 'vitest';
import { ARMATURE_END } from '../events.ts';
import type { SkeletonFile } from './Skeleton.ts';
import { skeletons } from './skeletons.ts';
import { stage } from '../display/Stage.ts';
import { advance, tick } from '../testing.ts';
import { Texture } from '../display/Texture.ts';

const tank: SkeletonFile = {
  armatures: {
    tank: {
      bones: [['root', '', 0, 0, 0, 1, 1], ['turret', 'root', 0, -40, 0, 1, 1], ['gun', 'turret', 30, 0, 0, 1, 1]],
      slots: [
        { name: 'hull', bone: 'root', displays: [['hull', 0, -20, 0]], shown: 0 },
        { name: 'gun', bone: 'gun', displays: [['gun', 0, 0, 0]], shown: 0 },
      ],
      actions: {
        aim: { ms: 200, bones: { turret: { rotation: [[0, 0], [100, -90]] } }, slots: {} },
        drive: { ms: 100, bones: { root: { x: [[0, 0], [100, 10]] } }, slots: {} },
      },
    },
  },
};
const skin: SkeletonFile = {
  armatures: {
    weaponSkin: { bones: [], slots: [{ name: 'gun', bone: '', displays: [['laser', 0, 0, 0]], shown: 0 }], actions: {} },
  },
};

function add(name: string, file: SkeletonFile, frames: Record<string, [number, number, number, number]>) {
  const texture = Texture.blank(100, 100);
  skeletons.addData(name, file);
  skeletons.addAtlas(name, { frames }, texture);
  return texture;
}

function buildTank() {
  const texture = add('tank', tank, { hull: [0, 0, 60, 40], gun: [0, 40, 40, 10] });
  const armature = skeletons.build('tank')!;
  const ended = vi.fn();
  armature.on(ARMATURE_END, ended);
  return { armature, ended, texture };
}

test('bones carry what hangs on them, on the stage and off it', async () => {
  const { armature } = buildTank();
  armature.play('aim');
  expect(armature.bone('gun')).toMatchObject({ x: 30, y: -40, rotation: 0 });
  await advance(50);
  expect(armature.bone('gun')!.rotation).toBeCloseTo(-45);
  await advance(50);
  expect(armature.bone('gun')).toEqual({
    x: expect.closeTo(0), y: expect.closeTo(-70), rotation: expect.closeTo(-90), scaleX: expect.closeTo(1), scaleY: expect.closeTo(1),
  });
  expect(armature.bone('nonsense')).toBeUndefined();
});

test('an action played once ends with an event, a loop never', async () => {
  const { armature, ended } = buildTank();
  armature.play('aim');
  armature.timeScale = 2;
  await advance(99);
  expect([armature.isPlaying, armature.isCompleted]).toEqual([true, false]);
  await advance(2);
  expect([armature.isPlaying, armature.isCompleted, ended.mock.calls.length]).toEqual([false, true, 1]);
  armature.play('drive', true);
  await tick(5025);
  expect(armature.isPlaying).toBe(true);
  expect(armature.bone('root')!.x).toBeCloseTo(5);
  expect(ended).toHaveBeenCalledOnce();
});

test('an unknown action holds the pose and ends on the next frame', async () => {
  const { armature, ended } = buildTank();
  armature.play('aim');
  await advance(50);
  armature.play('dance');
  expect(ended).not.toHaveBeenCalled();
  await tick();
  expect([armature.action, armature.isPlaying, ended.mock.calls.length]).toEqual(['dance', false, 1]);
  expect(armature.bone('turret')!.rotation).toBeCloseTo(-45);
});

test('off the clock an armature stands still, then goes on where it was', async () => {
  const { armature } = buildTank();
  armature.play('aim');
  await advance(50);
  skeletons.clock.remove(armature);
  await advance(1000);
  expect(armature.bone('turret')!.rotation).toBeCloseTo(-45);
  skeletons.clock.add(armature);
  await advance(25);
  expect(armature.bone('turret')!.rotation).toBeCloseTo(-67.5);
});

test('its size is that of the resting pose, scaled', async () => {
  const { armature } = buildTank();
  expect([armature.width, armature.height]).toEqual([80, 45]);
  armature.scaleX = -2;
  armature.play('aim');
  await advance(100);
  expect([armature.width, armature.height]).toEqual([160, 45]);
});

test('a slot takes a picture of another skeleton when both are there', async () => {
  const { armature } = buildTank();
  const laser = { skeletonName: 'skin', armatureName: 'weaponSkin', slotName: 'gun', displayName: 'laser' };
  expect(skeletons.replaceSlot(armature, 'gun', laser)).toBe(false);
  const texture = add('skin', skin, { laser: [0, 0, 50, 8] });
  expect(skeletons.replaceSlot(armature, 'horn', laser)).toBe(false);
  expect(skeletons.replaceSlot(armature, 'gun', laser)).toBe(true);
  stage.addChild(armature);
  await tick();
  expect(texture.users).toBe(1);
  armature.dispose();
  expect([texture.users, armature.stage]).toEqual([0, undefined]);
});

test('without its data nothing is built or played', () => {
  const { armature } = buildTank();
  skeletons.removeData('tank');
  expect(() => armature.play('aim')).toThrow('tank');
  expect(skeletons.build('tank')).toBeUndefined();
});
