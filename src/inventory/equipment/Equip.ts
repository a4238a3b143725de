import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { noted } from '../../engine/state.ts';
import { HeroAverageAttack } from '../../heroes/HeroAverageAttack.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { tellGrownLate } from '../../ui/tips/tellGrown.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { compareGrades } from './bestSpare.ts';
import { EquipConfig } from './EquipConfig.ts';
import { EquipWearOpt } from './EquipConst.ts';
import { EquipSuit } from './EquipSuit.ts';
import { type EquipRecord, EquipVo, type Uid } from './EquipVo.ts';

/** Position to piece. */
type Worn = Record<number, Uid>;
type Muted = Record<number, unknown>;
type OneChanged = { e: EquipRecord };

declare global {
  interface Protocol {
    3551: () => { es?: EquipRecord[]; hpo?: Record<number, Worn>; sr?: Muted; cd?: number };
    3563: (asked: { uid: Uid }) => object;
    3567: (asked: { tid: number; num: number }) => { es: EquipRecord[] };
    3570: (asked: { hid: number; pos: number; f: number }) => { el: EquipRecord[] };
    3571: (asked: { hid: number; pos: number; f: number }) => OneChanged;
    3572: (asked: { uid: Uid }) => OneChanged;
    3573: (asked: { hid: number; uid: Uid; ext: number }) => { pu: Worn; udl?: EquipRecord[] };
    3574: (asked: { uid: Uid }) => { hid: number; pu: Worn };
    3575: (asked: { hid: number; opt: number; ext: number }) => { hid: number; pu: Worn; udl?: EquipRecord[] };
    3576: (asked: { luid: Uid; rtid: number }) => { ge: EquipRecord; rme: Uid; hid?: number };
    3577: (asked: { uid: Uid }) => OneChanged;
    /** What heroes wear has changed on the server. */
    3578: () => { ec?: Record<number, Worn> };
    3579: (asked: { page: number }) => { sr: Muted };
    3580: (asked: { uid: Uid; id: number }) => Partial<OneChanged>;
  }
}

const TOO_SOON = 279;
const Text = { changed: 941, complete: 965 } as const;
const NAME = 2;

const positions = (worn: Worn) => Object.keys(worn).map(Number).toSorted((a, b) => a - b);

/** Every piece of equipment that the player owns, and who wears it. */
export class Equip {
  static readonly Suit = { weapon: 1, clothes: 2, helmet: 3, shoes: 4 } as const;

  @noted() accessor equipments: EquipVo[] = [];
  /** What each hero wears. */
  @noted() accessor hpo = new Map<number, Worn>();
  @noted() accessor wears: EquipVo[] = [];
  /** Qualities whose red dots for composing are off. */
  @observable accessor equipSuitCompTipDatas: Muted = {};
  /** Seconds until a piece can be shown in the chat again. */
  @observable accessor cd = 0;
  @observable accessor _observer = 0;
  /** Whose records the last reply has brought. */
  renewed: readonly EquipVo[] = [];

  constructor() {
    services.bagUpdate.addBagPushListener('ue', this.onBagPush, this);
    services.bagUpdate.addBagPushListener('rme', this.onBagRemovePush, this);
  }

  // --- requests ---

