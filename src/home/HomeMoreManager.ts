import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { OpenConfig } from '../core/gates/OpenConfig.ts';
import { singleton } from '../framework/singleton.ts';
import { arms, deploy, heroarms, heromodule, mecha } from '../growth/moreEntrances.ts';
import { commander, mastery, mercenarytransformation } from '../heroes/moreEntrances.ts';

/** One way to make the army stronger, behind the "more" button. */
export interface MoreEntrance {
  icon: string;
  systemId: number;
  isShow: boolean;
  clickCallBack(): unknown;
  getModel(): { getReddot(): boolean };
}

const ENTRANCES = [commander, arms, mecha, deploy, mastery, heroarms, heromodule, mercenarytransformation];

/** Everything behind the bottom bar's "more" button. */
export class HomeMoreManager {
  readonly enterance = new Map<number, MoreEntrance>(
    ENTRANCES.map((offer) => offer()).map((entrance) => [entrance.systemId, entrance]),
  );

  static getInst(): HomeMoreManager {
    return singleton(HomeMoreManager);
  }

  /** What the player can see by now, in the order in which it opens. */
  getOpenMoreList(): MoreEntrance[] {
    return [...this.enterance.values()]
      .filter(({ systemId, isShow }) => isShow && checkSystemOpenCondition(systemId, false, true))
      .toSorted((a, b) => {
        const [first, second] = [a, b].map(({ systemId }) => OpenConfig.getOpenConfig(systemId)!);
        return first.papersee - second.papersee || first.paper - second.paper || first.id - second.id;
      });
  }

  getReddot(systemId: number): boolean {
    return this.enterance.get(systemId)?.getModel().getReddot() ?? false;
  }

  get isShowCultivateRed(): boolean {
    return this.getOpenMoreList().some(({ systemId }) => this.getReddot(systemId));
  }
}
