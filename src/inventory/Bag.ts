import { action, computed, observable } from 'mobx';
import { EventMgr } from '../boot/EventMgr.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { bringsGold } from '../core/items/boxes.ts';
import { type AwardEntry, type BagItemVo, type ItemCount, ItemEffect, type ItemRow } from '../core/items/Item.ts';
import { ItemId } from '../core/items/ItemId.ts';
import { BagPage, ItemType } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { ItemVo } from '../core/items/ItemVo.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { TableParse } from '../core/tables/TableParse.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { noted, whenHere } from '../engine/state.ts';
import type { Message } from '../framework/network/Message.ts';
import type { ModuleVo } from '../growth/modules/HeroModuleModel.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { BagUpdate } from './BagUpdate.ts';

interface PageRow {
  id: number;
  name: string;
  sequence: number;
  tipssum: number;
}

interface DirectGift {
  /** How often each money offer was bought. */
  gb?: Record<string, number>;
  /** What it has brought. */
  ob?: AwardEntry[];
  /** Rewarded videos used for keys. */
  vn?: number;
}

interface Muted {
  /** Pages whose red dot is muted. */
  sr?: Record<string, unknown>;
}

declare global {
  interface Protocol {
    /** What has changed of all that the player owns: each store takes its own part. */
    3001: () => object;
    3002: () => Muted & { il?: ItemCount[] };
    3003: (asked: { useId: number; useNum: number; exchId?: string }) => { ob?: AwardEntry[]; ms?: ModuleVo[] };
    3004: () => DirectGift;
    3005: () => DirectGift;
    3006: () => DirectGift;
    3007: (asked: { watch: 0 | 1; key: number }) => DirectGift;
    3008: () => DirectGift;
    3009: (asked: { page: number }) => Muted;
  }
}

const ALL_SLOTS = 4;
const Fragment = { hero: 1, equip: 2, arms: 3, mecha: 4, deploy: 5, heroArms: 6 } as const;
const Prop = { box: 1, resource: 2, other: 3 } as const;

const sortItems = ItemConfig.sortWrapper<BagItemVo>(({ config }) => config ?? {});

/** How much the player has of anything, and what the bag lists. */
export class Bag {
  static readonly Pages = BagPage;
  static readonly Types = ItemType;

  readonly itemCounter = observable.map<number, string>();
  @noted() accessor itemVos = new Map<number, ItemVo>();
  @noted() accessor categoryMap = new Map<number, BagItemVo[]>();
  @observable accessor _observer = 0;
  /** How often each offer of "item_buy" was bought. */
  @observable accessor gb: Record<string, number> = {};
  @observable accessor videoCount = 0;
  /** A true value mutes the red dot of that page. */
  @observable accessor tabRed: Record<string, unknown> = {};
  @observable accessor _resboxVideo_red = true;
  #pages: PageRow[] | undefined;
  #resBox: { level: number; rows: ItemRow[] } | undefined;

  constructor() {
    BagUpdate.instance.addBagPushListener('ui', this.updateBagItem, this);
  }

  /** Done when the bag is in; the money offers follow by themselves. */
  async loadData(): Promise<void> {
    for (const opcode of [3001, 3004, 3005, 3008]) socket.removeListener(opcode);
    socket.addListener(3001, ({ body }) => BagUpdate.instance.onBagUpdatePush(body));
    socket.addListener(3004, (message) => this.udpateDirectGift(message));
    socket.addListener(3005, (message) => this.udpateDirectGift(message));
    socket.addListener(3008, (message) => this.updateVideoCount(message));
    const { il, sr } = await socket.fetch(3002);
    this.loadFromServer(il);
    this.tabRed = sr ?? {};
    void socket.request(3006).then((message) => this.udpateDirectGift(message));
  }

  @action loadFromServer(counts: readonly ItemCount[] = []): void {
    this.itemVos.clear();
    this.categoryMap.clear();
    for (const { id } of this.pages) this.categoryMap.set(id, []);
    // what is no longer in the bag is gone
    for (const id of this.itemCounter.keys()) this.itemCounter.set(id, '0');
    for (const count of counts) this.#createNewItem(count, false);
    this.#sortAll();
    services.bag.loadHeroCompose();
    this.notify();
  }

  /** The part of the bag's push that holds item counts. */
  @action updateBagItem(counts: readonly ItemCount[]): void {
    for (const count of counts) {
      const id = Number(count.id);
      const held = this.itemVos.get(id);
      if (held) this.#changeItem(held, String(count.c || '0'));
      else if (Number(count.c)) this.#createNewItem(count, true);
      else this.itemCounter.set(id, '0');
    }
    this.#sortAll();
    services.bag.updateHeroCompose(counts);
    this.notify();
  }

