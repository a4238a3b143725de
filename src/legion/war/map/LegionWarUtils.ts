import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import type { Point } from '../../../engine/display/space.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';

/** The land in its pixels, from its upper left corner. */
const SCENE = { width: 1296, height: 2880 } as const;
/** A figure's box, from its feet, and its pace in ms for each unit. */
const FIGURE = { speed: 4, scale: 0.5, anchorOffsetX: 55, anchorOffsetY: 110, width: 110, height: 110 } as const;
/** Around the place where members arrive. */
const BIRTH = 100;

/** Whether something on the land lets figures pass, and who remembers where it was met. */
export interface Obstacle {
  isFigure?: boolean;
  isHidden?: boolean;
}

/** Who finds a way on the land. */
interface Walker {
  setStep(x: number, y: number): Point | undefined;
  readonly curSteps: readonly Point[];
}

const contains = ({ x, y, width, height }: DisplayObject, px: number, py: number) => px >= x && px <= x + width && py >= y && py <= y + height;

/** The land of the war, and where figures can walk on it. */
export const LegionWarUtils = {
  sceneWidth: SCENE.width,
  sceneHeight: SCENE.height,
  playerConfig: FIGURE,
  /** Where a building is hit, by its id. */
  buildEffectPos: {
    1: { x: -50, y: -170 }, 2: { x: -100, y: -100 }, 3: { x: -120, y: -150 }, 4: { x: 50, y: -50 },
  } as Readonly<Record<number, Point>>,

  buildKey: (kind: number, id: number): string => `${kind}_${id}`,

  /**
   * Whether something stands in the way. Figures never do, nor what has come down where the walker stands: they leave it.
   * Who hides there is found, as soon as somebody comes close.
   */
  intersects(land: Container, x: number, y: number, walker: DisplayObject): boolean {
    const met = land.children.find((thing) => {
      const { isFigure, isHidden } = thing as Obstacle;
      const isSelf = thing === walker || (thing.x === walker.x && thing.y === walker.y);
      return !isSelf && !isFigure && contains(thing, x, y) && (isHidden || !contains(thing, walker.x, walker.y));
    });
    if ((met as Obstacle | undefined)?.isHidden) LegionWarViewModel.getInst().npcPos = { k: x, v: y };
    return met !== undefined;
  },

  checkInSideScene: (x: number, y: number): boolean => (
    x - FIGURE.anchorOffsetX >= 0 && x + FIGURE.anchorOffsetX <= SCENE.width && y - FIGURE.anchorOffsetY >= 0 && y <= SCENE.height
  ),

  checkInSideMapMask: (height: number, x: number, y: number): boolean => height > 0 && y - FIGURE.anchorOffsetY < height,

  checkInInitSide(x: number, y: number): boolean {
    const { bornX, bornY } = LegionWarViewModel.getInst();
    return Math.abs(x - bornX) <= BIRTH && Math.abs(y - bornY) <= BIRTH;
  },

  /** A figure finds its way. Answers the last point of it, nothing when it can't go there. */
  walk(x: number, y: number, figure: Walker): Point | undefined {
    return figure.setStep(x, y) && figure.curSteps.at(-1);
  },
};
