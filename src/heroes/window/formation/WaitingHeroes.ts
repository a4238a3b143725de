import { fillGaps } from '../../../ui/lists/fillGaps.ts';
import type { HeroVo } from '../../HeroVo.ts';

/** The heroes beside a formation, who don't fight. As long as the list shows one camp, each stays where players have found him. */
export class WaitingHeroes {
  #heroes: readonly HeroVo[] = [];
  #camp = 0;

  show(camp: number, heroes: readonly HeroVo[]): readonly HeroVo[] {
    this.#heroes = fillGaps(camp === this.#camp ? this.#heroes : [], heroes, ({ id }) => id);
    this.#camp = camp;
    return this.#heroes;
  }

  clear(): void {
    this.#heroes = [];
  }
}
