import { greyFilter, scaleColours, tint } from '../boot/colourFilters.ts';
import { LoginUtil } from '../boot/LoginUtil.ts';
import { layerViews } from '../core/layerViews.ts';
import { Container } from '../engine/display/Container.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { ENDED, PROPERTY, TOUCH_TAP } from '../engine/events.ts';
import type { Group } from '../engine/components/Group.ts';
import { Label } from '../engine/text/Label.ts';
import { TileLayout, VerticalLayout } from '../engine/layout/layouts.ts';
import { PushButton } from '../engine/components/PushButton.ts';
import { List } from '../engine/components/List.ts';
import { now } from '../engine/loop.ts';
import type { Scroller } from '../engine/scrolling/Scroller.ts';
import { tween } from '../engine/animation/tweens.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { PARAM_TIMEOUT, SocketClient } from '../framework/network/SocketClient.ts';
import { singleton } from '../framework/singleton.ts';
import { isAtEnd } from './lists/isAtEnd.ts';
import { objReset, removeAllEvents } from './objReset.ts';

/** What `setNewImg` adds to a control. */
interface Marked {
  newImg?: UiImage;
  newLabel?: Label;
}

/** The number's box is as large as the mark. */
const NEW_MARK = { source: 'zr_img_hd_png', top: -7, right: -7, textSize: 12, size: 30, highest: 99 };

function doNothing() {}

/** Small display chores of all views. */
export class UIUtils {
  static readonly commonDlgWidth = 580;
  static readonly btnTabSize = { width: 130, height: 66 };
  static readonly firstTabFont = { normal: '#FFF0C8', selected: '#6b5945', size: 24 };

  /** One filter for all that is grey. */
  static readonly GrayMatrixFilter = greyFilter;

  /**
   * Grey, or tinted when a colour is given. Off clears whatever filters the object has. A button that knows how it looks
   * when it can't be used shows that: a grey filter makes gold so light that it seems to wait for a tap.
   */
  static setGrayFilter(object: DisplayObject, on: boolean, colour?: number): void {
    if (object instanceof PushButton && object.hasLook('done')) {
      object.isOff = on && !colour;
      on &&= Boolean(colour);
    }
    object.filters = on ? [colour ? tint(colour) : UIUtils.GrayMatrixFilter] : undefined;
  }

  static setImageColor(object: DisplayObject, colour: number): void {
    object.filters = [tint(colour)];
  }

  /** Lighter or darker by a rate, grey without one. */
  static setSaturaRate(object: DisplayObject, on: boolean, rate?: number): void {
    object.filters = on ? [rate ? scaleColours(rate, rate, rate) : UIUtils.GrayMatrixFilter] : undefined;
  }

  /** The usual way to show a button that can't be used: grey, and deaf. */
  static setBtnTouchEnable(button: DisplayObject, enabled: boolean): void {
    UIUtils.setGrayFilter(button, !enabled);
    button.touchEnabled = enabled;
  }

  /** Grey but tappable, so that its handler can say why it can't be used. False: neither. */
  static setBtnTouchEnable2(button: DisplayObject, flag: boolean): void {
    UIUtils.setGrayFilter(button, flag);
    button.touchEnabled = flag;
  }

  /** The button shrinks a little while it is pressed. `emptyTap` makes it hear taps, which then sound. */
  static setBtnEffect(button: DisplayObject, on = true, emptyTap = false): void {
    LoginUtil.setBtnEffect(button, on);
    if (!on) button.remove(TOUCH_TAP, doNothing, UIUtils);
    else if (emptyTap) button.on(TOUCH_TAP, doNothing, UIUtils);
  }

  /** The red mark at a control's corner, with a number on it if one is given. */
  static setNewImg(
    show: boolean, control: Container & Marked, count?: number, top?: number, right?: number, scale?: number,
  ): void {
    const text = count === undefined ? undefined : String(Math.min(count, NEW_MARK.highest));
    if (!show) {
      UIUtils.setObjectVisible(false, control.newImg, control.newLabel);
      return;
    }
    if (!control.newImg) UIUtils.#addMark(control, text, top, right);
    const { newImg, newLabel } = control;
    newImg!.visible = true;
    if (scale) Object.assign(newImg!, { scaleX: scale, scaleY: scale });
    if (newLabel) Object.assign(newLabel, { visible: text !== undefined, text });
  }

  /** The group's children jump one after the other, without end. */
  static CommImgEff1(group: Group, offset: number, duration: number): void {
    group.visible = true;
    const jump = (index: number) => {
      const child = group.getChildAt(index) ?? group.getChildAt(0);
      if (!child) return;
      tween(child).to({ y: offset }, duration).to({ y: 0 }, duration).call(() => jump((index + 1) % group.numChildren));
    };
    jump(0);
  }

