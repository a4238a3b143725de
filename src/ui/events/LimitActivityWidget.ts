import { observable, runInAction } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { singleton } from '../../framework/singleton.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import { ListBind } from '../lists/ListBind.ts';
import { LimitActivityItem, LimitState, type LimitEntry } from './LimitActivityItem.ts';

const SYSTEM = 96;
/** Its legion chooses the hour. */
const LEGION_WAR = 5801;
const SIZE = { minW: 32, itemW: 105, gap: 5, itemGrpLeft: 40, itemGrpRight: 13 };
const SPEED = 200;
/** It lies over buildings and enemies: when it has unfolded by itself and been read, it folds again. */
const READ_MS = 6000;
const ARROW = { folded: { scaleX: 1, x: 9 }, unfolded: { scaleX: -1, x: 28 } };

/** Its next start today, or the first one of tomorrow. */
function startOf(id: number): string {
  const { link, time } = TableReader.row('dragon_limitedactivities', id)!;
  const { ah } = link === LEGION_WAR ? user.legionWar : {};
  if (ah) return `${ah}:00`;
  const starts = time.split(';').map((run) => run.split('|')[0]);
  return starts.find((start) => start > DateUtils.getFormatBySecond8(user.server.now)) ?? starts[0];
}

/** What the last strip has shown: base and battle have one each, and the player need not see the same twice. */
class Shown {
  states = '';
}

export interface LimitActivityWidget extends Skins.LimitActivityWidgetSkin {}

/** A strip at the screen's edge with the campaign's limited activities. It folds away. */
export class LimitActivityWidget extends BaseWidget {
  /** Width of the unfolded strip. */
  computerW = 0;
  isVisible = false;
  /** There is something to see. When does it unfold: at once, in its turn, or never by itself? A dot tells as long as something runs. */
  unfoldsBy: (unfold: () => unknown) => unknown = (unfold) => unfold();
  #list: ListBind<LimitActivityItem> | undefined;
  #shown = '';
  #hasNews = false;
  readonly #isRunning = observable.box(false);

  /** Once, when it has its skin. */
  init(): void {
    this.clickGrp.addComponent(Click).trigger = () => this.click();
    // the screen ends right behind the handle
    Object.assign(this.clickGrp.addComponent(Reddot), { right: 6, isGift: () => false, listener: () => this.#isRunning.get() });
    this.close();
  }

  /** The states by the ids of the activities. It unfolds when there is something to see. */
  update(states: Readonly<Record<string, number>> | undefined): void {
    const entries = Object.entries(states ?? {}).map(([id, state]): LimitEntry => ({ id: Number(id), state, start: startOf(Number(id)) }));
    this.visible = entries.length > 0 && checkSystemOpenCondition(SYSTEM, false);
    // the states are told often, and rarely change: who has folded it keeps it folded
    const shown = this.visible ? JSON.stringify(entries) : '';
    if (shown === this.#shown) return;
    this.#shown = shown;
    if (!this.visible) return;
    const { minW, itemW, gap, itemGrpLeft, itemGrpRight } = SIZE;
    const width = entries.length * (itemW + gap) - gap;
    this.computerW = itemGrpLeft + width + itemGrpRight;
    this.width = this.isVisible ? this.computerW : minW;
    this.itemGrp.width = width;
    this.#list ??= this.itemGrp.addComponent(ListBind).initialize({
      render: LimitActivityItem, renderSkin: 'skins.LimitActivityItemSkin', layout: new HorizontalLayout({ gap, paddingLeft: gap }),
    });
    this.#list.itemList.setNoScoller();
    this.#list.setListData(entries);
    App.TimerMgr.doFrame(1, 1, this.show, this);
    const isRunning = entries.some(({ state }) => state === LimitState.RUNNING);
    runInAction(() => this.#isRunning.set(isRunning));
    const isOn = isRunning || services.open.getRedBySystemId(SYSTEM);
    this.#hasNews = isOn && !this.isVisible && singleton(Shown).states !== shown;
    if (this.#hasNews) this.unfoldsBy(this.#unfold);
  }

  click(): void {
    App.TimerMgr.remove(this.#foldAgain, this);
    this.isVisible = !this.isVisible;
    this.show();
    // who folds it has seen it
    if (!this.isVisible) services.open.checkOpenRedBySystemId(SYSTEM);
  }

  show(): void {
    stopTweens(this);
    const glide = tween<LimitActivityWidget>(this).to({ width: this.isVisible ? this.computerW : SIZE.minW }, SPEED);
    // what it holds leaves with the handle
    if (!this.isVisible) {
      glide.call(() => this.#draw());
      return;
    }
    singleton(Shown).states = this.#shown;
    this.#hasNews = false;
    this.#draw();
  }

  /** By itself. False: the player has seen it meanwhile, or is elsewhere. */
  readonly #unfold = (): boolean => {
    if (!this.#hasNews || !this.visible) return false;
    this.isVisible = true;
    this.show();
    App.TimerMgr.doTimer(READ_MS, 1, this.#foldAgain, this);
    return true;
  };

  #foldAgain() {
    this.isVisible = false;
    this.show();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.close();
  }

  close(): void {
    App.TimerMgr.remove(this.#foldAgain, this);
    stopTweens(this);
    this.isVisible = false;
    this.width = SIZE.minW;
    this.#draw();
  }

  #draw() {
    Object.assign(this.arrowImg, this.isVisible ? ARROW.unfolded : ARROW.folded);
    this.itemGrp.visible = this.bgImg.visible = this.isVisible;
  }
}
