import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT } from '../../../engine/events.ts';
import { App } from '../../../framework/App.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import type { HeroVo } from '../../HeroVo.ts';

const HOLD_MS = 200;
/** No finger rests wholly still. */
const SLACK = 8;
const SCALE = 0.8;

export interface HeroChoice {
  hero: HeroVo;
  isChosen: boolean;
  /** Held still for a moment: the hero can be carried. */
  onHold(hero: HeroVo, x: number, y: number): void;
}

export interface CampHeroIconItem extends Skins.CampIconItemSkin {}

/** One of the heroes to choose from: a tap chooses him, holding him picks him up, so does pulling him where the list has nothing to scroll. */
export class CampHeroIconItem extends ListRow<HeroChoice | undefined> {
  readonly #icon = new ItemIconView();
  #finger: { x: number; y: number } | undefined;

  constructor() {
    super();
    this.skinName = 'skins.CampIconItemSkin';
    this.taps = 'tab';
    this.grpIcon.addChild(this.#icon);
    this.on(TOUCH_BEGIN, this.#press, this);
    this.on(TOUCH_MOVE, this.#move, this);
    for (const end of [TOUCH_END, TOUCH_CANCEL, TOUCH_OUT]) this.on(end, this.#release, this);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { hero, isChosen } = this.data;
    const { id, lv, awk, star = 0, quality } = hero;
    this.selImg.visible = isChosen;
    this.#icon.data = {
      itemData: ItemConfig.getData(id), isBottom: true, isClick: false, scale: SCALE,
      extra: { lv, break: awk, star, uid: id, quality },
    };
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#release();
  }

  #press({ stageX: x, stageY: y }: FingerEvent) {
    if (this.#finger) return;
    this.#finger = { x, y };
    App.TimerMgr.doTimer(HOLD_MS, 1, this.#hold, this);
  }

  #move({ stageX, stageY }: FingerEvent) {
    const finger = this.#finger;
    if (!finger || Math.hypot(stageX - finger.x, stageY - finger.y) <= SLACK) return;
    // a list that has nothing to scroll lets him go at once
    const { height, contentHeight } = this.parent as Group;
    if (contentHeight <= height) this.#hold();
    else this.#release();
  }

  #release() {
    this.#finger = undefined;
    App.TimerMgr.remove(this.#hold, this);
  }

  #hold() {
    const { data } = this;
    const finger = this.#finger;
    this.#release();
    if (finger && data) data.onHold(data.hero, finger.x, finger.y);
  }
}
