/*
 * Works out what the bag shows from the player's data in user and the item tables: what fragments
 * make, where an item comes from, which tabs light a dot and how many keys videos still bring.
 * Views share one instance. The dots are computed from flags in user, and looking at a page marks
 * its things through setIsClick. The heroes that can be composed are state of their own: one
 * method loads the list whole, one adds to it and one thins it out, and a counter tells observers
 * when to look at it again.
 */
import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { isCloseVideo } from '../../core/gates/edition.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { type BoxOption, optionsOf } from '../../core/items/boxes.ts';
import { type BagItemVo, BagPage, ItemButton, type ItemCount, type ItemRow, ItemType } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableParse } from '../../core/tables/TableParse.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Group } from '../../engine/components/Group.ts';
import type { Container } from '../../engine/display/Container.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { noted } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { singleton } from '../../framework/singleton.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { BagPlace } from './BagView.ts';

/** What a fragment makes, and how. */
export interface ComposeInfo {
  item: ItemRow;
  /**
   * Fragments that go into one piece.
   */
  composeRate: number;
  /**
   * Whole pieces that the held fragments yield; what is left over doesn't count.
   */
  max: number;
  desc: string;
  /**
   * Fragments of different kinds are turned in through different calls; the closure hides which,
   * so a caller hands over just id and count.
   */
  request(id: number, count: number): Promise<unknown>;
}

/**
 * Values of a fragment row's child field, which tells the kinds of fragments apart.
 */
const Child = { hero: 1, heroArms: 6 } as const;
const REMINDER_MS = 1000;
const Text = { noVideos: 2771, noTickets: 7662 } as const;
const LINK = { textColor: '#54C06E', size: 24 };

/**
 * A missing or empty text gives an empty list, where split alone would give one empty entry and
 * thus a nameless tab or link.
 */
const children = (text: string | undefined) => (text ? text.split(';') : []);

/** What the bag's screens and pop-ups show of the bag. */
export class BagViewModel {
  /**
   * The number itself means nothing: raising it makes whoever has read it in an observer run
   * again.
   */
  @observable accessor _composeObserver = 0;
  @noted('composeObserver') accessor heroComposeList: ItemRow[] = [];
  /** Fragments whose reminder has slid in. */
  readonly heroComposeMap = new Map<number, boolean>();
  isShowHcMini = true;
  bagSel: number | undefined;
  propSel: number | undefined;
  fragmentSel: number | undefined;

  static getInst(): BagViewModel {
    return singleton(BagViewModel);
  }

  get composeObserver(): number {
    return this._composeObserver;
  }

  /**
   * Has to follow a change of heroComposeList, at once or by timer, so that readers of the counter
   * find the new list.
   */
  @action composeNotify(): void {
    this._composeObserver++;
  }

  // --- compose and boxes ---

  parseCompose(fragment: ItemRow, held: string): ComposeInfo {
    // For equipment and hero arms this is the id of the thing made; the item branch takes its
    // target from param instead.
    const target = fragment.herocheck ?? 0;
    // Rounds down to whole pieces: 25 held at a rate of 10 give a max of 2.
    const plan = (item: ItemRow & { compose?: number }, rate: number, desc = '') =>
      ({ item, composeRate: rate, max: Math.floor(Number(held) / rate), desc });
    // The fragment's button decides which table describes the result and which request makes it.
    if (fragment.button === ItemButton.equipment) {
      const item = services.equipConfig.of(target)!;
      return { ...plan(item, item.compose, item.description), request: (id, count) => user.equip.compose(id, count) };
    }
    if (fragment.button === ItemButton.item) {
      // The param holds the rate first and the id of the result second: "10,1001" makes one item
      // 1001 out of 10 fragments.
      const [rate, id] = TableParse[','](fragment.param)!;
      const item = ItemConfig.getData(id)!;
      return { ...plan(item, rate, item.desc), request: (useId, count) => user.bag.useItemRequest(useId, count) };
    }
    if (fragment.button === ItemButton.heroArms) {
      const item = services.heroArmsConfig.heroArmsVo(target)!;
      return { ...plan(item, item.compose), request: (id, count) => user.heroArms.heroArmsCompose(id, count) };
    }
    // A button without a branch above is an error in the tables, so it throws rather than showing
    // an empty plan.
    throw new Error('合成配置不支持');
  }

