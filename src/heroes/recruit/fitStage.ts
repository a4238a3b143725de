import type { Group } from '../../engine/components/Group.ts';

const STAGE = { width: 720, height: 1000 };
/** What lies below the stage, and how far it may grow on tall phones. */
const FOOT = 280;
const LARGEST = 1.13;

/** Gives the stage that heroes arrive on the room that a tall phone has. */
export function fitStage(stage: Group, { width, height }: { width: number; height: number }): void {
  const scale = Math.min(LARGEST, Math.max(1, (height - FOOT) / STAGE.height));
  Object.assign(stage, { scaleX: scale, scaleY: scale, x: (width - STAGE.width * scale) / 2 });
}
