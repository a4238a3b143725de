import type { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { upFrom } from '../../engine/display/hits.ts';
import { callLater, now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { EngineExtension } from '../../framework/behaviors/EngineExtension.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { SocketClient } from '../../framework/network/SocketClient.ts';
import { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { beginErrand } from '../../framework/place.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonListBase, type ListProps, type RowOrder } from './CommonListBase.ts';
import { keysOf } from './TakenRow.ts';

type Selected = (item: any, index: number) => void;
/** What rows of a class show. */
type DataOf<Row extends ListRow> = Row['data'];
/** Fields that the rows don't know, but for the `id` by which they are known again: a misspelt one would show nothing. */
type Unknown<One, Data> = One extends unknown ? Exclude<keyof One, keyof NonNullable<Data> | 'id'> : never;
type Known<One, Data> = [Unknown<One, Data>] extends [never] ? unknown : { [Field in Unknown<One, Data>]?: 'the rows of this list have no such field' };

/** So long after a reply, its window has given the list what came with it. */
const DRAWN_MS = 100;

/**
 * Makes its owner, an empty group of a skin, a scrolling list:
 *
 *   group.addComponent(ListBind).initialize({ width, height, render: TaskRow, layout }).setListData(tasks);
 */
export class ListBind<Row extends ListRow> extends Behavior {
  #selected: Selected | undefined;
  #itemList: CommonListBase | undefined;
  #nothing: readonly DisplayObject[] = [];
  #waits = false;
  #listData: readonly any[] = [];
  /** The same rows in the order in which they came. */
  #given: readonly any[] = [];
  #inOrder: RowOrder | undefined;
  #keepsOrder = false;
  /** The rows that keep their places until the window closes, by their keys. */
  #places: unknown[] | undefined;
  /** While it is empty, and its rows may be on their way. */
  #wait: Wait | undefined;
  #isKnownEmpty = false;
  /** What the list has been about since it opened. */
  #subject: { is: unknown } | undefined;

  /** The list itself: scrolling, arrows and callbacks. */
  get itemList(): CommonListBase {
    return this.#itemList!;
  }

  /** A second call only changes the callback. */
  initialize<Of extends ListRow = ListRow>(props: ListProps<Of>, selected?: Selected): ListBind<Of> {
    this.#selected = selected;
    if (!this.#itemList) {
      this.#inOrder = props.render?.inOrder;
      this.#nothing = props.nothing ?? [];
      this.#waits = Boolean(props.waits);
      this.#keepsOrder = Boolean(props.keepsOrder);
      const list = new CommonListBase(this.#following(props));
      list.open();
      list.setSelectHandler((item, index) => {
        if (!this.#selected) return;
        // what a row asks the server for is a wish as a button's is
        beginErrand();
        this.#selected(item, index);
      });
      this.#itemList = list;
    }
    if (this.$owner.stage) this.onEnable();
    return this as unknown as ListBind<Of>;
  }

  /** Shown in this frame; off the stage, when the owner comes back. */
  setListData<One extends DataOf<Row>>(list: readonly One[] & readonly Known<One, DataOf<Row>>[]): this {
    this.#given = this.#inOrder?.(list) ?? list;
    this.#listData = this.inPlace(this.#given);
    this.#refresh();
    return this;
  }

  /**
   * Where the player finds the list when it opens, and when it comes to be about something else: another tab, another
   * hero. With any other redraw it stays where they have scrolled it, and rows that keep their places do.
   */
  startAt(index: number, subject?: unknown, perLine?: number): this {
    const isSame = this.#subject?.is === subject && this.#subject !== undefined;
    if (isSame || !this.#itemList || !this.#listData.length) return this;
    this.#subject = { is: subject };
    this.#listData = this.#given;
    this.#places &&= keysOf(this.#given);
    if (index > 0) this.#itemList.startAt(index, perLine);
    else this.#itemList.scrollToTop();
    return this;
  }

  /** One more at the end; the rows that are there stay as they are. */
  addListData(item: any): this {
    this.#listData = [...this.#listData, item];
    if (!this.isEnabled) return this;
    callLater(() => {
      this.#itemList?.extendList(this.#listData);
      this.#tellEmpty();
    }, this);
    return this;
  }

  override onEnable(): void {
    super.onEnable();
    const list = this.#itemList;
    if (!list) return;
    if (upFrom(this.$owner).some((object) => object instanceof BaseUiView && object.isOpening)) this.#places = undefined;
    list.initList();
    if (!list.parent) (this.$owner as Container).addChild(list);
    this.#refresh();
  }

  override onDisable(): void {
    super.onDisable();
    this.#itemList?.reset();
    this.#subject = undefined;
    // who turns to another page of the window and back finds what is for sale where it was
    if (!this.#isShelf(this.#listData)) this.#places = undefined;
    this.#forgetEmpty();
    if (!this.$owner.parent) this.$owner.removeComponent(ListBind);
  }

  override onDestroy(): void {
    const list = this.#itemList;
    this.#itemList = this.#selected = undefined;
    if (!list) return;
    EngineExtension.instance.uninstall(list);
    list.close();
    list.removeSelf();
  }

  /** A list that is given the very size of its group goes on following it: tall phones give groups more room. */
  #following(props: ListProps): ListProps {
    const { width, height } = this.$owner;
    return {
      ...props,
      width: props.width === width ? undefined : props.width, height: props.height === height ? undefined : props.height,
    };
  }

  /**
   * The rows as they lie. Nothing slides under a finger: a list in which something is for sale or is taken keeps its order while it is
   * open. What comes for a row that has left stands in its place.
   */
  inPlace<One>(list: readonly One[]): readonly One[] {
    if (this.#itemList?.isTaking) this.#places ??= keysOf(this.#listData);
    else if (this.#isShelf(list)) this.#places ??= [];
    if (!this.#places) return list;
    const rows = new Map(keysOf(list).map((key, i) => [key, list[i]]));
    const fresh = [...rows.keys()].filter((key) => !this.#places!.includes(key));
    const kept = this.#places.map((key) => (rows.has(key) ? key : fresh.shift())).filter((key) => rows.has(key));
    this.#places = [...kept, ...fresh];
    return this.#places.map((key) => rows.get(key)!);
  }

  #isShelf(list: readonly any[]) {
    return this.#keepsOrder || list.some((row) => row?.price);
  }

  #refresh() {
    if (!this.#itemList || !this.isEnabled) return;
    callLater(() => {
      this.#itemList?.refreshList(this.#listData);
      this.#tellEmpty();
    }, this);
  }

  #tellEmpty() {
    if (this.#listData.length) this.#forgetEmpty();
    else if (!this.#waits) this.#isKnownEmpty = true;
    else if (!this.#isKnownEmpty && !this.#wait) this.#awaitRows();
    for (const part of this.#nothing) part.visible = this.#isKnownEmpty;
  }

  /** Nothing is there when all has come that its window has asked for, and there still are no rows. What got lost may have brought some. */
  #awaitRows() {
    const socket = singleton(SocketClient);
    const since = now();
    const wait = new Wait(this.$owner, true);
    this.#wait = wait;
    const replies = App.TimerMgr.nextFrame().then(() => Promise.allSettled(socket.asked)).then(() => App.TimerMgr.sleep(DRAWN_MS));
    wait.for(replies);
    void replies.then(() => {
      if (this.#wait !== wait) return;
      this.#wait = undefined;
      if (socket.lostAt >= since) return;
      this.#isKnownEmpty = true;
      this.#refresh();
    });
  }

  #forgetEmpty() {
    this.#wait?.end();
    this.#wait = undefined;
    this.#isKnownEmpty = false;
  }
}