  /** Decimal text; "0" when there is none. */
  getCount(itemId: number | string): string {
    const id = Number(itemId);
    if (Number.isNaN(id)) {
      console.error(`#getCount() ${itemId} isNaN `);
      return '0';
    }
    if (id === ItemId.gold) return user.resource.gold;
    if (id === ItemId.diamond) return user.resource.diamond;
    if (id === ItemId.morale) return String(user.levels.morale ?? 0);
    if (id === ItemId.fightIntegral) return user.resource.fightIntegral;
    if (id === ItemId.legionContribution) return user.legion.legionContribute;
    if (user.resource.hasResource(id)) return user.resource.getResource(id);
    this.#beginCount(id);
    return this.itemCounter.get(id)!;
  }

  @action setItemCount(itemId: number | string, count: string): void {
    const id = Number(itemId);
    if (Number.isNaN(id)) console.error('setItemCount itemId isNaN');
    else this.itemCounter.set(id, count);
  }

  /** Uses, opens or composes. The new counts come with the bag's push. Lines tell of what the player goes on with at once: `inLines`. */
  async useItemRequest(useId: number, useNum: number, exchId?: string, inLines = false): Promise<void> {
    const reply = await socket.fetch(3003, { useId, useNum, exchId });
    EventMgr.inst.event(GameEvent.USE_ITEM_SUCCESS, { useId });
    const item = ItemConfig.getData(useId);
    // who turns manuals into gold wants to buy something with it; and nothing was opened where fragments become a whole
    if (inLines || bringsGold(item)) ItemUtils.showItems(reply.ob);
    else if (item?.category === BagPage.fragment) ItemUtils.showAward(reply.ob);
    else ItemUtils.showOpened(reply.ob, item?.icon);
    if (reply.ms) void whenHere(() => services.heroModule.showWon(reply));
  }

  /** A key for a watched video, or for the item that stands for one. */
  async watchVideoGetKey(watch: 0 | 1, key: number): Promise<void> {
    const { ob, vn } = await socket.fetch(3007, { watch, key });
    ItemUtils.showItems(ob);
    this.videoCount = vn ?? this.videoCount;
  }

  async reqSetTabRed(page: number): Promise<void> {
    const { sr } = await socket.fetch(3009, { page });
    this.tabRed = sr ?? {};
  }

  @action udpateDirectGift(message: Message<DirectGift>): void {
    const { gb, ob } = message.body;
    if (gb) this.gb = gb;
    ItemUtils.showItems(ob);
    this.updateVideoCount(message);
  }

  updateVideoCount({ body }: Message<DirectGift>): void {
    this.videoCount = body.vn ?? this.videoCount;
  }

  showAwards(awards: AwardEntry[] | undefined): void {
    ItemUtils.showAward(awards);
  }

  get pages(): PageRow[] {
    const rows = (TableReader.getConfig().item_page?.values() ?? []) as Iterable<PageRow>;
    this.#pages ??= [...rows].toSorted((a, b) => a.sequence - b.sequence);
    return this.#pages;
  }

  getCategoryMap(page: number): BagItemVo[] | undefined {
    return page === BagPage.equipment ? user.equip.castBagItem() : this.categoryMap.get(page);
  }

  /** The boxes with a key that are unlocked, and the next one. */
  getResBoxItems(): ItemRow[] {
    const level = user.levels.passLevel;
    if (this.#resBox?.level !== level) {
      const all = (TableReader.getConfig().item_base?.values() ?? []) as Iterable<ItemRow>;
      const boxes = [...all]
        .filter(wantsKey)
        .toSorted((a, b) => a.id - b.id);
      const locked = boxes.findIndex((box) => keyOf(box).unlock > level);
      this.#resBox = { level, rows: locked < 0 ? boxes : boxes.slice(0, locked + 1) };
    }
    return this.#resBox.rows;
  }

  /** Whether so many of an item can be opened; most want no key. */
  hasKeysFor(item: ItemRow, count: number): boolean {
    return !wantsKey(item) || Number(this.getCount(keyOf(item).key)) >= count;
  }

  isNewItemRed(id: number): ItemVo | undefined {
    return this.itemVos.get(id);
  }

  /** The player has looked at it. */
  setIsClick(id: number): void {
    const item = this.itemVos.get(id);
    if (!item?.fisrtRed) return;
    item.setFirstRed(false);
    EventMgr.inst.event(GameEvent.UPDATA_BOX_RED);
  }

  setResBoxVideoRed(flag: boolean): void {
    this._resboxVideo_red = flag;
  }

  @action notify(): void {
    this._observer++;
  }

  /** Whether a fragment can make a better piece of equipment for someone in the formation. */
  judeCanComposeFramet(fragment: ItemRow): boolean {
    const canMakeOne = () => services.bag.parseCompose(fragment, this.getCount(fragment.id)).max >= 1;
    const place = services.equipConfig.judeEquipFramePosById(fragment.id);
    return services.heroEmbattle.getFightHero().some((hero) => {
      if (!hero) return false;
      const worn = user.equip.hpo.get(hero.id) ?? {};
      const piece = worn[place] && user.equip.of(worn[place]);
      if (piece) return fragment.quality > piece.config.quality && canMakeOne();
      return Object.keys(worn).length !== ALL_SLOTS && canMakeOne();
    });
  }

