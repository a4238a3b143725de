import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class MainLevels extends Unbuilt {
  passLevel = 0;
  /** The chapter being played. */
  chapter = { scene: '10001', basecoin: '0' };
  update(_seconds: number) {}
}

export class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}
export class ForbidAreaModel extends Unbuilt {}

class Ticking extends Unbuilt {
  update(_elapsed: number) {}
}
export const adManager = new Ticking();
export const braveTrialsModel = new Ticking();
export const airdropModel = Object.assign(new Ticking(), { isOpenView() {} });

export const idleViewModel = { canOpenMorale: true };
export const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
};
