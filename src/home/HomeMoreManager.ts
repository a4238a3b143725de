import { areAllHere } from '../core/arrival.ts';
import type { MoreEntrance } from '../core/Feature.ts';
import { brought } from '../core/features.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { OpenConfig } from '../core/gates/OpenConfig.ts';
import { singleton } from '../framework/singleton.ts';

/** Everything behind the bottom bar's "more" button: what the features' `entrances` say. */
export class HomeMoreManager {
  get enterance(): ReadonlyMap<number, MoreEntrance> {
    // some come after the first scene
    areAllHere();
    return new Map(Object.entries(brought.entrances).map(([id, entrance]) => (
      [Number(id), { ...entrance, systemId: Number(id), isShow: true }]
    )));
  }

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
