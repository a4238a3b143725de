import { MCComponent } from '../../core/clips/MCComponent.ts';
import { Group } from '../../engine/components/Group.ts';
import { App } from '../../framework/App.ts';

/** For each icon of a cost: where its glow begins, and the way that its light takes to the hero. */
const WAYS = [
  { x: 43, dx: 87, dy: 620, rotation: 33 },
  { x: 148, dx: -48, dy: 620, rotation: 22 },
  { x: 253, dx: -193, dy: 590, rotation: 9 },
  { x: 358, dx: -333, dy: 530, rotation: -4 },
];
const GLOW = { clip: 'yctx_mc_hjg', dx: -72, y: 923 };
const LIGHT = { clip: 'yctx_mc_jsgq', y: 965, afterMs: 200, shift: -110 };
export const GROWTH_MS = LIGHT.afterMs + 300;

function play(container: Group, clip: string, place: object) {
  const group = container.addChild(Object.assign(new Group(), place));
  const { movieClip } = MCComponent.obtain(clip, 1);
  movieClip.blendMode = 'add';
  group.addChild(movieClip);
}

/** The things that a step has cost become light and fly into the hero. It ends with the page that shows it. */
export function playGrowth(container: Group, icons: number, isShifted: boolean, page: object, done: () => unknown): void {
  container.removeChildren();
  const ways = WAYS.slice(0, icons);
  for (const { x } of ways) play(container, GLOW.clip, { x: x + GLOW.dx, y: GLOW.y });
  const fly = () => {
    for (const { x, dx, dy, rotation } of ways) {
      play(container, LIGHT.clip, { x: x + dx + (isShifted ? LIGHT.shift : 0), y: LIGHT.y - dy, rotation });
    }
  };
  App.TimerMgr.doTimer(LIGHT.afterMs, 1, fly, page);
  App.TimerMgr.doTimer(GROWTH_MS, 1, done, page);
}
