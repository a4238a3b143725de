import { observable } from 'mobx';
import { user } from '../core/user.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';

const DELAY = 500;
const state = observable({ value: 0 });

/** The average attack of the fighting heroes: the strength of the lead character's shots and skills. */
export class HeroAverageAttack {
  static timer = 0;

  /** Asks for a new value; whatever changes in the next half second is in it. */
  static updateHeroAvageAttack(): void {
    if (HeroAverageAttack.timer) return;
    HeroAverageAttack.timer = App.TimerMgr.doTimer(DELAY, 1, HeroAverageAttack.#update, HeroAverageAttack)!;
  }

  static getValue(): number {
    return state.value;
  }

  static #update() {
    HeroAverageAttack.timer = 0;
    // a change of the last moment counts too
    for (const hero of user.hero.fightHeroDatas.values()) hero.refreshAttributes();
    state.value = user.hero.fightAveAttack;
  }
}

onReset(() => {
  HeroAverageAttack.timer = 0;
  state.value = 0;
});