  async loadData(): Promise<void> {
    this.#take(await socket.fetch(3551));
    socket.removeListener(3578);
    socket.addListener(3578, ({ body }) => this.#heroesChanged(body.ec));
  }

  /** With `ext` 1 the piece takes over the growth of the one that it replaces. */
  async wear(hid: number, uid: Uid, ext = 0): Promise<void> {
    // until then the page below shows what it replaces
    const { pu, udl } = await closing('EquipWearPanelView', socket.fetch(3573, { hid, uid, ext }));
    const checkSuit = this.#watchSuits([this.of(uid)], hid);
    this.updateHpo(hid, pu);
    this.#renew(udl);
    this.#wornChanged();
    checkSuit();
    EventMgr.inst.event(GameEvent.OPT_EQUIP);
  }

  async takeOff(uid: Uid): Promise<void> {
    const { hid, pu } = await socket.fetch(3574, { uid });
    this.updateHpo(hid, pu);
    this.#wornChanged();
    EventMgr.inst.event(GameEvent.OPT_EQUIP);
  }

  /** The server puts on whatever is better, or takes all off. */
  async fastWear(hero: number, opt: number, ext: number): Promise<void> {
    const { hid, pu, udl } = await socket.fetch(3575, { hid: hero, opt, ext });
    const isOn = opt === EquipWearOpt.TAKE_ON;
    const checkSuits = this.#watchSuits(isOn ? positions(pu).map((position) => this.of(pu[position])) : []);
    this.updateHpo(hid, pu);
    this.#renew(udl);
    this.#wornChanged();
    checkSuits();
    EventMgr.inst.event(GameEvent.OPT_EQUIP);
  }

  /** Turns a piece into another one that keeps its growth. */
  async replace(luid: Uid, rtid: number): Promise<void> {
    const { ge, rme, hid } = await socket.fetch(3576, { luid, rtid });
    ItemUtils.showAward([{ k: ge.id, v: 1 }]);
    this.onBagRemove([rme]);
    this.onBagUpdate([ge]);
    const worn = hid ? this.hpo.get(hid) : undefined;
    if (worn) this.updateHpo(hid!, Object.fromEntries(Object.entries(worn).filter(([, uid]) => !isSame(uid, rme))));
    this.syncEquipmentWearState();
    this.notify();
  }

  async compose(tid: number, num: number): Promise<void> {
    const { es } = await socket.fetch(3567, { tid, num });
    ItemUtils.showAward(es.map(({ id }) => ({ k: id, v: 1 })));
    this.onBagUpdate(es);
  }

  /** Switches the red dots for composing pieces of a quality off or on. */
  async composeRed(page: number): Promise<void> {
    this.#mute((await socket.fetch(3579, { page })).sr);
  }

  /** Shows a piece to everyone in the chat. */
  async show(uid: Uid): Promise<void> {
    if (this.cd > 0) {
      EventMgr.inst.event('SHOW_TIPS', { head: { state: TOO_SOON } });
      return;
    }
    await socket.fetch(3563, { uid });
    this.#wait(EquipConfig.getShowConfig().cd);
  }

  async upgrade(hid: number, pos: number, f: number): Promise<void> {
    const { el } = await socket.fetch(3570, { hid, pos, f });
    const raised = this.#renew(el);
    EventMgr.inst.event(GameEvent.EQUIP_UP_CALLBACK, { pos: raised.map(({ epos }) => epos) });
    this.notify();
    HeroAverageAttack.updateHeroAvageAttack();
  }

  async star(uid: Uid): Promise<void> {
    const { e } = await socket.fetch(3572, { uid });
    const checkSuit = this.#watchSuits([this.of(uid)]);
    const raised = this.#renew([e]);
    tellGrownLate(e.id, 'star');
    EventMgr.inst.event(GameEvent.EQUIP_UP_CALLBACK, { pos: raised.map(({ epos }) => epos) });
    this.notify();
    HeroAverageAttack.updateHeroAvageAttack();
    checkSuit();
  }

  async smelt(hid: number, pos: number, f: number): Promise<void> {
    const { e } = await socket.fetch(3571, { hid, pos, f });
    this.#renew([e]);
    EventMgr.inst.event(GameEvent.EQUIP_SMELT_CALLBACK);
    this.notify();
  }

  async smeltBreak(uid: Uid): Promise<void> {
    const { e } = await socket.fetch(3577, { uid });
    const checkSuit = this.#watchSuits([this.of(e.uid!)]);
    this.#renew([e]);
    tellGrownLate(e.id, 'broken');
    EventMgr.inst.event(GameEvent.EQUIP_SMELT_CALLBACK);
    this.notify();
    HeroAverageAttack.updateHeroAvageAttack();
    checkSuit();
  }

  /** Activates a cell of a kind of potential. */
  async reqActiveCell(uid: Uid, id: number, kind: number): Promise<void> {
    const isComplete = () => services.build.judeIsActiveByPotentialTabType(uid, kind);
    const wasComplete = isComplete();
    const { e } = await socket.fetch(3580, { uid, id });
    if (!e) return;
    const checkSuit = this.#watchSuits([this.of(e.uid!)]);
    this.#renew([e]);
    checkSuit();
    HeroAverageAttack.updateHeroAvageAttack();
    if (!wasComplete && isComplete()) {
      ToastUtils.showTipsDownToUp(i18n(Text.complete, `【${EquipConfig.getPotentialInfoById(kind, NAME)}】`));
      EventMgr.inst.event(GameEvent.ACTIVE_POTENTIAL);
    }
    this.notify();
  }

  // --- what the player has ---

  all(): EquipVo[] {
    return this.equipments;
  }

  of(uid: Uid): EquipVo | undefined {
    return this.equipments.find((piece) => isSame(piece.uid, uid));
  }

  get unwears(): EquipVo[] {
    return this.equipments.filter(({ hid }) => !hid);
  }

  /** What the bag lists. */
  castBagItem(): EquipVo[] {
    return this.unwears.toSorted((a, b) => b.config.quality - a.config.quality || b.id - a.id);
  }

  /** The spare pieces of a position, the best first. */
  getOffWear(position: number): EquipVo[] {
    return this.unwears.filter(({ epos }) => epos === position).toSorted((a, b) => compareGrades(a.grade, b.grade));
  }

  isNewEquipRed(uid: Uid): EquipVo | undefined {
    return this.of(uid);
  }

  /** The player has looked at it. */
  setIsClick(uid: Uid): void {
    const piece = this.of(uid);
    if (!piece?.fisrtRed) return;
    piece.setFirstRed(false);
    EventMgr.inst.event(GameEvent.UPDATE_EQUIP_RED);
  }

  /** The first hero of the formation has a piece everywhere, as far as there are any. */
  isMaxToFirstHeroEquip(): boolean {
    const worn = this.hpo.get(user.hero.fightIds[0]) ?? {};
    return !Object.values(Equip.Suit).some((position) => !worn[position] && this.getOffWear(position).length);
  }

  // --- what the server tells ---

  onBagPush(records: readonly EquipRecord[]): void {
    this.onBagUpdate(records);
  }

  onBagUpdate(records: readonly EquipRecord[]): void {
    for (const record of records.filter(isKnown)) {
      const held = this.of(record.uid!);
      if (held) held.resetVo(record);
      else {
        const piece = new EquipVo({ ...record, hid: undefined });
        piece.setFirstRed(true);
        this.equipments.push(piece);
      }
    }
    this.notify();
  }

  onBagRemovePush(uids: readonly Uid[]): void {
    this.onBagRemove(uids);
  }

  onBagRemove(uids: readonly Uid[]): void {
    this.equipments = this.equipments.filter(({ uid }) => !uids.some((gone) => isSame(gone, uid)));
    this.wears = this.wears.filter((piece) => this.equipments.includes(piece));
    this.notify();
  }

  updateHpo(hero: number, worn: Worn): void {
    this.hpo.set(Number(hero), worn);
  }

  /** Writes on each piece who wears it. */
  syncEquipmentWearState(): void {
    for (const piece of this.equipments) piece.hid = undefined;
    for (const [hero, worn] of [...this.hpo].toSorted(([a], [b]) => a - b)) {
      for (const position of positions(worn)) {
        const piece = this.of(worn[position]);
        if (piece) piece.hid = hero;
      }
    }
    this.wears = this.equipments.filter(({ hid }) => hid);
    // fetters may want a piece
    user.hero.updateFightFriendAddAttr();
  }

  @action update(seconds: number): void {
    if (this.cd > 0) this.cd = Math.max(0, this.cd - seconds);
  }

  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  @action #take({ es = [], hpo = {}, sr = {}, cd = 0 }: ReturnType<Protocol[3551]>) {
    this.equipments = es.filter(isKnown).map((record) => this.of(record.uid!)?.renew(record) ?? new EquipVo(record));
    this.hpo = new Map(Object.entries(hpo).map(([hero, worn]) => [Number(hero), worn]));
    this.syncEquipmentWearState();
    this.equipSuitCompTipDatas = sr;
    this.cd = cd;
    this.notify();
  }

