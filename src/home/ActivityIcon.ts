import type { EntranceFacade } from '../activities/framework/ActivityConfig.ts';
import { DateUtils } from '../core/values/DateUtils.ts';
import { MCComponent } from '../core/clips/MCComponent.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { Component } from '../engine/components/Component.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { onReset } from '../engine/reset.ts';
import { resources } from '../engine/resources/resources.ts';
import { observer, react } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../framework/behaviors/ObserverBehavior.ts';
import { sizeDot } from '../framework/behaviors/Reddot.ts';

const RING = 'rktx_mc_raoquan';
const RING_PLACE = { x: -33, y: -28 };
const CLOCK = 1;

/** Its dot and its time don't hang in the air before its picture is there. */
export function showWithPicture(icon: DisplayObject, picture: string): void {
  icon.alpha = resources.get(picture) ? 1 : 0;
  if (!icon.alpha) void resources.load(picture).then(() => (icon.alpha = 1));
}

const modelsOf = (entrance: number) => services.activityView.getUnityActivities(entrance).map((id) => user.activity.models[id]!);
export const isEntranceRed = (entrance: number): boolean => modelsOf(entrance).some((model) => model.reddot());
/** Whether something free waits behind it, and not only news. */
export const isEntranceGift = (entrance: number): boolean => modelsOf(entrance).some(({ isGift }) => isGift);

export interface ActivityIcon extends Skins.ActivityIconSkin {}

/** The entrance of an activity, with its red dot and the time that is left. */
export class ActivityIcon extends Component {
  /** Those that no column shows. */
  static _pools: ActivityIcon[] = [];

  data: EntranceFacade | undefined;
  /** The ring of light around it. */
  mc: MCComponent | undefined;
  #stops: (() => void)[] = [];

  constructor() {
    super();
    this.skinName = 'skins.ActivityIconSkin';
    this.addComponent(ObserverBehavior);
    Object.assign(this.addComponent(Click), {
      clickEffectOn: true, trigger: () => services.activity.enterActivity(this.data!.enterId),
    });
  }

  static create(facade: EntranceFacade): ActivityIcon {
    const icon = ActivityIcon._pools.pop() ?? new ActivityIcon();
    icon.resume(facade);
    return icon;
  }

  static release(icon: ActivityIcon): void {
    if (ActivityIcon._pools.includes(icon)) return;
    icon.#unfollow();
    ActivityIcon._pools.push(icon);
  }

  getEnterData(): EntranceFacade | undefined {
    return this.data;
  }

  resume(facade: EntranceFacade): void {
    this.data = facade;
    // a folded column may have hidden it
    this.visible = this.inLayout = true;
    this.iconDisplay.source = facade.icon;
    showWithPicture(this, facade.icon);
    this.#unfollow();
    this.#stops = [
      react(() => isEntranceRed(facade.enterId), (red) => this.#showRed(red)),
      react(() => isEntranceGift(facade.enterId), (isGift) => sizeDot(this.iconReddot, isGift)),
    ];
    this.updateCountDown();
  }

  @observer updateCountDown(): void {
    const seconds = this.data ? services.activityView.getEnterIconTime(this.data.enterId) : 0;
    this.timeGrp.visible = seconds > 0;
    this.timeTxt.text = DateUtils.formatByType(seconds * 1000, CLOCK);
  }

  #unfollow() {
    for (const stop of this.#stops.splice(0)) stop();
  }

  #showRed(red: boolean) {
    this.iconReddot.visible = red;
    MCComponent.release(this.mc);
    this.mc = undefined;
    if (!red || !TableReader.row('activity_entrance', this.data!.enterId)?.effect) return;
    this.mc = MCComponent.obtain(RING, -1);
    this.addChildAt(Object.assign(this.mc.movieClip, RING_PLACE), 0);
  }
}

onReset(() => {
  ActivityIcon._pools = [];
});
