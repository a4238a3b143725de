import { expect, it } from 'vitest';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { EffectEntity } from './EffectEntity.ts';

const MARK = { bones: 'bar', duringtype: 1, anchorx: -80, anchory: 70 };
const POISON = { bones: 'foot', duringtype: 1 };
const FIRE = { ...POISON, effecticonu: 'zd_mc_fire' };
const [SHIELD, CHEERS] = [{ bones: 'chest', duringtype: 1 }, { bones: 'foot', duringtype: 0 }];

/** On a machine whose middle and top lie so high, and that is 200 wide. */
function shown(look: object, chest: number, head: number, x = 360) {
  const bones: Record<string, number> = { foot: 0, chest: -chest, head: -head };
  let body!: DisplayObject;
  const role = {
    x, isRightSide: true, getScale: () => 1, barHeight: head,
    spine: {
      isloaded: true,
      display: {
        bone: (name: string) => ({ x: 0, y: bones[name], rotation: 0, scaleX: 1, scaleY: 1 }),
        boxWithout: () => ({ x: -120, y: -head, width: 200, height: 2 * (head - chest) }),
      },
    },
    addDisplay: (object: DisplayObject) => (body = object),
  };
  const effect = EffectEntity.create(role as unknown as RoleEntity, { id: 1, effecticonu: 'clip', ...look });
  effect.onEnter();
  return { effect, body };
}

it('lets who burns for rounds be seen: after the first second the fire is low, on the middle of the machine', () => {
  for (const [look, sinksTo] of [[FIRE, 0.5], [POISON, 1], [SHIELD, 1], [CHEERS, 1]] as const) {
    const { effect, body } = shown(look, 60, 120);
    const { scaleY } = body;
    for (let ms = 0; ms < 1100; ms += 16) effect.render(16);
    expect(body.scaleY / scaleY).toBeCloseTo(sinksTo);
  }
  expect(shown(FIRE, 60, 120).body.x).toBe(-20);
});

it('hides no face of a large machine', () => {
  const [small, large] = [shown(POISON, 60, 120), shown(POISON, 150, 300)].map(({ body }) => [Math.round(170 * body.scaleY), body.alpha]);
  expect(small[0]).toBeGreaterThan(120);
  expect(large[0]).toBeLessThan(150);
  expect([small[1], large[1]]).toEqual([1, 0.7]);
});

it('lets a flier burn where it flies, and not the air below it', () => {
  expect([[60, 120], [120, 160]].map(([chest, head]) => shown(FIRE, chest, head).body.y)).toEqual([0, -80]);
});

it('lays a shield all about its machine, low or high above the ground', () => {
  const [CLIP_WIDTH, CLIP_HEIGHT] = [150, 146];
  for (const [chest, head] of [[30, 60], [60, 120], [120, 160]]) {
    const { body } = shown(SHIELD, chest, head);
    expect(-body.y).toBeLessThan(2 * chest - head);
    expect(CLIP_HEIGHT * body.scaleY - body.y).toBeGreaterThan(head);
    const half = (CLIP_WIDTH * body.scaleX) / 2;
    expect([body.x - half < -120, body.x + half > 80]).toEqual([true, true]);
  }
});

it('puts marks at the bar of their own unit, low or high', () => {
  const [low, high] = [60, 160].map((head) => shown(MARK, head / 2, head).body.y);
  expect(low - high).toBe(100);
  // and whole on the screen: on the left edge, in the middle, on the right edge, and while its unit still comes in
  expect([[44, 42], [360, 42], [676, -80], [800, -80]].map(([x, anchorx]) => shown({ ...MARK, anchorx }, 60, 120, x).body.x)).toEqual([41, 0, -45, 0]);
});
