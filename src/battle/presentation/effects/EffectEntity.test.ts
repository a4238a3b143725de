import { expect, it } from 'vitest';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { RoleDisplayZIndex } from '../units/RoleDisplayZIndex.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { EffectEntity } from './EffectEntity.ts';

const [FIRE, SHIELD, CHEERS] = [{ bones: 'foot', duringtype: 1 }, { bones: 'chest', duringtype: 1 }, { bones: 'foot', duringtype: 0 }];

/** On a machine whose middle and top lie so high. */
function shown(look: object, chest: number, head: number) {
  const bones: Record<string, number> = { foot: 0, chest: -chest, head: -head };
  let body!: DisplayObject;
  const role = {
    isRightSide: true, getScale: () => 1,
    spine: { isloaded: true, display: { bone: (name: string) => ({ x: 0, y: bones[name], rotation: 0, scaleX: 1, scaleY: 1 }) } },
    addDisplay: (object: DisplayObject, zIndex: number) => (body = Object.assign(object, { zIndex })),
  };
  const effect = EffectEntity.create(role as unknown as RoleEntity, { id: 1, effecticonu: 'clip', ...look });
  effect.onEnter();
  return { effect, body };
}

it('lets who burns for rounds be seen: after the first second the fire is behind them', () => {
  for (const [look, after] of [[FIRE, RoleDisplayZIndex.BEHIND], [SHIELD, RoleDisplayZIndex.EFFECT], [CHEERS, RoleDisplayZIndex.EFFECT]] as const) {
    const { effect, body } = shown(look, 60, 120);
    expect(body.zIndex).toBe(RoleDisplayZIndex.EFFECT);
    for (let ms = 0; ms < 1000; ms += 16) effect.render(16);
    expect([body.zIndex, body.alpha]).toEqual([after, 1]);
  }
});

it('lays a shield all about its machine, low or high above the ground', () => {
  const CLIP_HEIGHT = 146;
  for (const [chest, head] of [[30, 60], [60, 120], [120, 160]]) {
    const { body } = shown(SHIELD, chest, head);
    expect(-body.y).toBeLessThan(2 * chest - head);
    expect(CLIP_HEIGHT * body.scaleY - body.y).toBeGreaterThan(head);
  }
});