  /**
   * Options are ordered by the item rows that their ids lead to; an option whose id has no row is
   * compared as an empty one.
   */
  parseMultChooseBox(box: ItemRow): BoxOption[] {
    return ItemConfig.sortWrapper<BoxOption>(({ id }) => ItemConfig.getData(id) ?? {})(optionsOf(box));
  }

  /**
   * True as soon as the bag has none of the box or none of its key, so true means that something
   * is lacking. The key is the first number of the box's param.
   */
  judeHasCanOpenBox(box: number): boolean {
    const key = TableParse[','](ItemConfig.getData(box)?.param)?.[0] ?? 0;
    return [box, key].some((id) => Number(user.bag.getCount(id)) === 0);
  }

  // --- where an item comes from ---

  setLinks(names: string | undefined, routes: string | undefined, container: Container, perRow = 3, gap = 40): void {
    // Old links go first, so calling this again for a container replaces them instead of adding
    // more rows.
    this.releaseLinkListener(container);
    const ids = children(routes);
    children(names).forEach((name, place) => {
      // With three in a row, places 0, 3 and 6 begin a new one. This comes before the check that
      // may skip a name, so there is a row for whatever label follows.
      if (place % perRow === 0) {
        container.addChild(Object.assign(new Group(), { layout: new HorizontalLayout({ gap, alignV: 'middle' }) }));
      }
      // some name the page that they lead to, such as "106:2", and the kind of things on it: "106:2:1"
      const [id = 0, page, kind] = (ids[place] ?? '').split(':').map(Number);
      // A skipped name still uses up its place, which keeps later names with their own routes; its
      // row just turns out shorter. A missing route gives id 0 and isn't skipped.
      if (id && !user.rechargeAvaiable && ItemConfig.hideJump.includes(id)) return;
      const label = Object.assign(new Label(name), LINK, { underline: Boolean(routes) });
      // With a kind, page and kind travel together as an object; without one, the bare page number
      // does, or undefined if the route has just an id.
      label.addComponent(Click).trigger = () => this.link2System(id, kind === undefined ? page : { pageId: page, kind });
      (container.children.at(-1) as Group).addChild(label);
    });
  }

  releaseLinkListener(container: Container): void {
    container.removeChildren();
  }

  link2System(id: number, page?: number | BagPlace): void {
    // Id 0 stands for a name without a route: the label is there, but a tap does nothing.
    if (!id) return;
    route(id, page);
    // Sent after route has been called, so listeners hear of a jump that is already under way.
    EventMgr.inst.event(GameEvent.BAG_GET_LINK_CALLBACK);
  }

  // --- tabs and their dots ---

  getPropTabKv = (): Map<number, string> => this.#tabsOf(ItemConfig.getPropName());
  getFragmentTabKv = (): Map<number, string> => this.#tabsOf(ItemConfig.getFragmentName());

  get propViewTabDatas() {
    return this.#viewTabDatas(this.getPropTabKv());
  }

  get fragmentViewTabDatas() {
    return this.#viewTabDatas(this.getFragmentTabKv());
  }

  @computed get resTabRed(): boolean {
    return this.#speaks(BagPage.Res) && (user.bag.resboxopen_red || user.bag.resboxVideo_red);
  }

  /**
   * Like the other three page dots, this needs two things: the page isn't silenced and user.bag
   * reports something for it.
   */
  @computed get itemTabRed(): boolean {
    return this.#speaks(BagPage.item) && user.bag.isNewgetItemRed;
  }

  @computed get fraTabRed(): boolean {
    return this.#speaks(BagPage.fragment) && (user.bag.heroFragment_red || user.bag.isNewFragmentRed);
  }

  @computed get equipTabRed(): boolean {
    return this.#speaks(BagPage.equipment) && user.bag.isNewgetEquipRed;
  }

  /**
   * Pages and dots belong together by place, so both lists have to keep the same order.
   */
  @computed get bag_AllTabReds() {
    const { Res, item, fragment, equipment } = BagPage;
    return CommonUtils.newRedTabData(
      [Res, item, fragment, equipment], [this.resTabRed, this.itemTabRed, this.fraTabRed, this.equipTabRed],
    );
  }

