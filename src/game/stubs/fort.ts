/*
 * Lets fort, defence and space-time code be called without effect: time updates do nothing, and
 * the jumps call tellUnbuilt.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

class Ticking extends Unbuilt {
  updateTime(_seconds: number) {}
}
export class FortModel extends Ticking {}
export class DefenseModel extends Ticking {}
/**
 * Its update takes no argument, unlike updateTime in the two models above, so it can't share their
 * base class.
 */
export class SpaceTimeModel extends Unbuilt {
  update() {}
}

export const fortViewModel = { isRed: false, jumpFriendFort: tellUnbuilt };
export const defenseViewModel = { jumpToView: tellUnbuilt };
export const spaceTimeViewModel = { getSpaceTimeBattleHp: (_hp: number, _total: number) => '', jumpToView: tellUnbuilt };