  @computed get observer(): number {
    return this._observer;
  }

  /** A box can be opened now. */
  @computed get resboxopen_red(): boolean {
    return this.#boxes().some(({ key }) => this.#has(key));
  }

  /** A box waits for a key that a video would bring. */
  @computed get resboxVideo_red(): boolean {
    if (services.bag.closeVideo || services.bag.videoLessNum <= 0) return false;
    return this._resboxVideo_red && this.#boxes().some(({ key }) => !this.#has(key));
  }

  @computed get isNewgetEquipRed(): boolean {
    return user.equip.castBagItem().some(({ uid }) => user.equip.isNewEquipRed(uid)?.fisrtRed);
  }

  @computed get isNewgetItem(): boolean {
    return this.#hasNew(BagPage.item);
  }

  @computed get isNewgetBox(): boolean {
    return this.#hasNew(BagPage.item, { classify: Prop.box });
  }

  @computed get isNewgetRes(): boolean {
    return this.#hasNew(BagPage.item, { classify: Prop.resource });
  }

  @computed get isNewgetOther(): boolean {
    return this.#hasNew(BagPage.item, { classify: Prop.other });
  }

  @computed get isNewgetItemRed(): boolean {
    return this.isNewgetItem;
  }

  @computed get isNewHeroFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.hero });
  }

  @computed get isNewEquipFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.equip });
  }

  @computed get isNewArmsFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.arms });
  }

  @computed get isNewMechaFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.mecha });
  }

  @computed get isNewDeployFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.deploy });
  }

  @computed get isNewHeroArmsFragment(): boolean {
    return this.#hasNew(BagPage.fragment, { child: Fragment.heroArms });
  }

  @computed get isNewFragmentRed(): boolean {
    return Object.values(Fragment).some((child) => this.#hasNew(BagPage.fragment, { child }));
  }

  @computed get canComposEquipFramered(): boolean {
    return this.#listed(BagPage.fragment)
      .some(({ config }) => config?.child === Fragment.equip && this.judeCanComposeFramet(config as ItemRow));
  }

  @computed get heroFragment_red(): boolean {
    return services.bag.canHeroCompose || this.canComposEquipFramered || services.bag.canHeroArmsCompose;
  }

  /** The dot on the bag's button. */
  @computed get bag_red(): boolean {
    const { resTabRed, itemTabRed, fraTabRed, equipTabRed } = services.bag;
    return resTabRed || itemTabRed || fraTabRed || equipTabRed;
  }

  /** An item that never was there counts from now on. */
  @action #beginCount(id: number) {
    if (!this.itemCounter.has(id)) this.itemCounter.set(id, '0');
  }

  #createNewItem({ id, c }: ItemCount, isNew: boolean) {
    const item = new ItemVo({ id });
    this.itemCounter.set(item.id, String(c));
    const { config } = item;
    if (!config) return;
    this.itemVos.set(item.id, item);
    item.setFirstRed(isNew);
    if (!config.category || !config.isshow) return;
    const list = this.categoryMap.get(config.category);
    if (list) list.push(item);
    else this.categoryMap.set(config.category, [item]);
  }

  #changeItem(item: ItemVo, count: string) {
    const held = this.itemCounter.get(item.id) ?? '0';
    if (BigNumUtils.isGreaterThan(count, held)) item.setFirstRed(true);
    this.itemCounter.set(item.id, count);
    if (Number(count)) return;
    this.itemVos.delete(item.id);
    const page = item.config?.category ?? 0;
    const list = this.categoryMap.get(page);
    if (list) this.categoryMap.set(page, list.filter((listed) => listed !== item));
  }

  #sortAll() {
    for (const list of this.categoryMap.values()) sortItems(list);
  }

  /** What a page lists; whoever asks hears of the next change. */
  #listed(page: number): BagItemVo[] {
    return this.categoryMap.get(page) ?? [];
  }

  #hasNew(page: number, { classify, child }: Partial<ItemRow> = {}) {
    return this.#listed(page).some(({ config, fisrtRed }) =>
      fisrtRed
      && (classify === undefined || config?.classify === classify)
      && (child === undefined || config?.child === child));
  }

  /** The keys of the boxes that the player has and may open. */
  #boxes() {
    return this.getResBoxItems()
      .filter((box) => this.#has(box.id) && keyOf(box).unlock <= user.levels.passLevel)
      .map(keyOf);
  }

  #has(id: number) {
    return Number(this.getCount(id)) > 0;
  }
}

const wantsKey = ({ category, effecttype }: ItemRow) => category === BagPage.Res && effecttype === ItemEffect.boxWithKey;

/** A box's key, and the level that must be passed before. */
function keyOf({ param }: ItemRow) {
  const [key = 0, unlock = 0] = TableParse[','](param) ?? [];
  return { key, unlock };
}