  /**
   * The flags stand in ascending order of the tab ids, as #redsOf sorts the tabs that way.
   * Silencing a page in tabRed has no effect on these dots.
   */
  @computed get bag_PropReds() {
    const { isNewgetItem, isNewgetBox, isNewgetRes, isNewgetOther } = user.bag;
    return this.#redsOf(this.getPropTabKv(), [isNewgetItem, isNewgetBox, isNewgetRes, isNewgetOther]);
  }

  /**
   * The place of a flag is that of its kind among the sorted tabs. The second and sixth also light
   * when something can be composed, even if nothing is new.
   */
  @computed get bag_FragReds() {
    const { bag } = user;
    return this.#redsOf(this.getFragmentTabKv(), [
      bag.isNewHeroFragment, bag.canComposEquipFramered || bag.isNewEquipFragment, bag.isNewArmsFragment,
      bag.isNewMechaFragment, bag.isNewDeployFragment, bag.isNewHeroArmsFragment || this.canHeroArmsCompose,
    ]);
  }

  // --- what the player has looked at ---

  closeAllNewItem(page: number | undefined): void {
    if (page === BagPage.item) this.cancelItemRed(0, true);
    if (page === BagPage.fragment) this.cancelFragmentRed(0, true);
    if (page === BagPage.equipment) this.cancelEquipRed();
  }

  cancelItemRed(classify: number, isAll = false): void {
    this.#look(BagPage.item, (row) => isAll || row.classify === classify);
  }

  cancelFragmentRed(kind: number, isAll = false): void {
    this.#look(BagPage.fragment, (row) => isAll || row.child === kind);
  }

  cancelEquipRed(): void {
    // Equipment is marked by the uid of the single piece, other things by their item id in #look.
    for (const { uid } of user.equip.castBagItem()) user.equip.setIsClick(uid);
  }

  createItem = (item: BagItemVo & { uid?: number | string }): CommIconData => {
    const itemData = item.config as ItemRow;
    const isEquipment = itemData.type === ItemType.equipment;
    // For equipment the mark of being new is kept in user.equip under the uid; for other things it
    // is on the bag entry itself.
    const isNew = isEquipment ? user.equip.isNewEquipRed(item.uid!)?.fisrtRed : item.fisrtRed;
    return {
      itemData, count: item.c, isBottom: true, from: GameEvent.FROM_BAG, widgetClazz: ['isNew'], widget: { isNew },
      ...(isEquipment && { extra: user.equip.of(item.uid!)?.createItemIconExtra() }),
    };
  };

  // --- heroes that can be composed ---

  parseHeroActive = ({ herocheck = 0 }: ItemRow): boolean => user.hero.getHero(herocheck) !== undefined;

  requestHeroCompose({ herocheck = 0 }: ItemRow): unknown {
    return services.hero.merge(herocheck, true);
  }

  /**
   * A row passes if it is a hero's fragment, the hero isn't there yet and enough fragments are
   * held. A hero without a row in the tables needs Infinity of them. Fields missing from the row
   * count as 0.
   */
  canHeroComposeByOne(row: Partial<ItemRow>): boolean {
    const { child, herocheck = 0, id = 0 } = row;
    if (child !== Child.hero || user.hero.getHero(herocheck)) return false;
    return BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(id), composeCount(herocheck));
  }

  @computed get canHeroCompose(): boolean {
    return this.#fragments().some((row) => this.canHeroComposeByOne(row));
  }

  @computed get canHeroArmsCompose(): boolean {
    // The check of kind comes first, so the hero arms service is asked about its own fragments and
    // no others.
    return this.#fragments().some((row) => row.child === Child.heroArms && services.heroArms.canHeroArmsComposeByOne(row));
  }

  /** Both the bag and the heroes are in: the list is made anew, whichever came last. */
  @action loadHeroCompose(): void {
    // While no heroes are loaded, each hero would look as if the player lacked it, so the list
    // stays empty until they are in.
    const fragments = user.hero.heros.length ? this.#fragments() : [];
    this.heroComposeList = fragments.filter((row) => this.canHeroComposeByOne(row)).toSorted(ItemConfig.sortItem);
    this.composeNotify();
  }

  /**
   * Adds what has just become possible, given the items whose counts changed. Entries already
   * listed keep their places and new ones go to the end, unsorted.
   */
  @action updateHeroCompose(counts: readonly ItemCount[]): void {
    // Ids in counts are turned into numbers before they are compared, because a Set wouldn't match
    // "3004" with 3004.
    const known = new Set(this.heroComposeList.map(({ id }) => id));
    const fresh = counts
      .filter(({ id }) => !known.has(Number(id)))
      .flatMap(({ id }) => user.bag.itemVos.get(Number(id))?.config ?? [])
      .filter((row) => row.category === BagPage.fragment && this.canHeroComposeByOne(row));
    // Without anything new the list stays the same array and no reminder is timed.
    if (!fresh.length) return;
    this.heroComposeList = [...this.heroComposeList, ...fresh];
    // The list changes now, but its observers are told a second later, once.
    App.TimerMgr.doTimer(REMINDER_MS, 1, this.composeNotify, this);
  }

  /**
   * Takes out heroes that have been made meanwhile or lack fragments again. It adds none; that is
   * left to the two methods above.
   */
  @action updateHeroComposeList(): void {
    this.heroComposeList = this.heroComposeList.filter((row) => this.canHeroComposeByOne(row));
    this.composeNotify();
  }

  // --- keys for videos ---

  get closeVideo(): boolean {
    return isCloseVideo();
  }

  get videoMaxNum(): number {
    return Number(ItemConfig.getInitValue('videoNum'));
  }

  /**
   * The setting is a pair such as "1:20": k is the item that pays for a key, v how many of it one
   * key costs.
   */
  get videoItem(): { k: number; v: number } {
    const [k, v] = TableParse[':'](ItemConfig.getInitValue('videoItem'))!;
    return { k, v };
  }

  /**
   * Stops at 0, also when more videos have been counted than the setting allows.
   */
  get videoLessNum(): number {
    return Math.max(this.videoMaxNum - user.bag.videoCount, 0);
  }

  /**
   * With watch at 1 the ticket pays, so enough of it has to be there; with 0 that check is left
   * out. Both use up the same daily number, which is checked first. A refusal shows a toast and
   * gives undefined, so callers must be ready for no promise.
   */
  watchVideoGetKey(watch: 0 | 1, key: number): Promise<void> | undefined {
    const { k, v } = this.videoItem;
    if (this.videoLessNum <= 0) ToastUtils.show(Text.noVideos);
    else if (watch && !ItemUtils.isEnough(k, v, false, GameEvent.FROM_GET)) ToastUtils.show(Text.noTickets);
    else return user.bag.watchVideoGetKey(watch, key);
    return undefined;
  }

  reqSetTabEed(page: number): Promise<void> {
    return user.bag.reqSetTabRed(page);
  }

  /** The text of an option that a later level opens. */
  lockTextOf = ({ condition = 0 }: ItemRow): string => i18n(573, condition);

  /**
   * A set entry in tabRed silences the page.
   */
  #speaks(page: number) {
    return !user.bag.tabRed[page];
  }

  #fragments(): ItemRow[] {
    // A category that isn't there gives no rows, and entries without a config are dropped, so
    // callers can read fields straight away.
    return (user.bag.getCategoryMap(BagPage.fragment) ?? []).flatMap(({ config }) => (config as ItemRow) ?? []);
  }

  /**
   * Marks the things of a page that the given test picks; those without a config are passed over.
   */
  #look(page: number, isMeant: (row: Partial<ItemRow>) => boolean) {
    for (const { id, config } of user.bag.getCategoryMap(page) ?? []) if (config && isMeant(config)) user.bag.setIsClick(id);
  }

  #tabsOf(text: string) {
    // Reads "1:first;2:second" into a map from 1 to "first" and from 2 to "second".
    return new Map(children(text).map((tab) => tab.split(':')).map(([id, name]) => [Number(id), name] as const));
  }

  #viewTabDatas(tabs: Map<number, string>) {
    // Sorted by number just as in #redsOf; if the two orders differed, dots would sit on the wrong
    // tabs.
    const ids = [...tabs.keys()].toSorted((a, b) => a - b);
    const look = { normalImg: 'jtkj_btn_klwxz_png', selectImg: 'jtkj_btn_kjxz_png' };
    return CommonUtils.newTabData(ids, ids.map((id) => tabs.get(id)!), look);
  }

  #redsOf(tabs: Map<number, string>, flags: readonly boolean[]) {
    return CommonUtils.newRedTabData([...tabs.keys()].toSorted((a, b) => a - b), flags);
  }
}

/** How many fragments make a hero. */
export const composeCount = (hero: number): number => ItemConfig.getData<{ compose: number }>(hero)?.compose ?? Infinity;
