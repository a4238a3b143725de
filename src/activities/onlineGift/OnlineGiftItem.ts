/*
 * Draws one gift as a list row and handles the tap on it. The view model's state for the gift
 * decides the look: ring and ready ground while it can be claimed, a half-faded icon and a mark
 * once it is claimed, no tap area before its time. The row asks for the state anew at each drawing
 * and tap and keeps no copy.
 */
import { Effects } from '../../core/clips/Effects.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { route } from '../../core/route.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { OnlineGiftConfig } from './OnlineGiftConfig.ts';
import type { OnlineGift } from './OnlineGiftModel.ts';
import { OnlineGiftState, OnlineGiftViewModel } from './OnlineGiftViewModel.ts';

const RING = { x: -20, y: -20, scaleX: 0.9, scaleY: 0.9, source: 'djtx_mc_raoquan' };
const GROUND = { ready: 'com_bg_panel_ready_png', plain: 'com_bg_panel_png' };
const ITEM_DETAIL = 20000;

export interface OnlineGiftItem extends Skins.onlineGiftItemSkin {}

/** A gift, and how long the player must be online for it. */
export class OnlineGiftItem extends ListRow<OnlineGift> {
  /** What the gift is: the tutorial looks for a certain hero. */
  heroVo: ItemRow | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpClick.addComponent(Click).trigger = () => this.#tapped();
    Object.assign(this.grpClick.addComponent(Effects), RING, { listener: () => this.#state() === OnlineGiftState.NOTGET });
  }

  protected override dataChanged(): void {
    const { totalgift = '', name = '' } = OnlineGiftConfig.getConfigById(this.data.id) ?? {};
    // A totalgift of "1021:2" gives item 1021 and count 2, both still strings.
    const [item, count] = totalgift.split(':');
    const state = this.#state();
    this.heroVo = ItemConfig.getData(item);
    this.icon.updatData({ itemData: this.heroVo, count, isBottom: true });
    this.icon.alpha = state === OnlineGiftState.HASGET ? 0.5 : 1;
    this.imgGround.source = state === OnlineGiftState.NOTGET ? GROUND.ready : GROUND.plain;
    this.hasGetImg.visible = state === OnlineGiftState.HASGET;
    // State 0, too early, and undefined, no table row, both hide the tap area, so a tap can't send
    // a claim for them.
    this.grpClick.visible = Boolean(state);
    this.grpClick.taps = state === OnlineGiftState.NOTGET ? 'claim' : 'once';
    this.progressLb.text = name;
  }

  #state() {
    // Before the row has its data there is no state, so the ring's listener can ask at any time.
    return this.data && OnlineGiftViewModel.getInst().getTaskState(this.data.id);
  }

  #tapped(): unknown {
    // A claimed gift shows its item's details; otherwise the tap is a claim.
    if (this.#state() === OnlineGiftState.HASGET) return route(ITEM_DETAIL, { data: this.heroVo });
    return OnlineGiftViewModel.getInst().getOnlineGiftReq(this.data.id);
  }
}
