import type { BattleStat } from '../../battle/simulation/armies/UnitArray.ts';
import type { Campaign } from '../../battle/simulation/BattleHost.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class MainLevels extends Unbuilt implements Campaign {
  passLevel = 0;
  morale = 0;
  /** The chapter being played. */
  chapter = { id: 1, scene: 10001, basecoin: '0' };
  update(_seconds: number) {}

  // for the idle battle: no monsters, and every wave is won
  getMoraleConfig(_morale?: number) {
    return undefined;
  }

  getNpcGroup() {
    return { ms: {} };
  }

  startBattle() {}
  toNextBattle = (_rst: string) => Promise.resolve();
  execute = (_opcode: number) => Promise.resolve();
  killUnit(_count: number) {}
  castSkill = (_skillId: number) => Promise.resolve();
  getSkillCd = (_skillId: number) => 0;
  getSkillIsOpen = (_skillId: number) => false;
  getSkillOpenLv = (_skillId: number) => 0;
  getSkillRemaUseNum = (_skillId: number) => 0;
}

export class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}
export class ForbidAreaModel extends Unbuilt {
  getFightCountryAddAttr(_camp: number, _attribute: number) {
    return 0;
  }
}

class Ticking extends Unbuilt {
  update(_elapsed: number) {}
}
export const adManager = Object.assign(new Ticking(), { clickDuration: 0 });
export const braveTrialsModel = new Ticking();
export const airdropModel = Object.assign(new Ticking(), { isOpenView() {} });

export const idleViewModel = {
  canOpenMorale: true,
  showEnable: false,
  openWin(_stat: BattleStat) {},
  openLose(_stat: BattleStat) {},
};
export const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
};
