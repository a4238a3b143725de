import { viewOf } from '../core/views.ts';
import type { FingerEvent } from '../engine/events.ts';
import { TileLayout } from '../engine/layout/layouts.ts';
import { resources } from '../engine/resources/resources.ts';
import { observer } from '../engine/state.ts';
import type { ShadowConfig } from '../framework/views/BaseUiView.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { awaitPicture } from '../framework/views/wholeViews.ts';
import { ListBind } from '../ui/lists/ListBind.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';
import { BottomMoreItem } from './BottomMoreItem.ts';
import { HomeBottomTab } from '../core/kinds/HomeBottomTab.ts';
import { HomeMoreManager } from './HomeMoreManager.ts';
import { HomeViewModel } from './HomeViewModel.ts';

const maxColumn = 4;
const singleW = 74;
const horizontalGap = 6;
const paddingRight = 24;
const MARGIN = 5;
const LEFT_OF_BUTTON = 249;
const HEIGHTS = { one: { ground: 135, list: 85 }, more: { ground: 231, list: 180 } };
const DOWN = 1;

export interface BottomMoreView extends Skins.BottomMoreViewSkin {}

/** The ways to make the army stronger that are open by now. */
@UIDef('skins.BottomMoreViewSkin', Layer.UI_Top)
export class BottomMoreView extends UIView {
  #list: ListBind<BottomMoreItem> | undefined;

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig(): ShadowConfig {
    return { alpha: 0.1 };
  }

  override onShadowTouchClose(event: FingerEvent): void {
    super.onShadowTouchClose(event);
    viewOf('BottomNavigateView')?.tapThrough(event);
  }

  override open({ x }: { x: number; y: number }): void {
    super.open();
    this.updateList();
    this.#list?.itemList.scrollToTop();
    HomeViewModel.getInst().setCurClickId(HomeBottomTab.CULTIVATE);
    this.container.x = x - LEFT_OF_BUTTON;
    // its red dots don't come before its buttons
    for (const { icon } of HomeMoreManager.getInst().getOpenMoreList()) {
      if (!resources.get(icon)) void resources.load(icon).then(awaitPicture(this));
    }
  }

  override close(): void {
    super.close();
    HomeViewModel.getInst().restCurClickId(HomeBottomTab.CULTIVATE);
  }

  /** As wide as its icons, up to a row of four. */
  updateList(): void {
    const count = HomeMoreManager.getInst().getOpenMoreList().length;
    const columns = Math.min(count, maxColumn);
    const { ground, list } = count > maxColumn ? HEIGHTS.more : HEIGHTS.one;
    const width = singleW * columns + horizontalGap * (columns - 1) + paddingRight * 2 + MARGIN;
    Object.assign(this.bgImg, { width, height: ground });
    const size = { width: width - paddingRight * 2, height: list };
    Object.assign(this.itemGrp, size);
    this.#list ??= this.itemGrp.addComponent(ListBind).initialize({
      ...size, render: BottomMoreItem, tileDist: DOWN,
      layout: new TileLayout({ gapH: horizontalGap, gapV: 10, paddingTop: 5 }),
    });
    this.#list.itemList.resetWH(size.width, size.height);
  }

  @observer protected updateView(): void {
    this.#list?.setListData(HomeMoreManager.getInst().getOpenMoreList());
  }
}