  /** Marks a method that drops calls which come too soon after the last accepted one. */
  static limiter(ms: number) {
    return <T extends object, A extends unknown[], R>(
      method: (this: T, ...values: A) => R, _context: ClassMethodDecoratorContext<T>,
    ) => {
      const accepted = new WeakMap<T, number>();
      return function (this: T, ...values: A): R {
        const time = now();
        if (time - (accepted.get(this) ?? -Infinity) <= ms) return undefined as R;
        accepted.set(this, time);
        return method.apply(this, values);
      };
    };
  }

  /**
   * Marks a method that drops calls which come while the last one is under way: for a choice of several buttons, too, each of
   * which then shows that it waits. After a lost reply it is under way until the client knows what became of it.
   */
  static oneAtATime<T extends object, A extends unknown[]>(
    method: (this: T, ...values: A) => Promise<void>, _context: ClassMethodDecoratorContext<T>,
  ) {
    const busy = new WeakMap<T, Promise<void>>();
    return async function (this: T, ...values: A): Promise<void> {
      const underWay = busy.get(this);
      if (underWay) {
        singleton(SocketClient).waitsFor(underWay);
        await underWay;
        return;
      }
      let free = () => {};
      busy.set(this, new Promise((done) => {
        free = () => {
          busy.delete(this);
          done();
        };
      }));
      let known: Promise<void> | undefined;
      try {
        await method.apply(this, values);
      } catch (error) {
        // the button that has asked hears of it at once, and shows that it waits on
        if (error === PARAM_TIMEOUT) known = singleton(SocketClient).caughtUp();
        throw error;
      } finally {
        if (known) void known.then(free);
        else free();
      }
    };
  }

  /** Brings a list that is scrolled past an end back to it. */
  static listAutoSort(list: DisplayObject): void {
    if (!(list instanceof List)) return;
    list.scrollV = Math.max(0, Math.min(list.scrollV, list.contentHeight - list.height));
    list.scrollH = Math.max(0, Math.min(list.scrollH, list.contentWidth - list.width));
  }

  /** Ends a drag as if the finger were lifted: the content flies on and settles. */
  static scrollerFinish(scroller: Scroller): void {
    const { viewport, touchH, touchV } = scroller;
    scroller.movedByTouch = false;
    if (!viewport) return;
    if (touchH.isStarted()) touchH.finish(viewport.scrollH, viewport.contentWidth - viewport.width);
    if (touchV.isStarted()) touchV.finish(viewport.scrollV, viewport.contentHeight - viewport.height);
  }

  /** Calls back whenever the group is scrolled to its bottom. */
  static setGroupBottomCallback(group: Group, add = true, callback: () => void, owner?: unknown): void {
    group.remove(PROPERTY, UIUtils.rollEvent, UIUtils);
    group.remove(ENDED, callback, owner);
    if (!add) return;
    group.on(PROPERTY, UIUtils.rollEvent, UIUtils);
    group.on(ENDED, callback, owner);
  }

  static rollEvent({ data, currentTarget }: { data?: unknown; currentTarget?: unknown }): void {
    const { layout, scrollV, height, contentHeight } = currentTarget as Group;
    const isVertical = layout instanceof VerticalLayout || layout instanceof TileLayout;
    if (data !== 'scrollV' || !isVertical || scrollV <= 0 || !isAtEnd(scrollV, height, contentHeight)) return;
    (currentTarget as Group).dispatchEventWith(ENDED);
  }

  static getChildsByName(container: Container | undefined, name: string): DisplayObject[] {
    return (container?.children ?? []).filter((child) => child.name === name);
  }

  static setObjectVisible(visible: boolean, ...objects: (DisplayObject | undefined)[]): void {
    for (const object of objects) if (object) object.visible = visible;
  }

  /** Closes all views of a layer. */
  static closeFullView(layer: string): void {
    layerViews.clearLayerChildren(layer);
  }

  static readonly removeAllEvents = removeAllEvents;
  static readonly objReset = objReset;

  static #addMark(control: Container & Marked, text: string | undefined, top = NEW_MARK.top, right = NEW_MARK.right) {
    const { source, textSize, size } = NEW_MARK;
    control.newImg = control.addChild(Object.assign(new UiImage(source), { top, right, touchEnabled: false }));
    if (text === undefined) return;
    control.newLabel = control.addChild(Object.assign(new Label(text), {
      size: textSize, width: size, height: size, top, right, textAlign: 'center', verticalAlign: 'middle', touchEnabled: false,
    }));
  }
}
