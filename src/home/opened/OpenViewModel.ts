import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { byTheWay } from '../../core/socket.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { callLater, now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

const URGENT = 1;
/** Between two rows of new systems. */
const LATER_MS = 30_000;

/** Tells the player which systems have opened, and takes their red marks off when they visit them. */
export class OpenViewModel extends ViewModel {
  /** A tutorial runs in which no new systems are told. */
  isHide = false;
  #notBefore = 0;

  static getInst(): OpenViewModel {
    return singleton(OpenViewModel);
  }

  checkOpenPop(): void {
    const isInPlace = [SceneId.HOME, SceneId.IDLE].includes(App.SceneMgr.getCurrScene() as never);
    if (user.open.ap.length && now() >= this.#notBefore && isInPlace && !this.isHide) void openView('OpenPopView');
  }

  /** Enough was told for now. */
  checkLater(): void {
    this.#notBefore = now() + LATER_MS;
    App.TimerMgr.doTimer(LATER_MS, 1, this.#goOn, this);
  }

  /** Timers count from the last frame: this one may come a little early. */
  #goOn() {
    this.#notBefore = 0;
    this.checkOpenPop();
  }

  getRedBySystemId(system: number): boolean {
    return user.open.sr.get(system) === 1;
  }

  cancelOpenRed(system: number): void {
    byTheWay(() => user.open.cancelOpenRed(system));
  }

  /** The player goes to a place of a system. What the place does comes first. */
  checkOpenRed(place: number): void {
    const link = TableReader.row('open_linksystem', place);
    if (link) this.checkOpenRedBySystemId(link.system_id);
  }

  checkOpenRedBySystemId(system: number): void {
    callLater(() => {
      if (OpenConfig.getOpenConfig(system)?.daily === 1 && this.getRedBySystemId(system)) this.cancelOpenRed(system);
    }, this);
  }

  /** The tutorial has come to another step, or to its end. */
  updateShowByGuide(step?: { team: number }): void {
    this.isHide = step !== undefined && Number(services.guideConfig.getGuideData(step.team)?.priority) === URGENT;
    if (!this.isHide) this.checkOpenPop();
  }
}
