/*
 * Answers for the contests between players with no red dots and no running scene; time updates do
 * nothing, and opening a screen calls tellUnbuilt.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

/**
 * Gives its subclasses an update in milliseconds, whereas the two mine war view models below are
 * passed seconds.
 */
class Ticking extends Unbuilt {
  update(_ms: number) {}
}
export class ArenaModel extends Ticking {}
export class GunFightModel extends Ticking {}
export class MineWarModel extends Unbuilt {}
export class LocalMineWarModel extends Unbuilt {}
export class RankModel extends Unbuilt {}

export const crossServerUtils = { getEntranceAllRed: () => false };
export const rankViewModel = { allReddot: false };
export const mineWarViewModel = { update(_seconds: number) {}, openMineWarView: tellUnbuilt };
export const localMineWarViewModel = { update(_seconds: number) {}, openMineWarView: tellUnbuilt };
export const gunFightViewModel = { isInGunFightScene: false, openMainView: tellUnbuilt };
