import type { Point } from '../../engine/display/space.ts';
import { GunFightConfig } from './GunFightConfig.ts';

/** Who plans a way on the map. */
interface Walker {
  setStep(x: number, y: number): Point | undefined;
}

/** The map of the three lanes, in its pixels. */
export const GunFightUtils = {
  sceneWidth: 1080,
  sceneHeight: 1440,
  /** Of a full morale. */
  barWidth: 258,
  /** A figure's box; it stands on its anchor. */
  playerConfig: { anchorOffsetX: 55, anchorOffsetY: 110, width: 110, height: 110 },

  /** Answers the first step. */
  walk: (x: number, y: number, figure: Walker): Point | undefined => figure.setStep(x, y),

  /**
   * The row of "qhjd_map" for a cell as the server counts them: from the red camp's end. On the screen the own camp is
   * always below, so that a blue player sees them the other way round.
   */
  transformRoad(cell: number, lane: number, reverse: boolean): number {
    const count = GunFightConfig.runningNumber;
    return (reverse ? count - cell + 1 : cell) + (lane - 1) * count;
  },
};
