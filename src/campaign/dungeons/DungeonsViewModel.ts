import { computed } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { routeOver } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

const System = { trials: 54, area: 42, mines: 88 } as const;
export const AREA = 4501;
const HALL = 3702;
const Text = { opensIn: 2815, left: 1991 } as const;

/** A mode that the hall leads to. */
export interface DungeonCard {
  sort: number;
  background: string;
  systemId: number;
  link: number;
  /** Possible rewards: "1:50;2:20000". */
  itemsStr: string;
  rule: string;
  reddot: () => boolean;
  isOpen: boolean;
  isVerDis: boolean;
  /** Milliseconds to count down, and the text around them. */
  remaT?: number;
  i18?: number;
}

const trialsRed = () => services.braveTrials.hallRed;

/** The modes behind the hall of the dungeons. */
export class DungeonsViewModel extends ViewModel {
  static getInstance = (): DungeonsViewModel => singleton(DungeonsViewModel);

  @computed get reddot(): boolean {
    return trialsRed() || services.forbidArea.forbidAllReds || services.localMineWar.Red;
  }

  /** Whether a reward waits, and not only a fight. */
  @computed get isGift(): boolean {
    const { forbidArea, localMineWar } = services;
    return (forbidArea.judeForbidIsOpen && forbidArea.isGift) || (localMineWar.Red && localMineWar.store.package.length > 0);
  }

  backTo = (mode: number): Promise<void> => routeOver(HALL, mode);

  /** The cards that show, in their order. */
  loadData(): DungeonCard[] {
    const { remaT = 0, nextOpenRemaT = 0 } = user.forbidArea;
    const cards = [
      this.#card(System.trials, 5401, trialsRed, checkSystemOpenCondition(System.trials, false)),
      {
        ...this.#card(System.area, AREA, () => services.forbidArea.forbidAllReds, services.forbidArea.judeForbidIsOpen),
        remaT: remaT > 0 ? remaT : nextOpenRemaT, i18: nextOpenRemaT > 0 ? Text.opensIn : Text.left,
      },
      this.#card(System.mines, 3202, () => services.localMineWar.Red, checkSystemOpenCondition(System.mines, false, true)),
    ];
    return cards.filter(({ isVerDis }) => isVerDis).toSorted((a, b) => a.sort - b.sort);
  }

  #card(systemId: number, link: number, reddot: () => boolean, isOpen: boolean): DungeonCard {
    const { sort = 0, background = '', reward = '', depicttext = '' } = TableReader.row('open_duplicall', systemId) ?? {};
    return { sort, background, systemId, link, itemsStr: reward, rule: i18n(depicttext), reddot, isOpen, isVerDis: checkSystemOpenCondition(systemId, false, true) };
  }
}
