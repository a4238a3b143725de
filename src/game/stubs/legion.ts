import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class LegionModel extends Unbuilt {
  legionContribute = '0';
  /** The player's legion. */
  lvo: object | undefined;
}
export class LegionScienceModel extends Unbuilt {
  helpFriSpeedScienstudy(_request?: number) {}
}
export class LegionDungeonModel extends Unbuilt {}
export class LegionSupportModel extends Unbuilt {}
export class LegionWarModel extends Unbuilt {
  /** Battles that have tired the own legion and the opponent's. */
  fvp: { k: number; v: number } | undefined;
  update(_seconds: number) {}
}

export const legionViewModel = { isRed: false, openLegionMainView: tellUnbuilt, jumpLegionActivityViewFirst: tellUnbuilt };
export const legionSupportViewModel = { jumpLegionSupportViewFirst: tellUnbuilt };
export const legionScienceViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  /** Research of the legion's members that wants help; `b` tells that this player has given it. */
  scienHelpDatas: [] as { b: number | boolean }[],
};
export const legionWarViewModel = {
  isInLeionWarScene: false,
  jumpToView: tellUnbuilt,
  getFatigueValue: (_count: number) => 0,
};
