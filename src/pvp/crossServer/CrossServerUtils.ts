import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { isWithin } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';

const HALL = 81;
const System = { mineWar: 25, defense: 48, spaceTime: 55, gunFight: 95 } as const;

/** A mode that the hall leads to. */
export interface CrossServerEntrance {
  sort: number;
  systemId: number;
  linkId: number;
  isShow: boolean;
  bgSource: string;
  /** Items that it may bring: "1;7". */
  reward: string;
  playStr: string;
  touchEnabled: boolean;
  isShowCrossIcon: boolean;
  /** When the event begins or how long it lasts, for a mode that is open to the player. */
  stateStr: string;
}

interface Mode {
  systemId: number;
  linkId: number;
  /** Whether this host and this edition have it. */
  isHere: () => boolean;
  isRed: () => boolean;
  isTouchable: () => boolean;
  state?: () => string;
}

const isFullEdition = () => !versionDisable();
const MODES: readonly Mode[] = [
  {
    systemId: System.mineWar, linkId: 3201, isHere: () => true,
    isRed: () => services.mineWar.Red, isTouchable: () => services.mineWar.touchEnabled,
  },
  {
    systemId: System.spaceTime, linkId: 5701, isHere: () => platform.checkFuncON(FunctionID.SPACE_TIME),
    isRed: () => services.spaceTime.isShowSpaceTimeRed, isTouchable: () => services.spaceTime.touchEnabled,
    state: () => services.spaceTime.curEntranceStr,
  },
  {
    systemId: System.defense, linkId: 4801, isHere: isFullEdition,
    isRed: () => services.defense.isRed, isTouchable: () => services.defense.touchEnabled,
    state: () => services.defense.entraceDesc,
  },
  {
    systemId: System.gunFight, linkId: 5901, isHere: isFullEdition,
    isRed: () => false, isTouchable: () => services.gunFight.touchEnabled,
    state: () => services.gunFight.entranceDesc,
  },
];

/** The modes that are played among several servers, and what the hall shows of them. */
export const CrossServerUtils = {
  /** The cards that show, in their order. */
  getAllEntrenceInfo(): CrossServerEntrance[] {
    const cards = MODES.map(({ systemId, linkId, isHere, isTouchable, state }): CrossServerEntrance => {
      const { sort = 0, banner = '', reward = '', depicttext = '' } = TableReader.row('open_timeties', systemId) ?? {};
      return {
        sort, systemId, linkId, bgSource: banner, reward, playStr: i18n(depicttext),
        isShow: isHere() && checkSystemOpenCondition(systemId, false, true),
        touchEnabled: isTouchable(),
        isShowCrossIcon: CrossServerUtils.judeIsShowCrossMark(systemId),
        stateStr: checkSystemOpenCondition(systemId, false) ? state?.() ?? '' : '',
      };
    });
    return cards.filter(({ isShow }) => isShow).toSorted((a, b) => a.sort - b.sort);
  },

  getEntranceRed: (systemId: number): boolean => MODES.find((mode) => mode.systemId === systemId)?.isRed() ?? false,

  /** Whether the hall has something that waits. */
  getEntranceAllRed: (): boolean => checkSystemOpenCondition(HALL, false) && MODES.some(({ isRed }) => isRed()),

  /** Whether several servers play a mode together these days: the first rule for this day of the server tells. */
  judeIsShowCrossMark(systemId: number): boolean {
    const rules = (OpenConfig.getOpenConfig(systemId)?.crossrule ?? '').split(',').filter(Boolean);
    const rule = rules.map((id) => OpenConfig.getOpenCrossruleConfig(Number(id))).find((row) => row && isWithin(user.server.openDay, row.date));
    return (rule?.servers ?? 0) > 1;
  },
};