  #heroesChanged(changed: Record<number, Worn> | undefined) {
    if (!changed) return;
    const heroes = Object.entries(changed);
    for (const [hero, worn] of heroes) this.updateHpo(Number(hero), worn);
    this.#wornChanged();
    if (heroes.length) ToastUtils.showTipsDownToUp(i18n(Text.changed));
  }

  #wornChanged() {
    this.syncEquipmentWearState();
    this.notify();
    HeroAverageAttack.updateHeroAvageAttack();
  }

  /** Answers the pieces that are held. */
  #renew(records: readonly EquipRecord[] = []) {
    this.renewed = records.flatMap((record) => {
      const piece = this.of(record.uid!);
      piece?.resetVo(record);
      return piece ?? [];
    });
    return this.renewed;
  }

  /**
   * Notes what the suits of pieces give; the answer opens a window if that has changed by then, unless players have gone on,
   * be it to another hero or tab.
   */
  #watchSuits(watched: readonly (EquipVo | undefined)[], hero?: number) {
    const pieces = watched.filter((piece) => piece !== undefined);
    const before = pieces.map((piece) => piece.suitEffects(hero));
    return () => {
      const changed = pieces.filter((piece, place) => EquipSuit.isChangeSuitEffects(before[place], piece.suitEffects()));
      const suits = [...new Set(changed.map(({ config }) => config.equipsuitid))];
      const wearer = pieces[0]?.hid;
      if (suits.length && wearer) services.equipView.openSuitActiceView(wearer, suits);
    };
  }

  @action #mute(pages: Muted) {
    this.equipSuitCompTipDatas = pages;
  }

  @action #wait(seconds: number) {
    this.cd = seconds;
  }
}

/** Numbers and texts name the same piece. */
const isSame = (a: Uid, b: Uid) => String(a) === String(b);
/** What is newer than the tables can neither be shown nor worn. */
const isKnown = ({ id }: EquipRecord) => EquipConfig.of(id) !== undefined;
