import type { Group } from '../../engine/components/Group.ts';

const STAGE = { width: 720, height: 1000 };
/** What lies below the stage. */
const FOOT = 430;
/** How far it may grow on tall phones: the heroes that stand on it reach nearly from edge to edge. */
const LARGEST = 1.03;

/** Gives the stage that heroes arrive on the room that a tall phone has: it grows a little, and stands lower. */
export function fitStage(stage: Group, { width, height }: { width: number; height: number }): void {
  const room = height - FOOT;
  const scale = Math.min(LARGEST, Math.max(1, room / STAGE.height));
  Object.assign(stage, { scaleX: scale, scaleY: scale, x: (width - STAGE.width * scale) / 2, y: Math.max(0, room - STAGE.height * scale) });
}
