import { action, computed, observable } from 'mobx';
import type { UnitInfo } from '../battle/simulation/armies/UnitInfo.ts';
import { MonsterTest } from '../battle/simulation/armies/MonsterTest.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { GameUtils } from '../core/GameUtils.ts';
import { HeroAttrId, HeroCamp } from '../core/kinds/heroKinds.ts';
import { MCDataCaches } from '../core/clips/MCDataCaches.ts';
import { closing } from '../core/lostReplies.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import type { Message } from '../framework/network/Message.ts';
import { Operation } from '../framework/ModelBase.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { AttributeSums } from './AttributeSums.ts';
import { type AvatarRecord, AvatarHeroVo } from './AvatarHeroVo.ts';
import { HeroAverageAttack } from './HeroAverageAttack.ts';
import { HeroConfig } from './HeroConfig.ts';
import { HeroUtils } from './HeroUtils.ts';
import type { IllustrateModel } from './handbook/IllustrateModel.ts';
import type { MasteryModel } from './mastery/MasteryModel.ts';
import type { MercenaryTransformationModel } from './transformation/MercenaryTransformationModel.ts';
import { type Attributes, type HeroRecord, type HeroSnapshot, HeroVo } from './HeroVo.ts';

const REPLACED = 21614;

interface Change<T> {
  /** Whether it is new, has changed or is gone. */
  o: Operation;
  /** The record. */
  v: T;
}
type HeroChange = Change<HeroRecord>;
/** Position to hero. */
type Formation = Record<string, number>;
/** Sources, each with its bonuses. */
type Sources = Record<string, Attributes>;
type GroupedSources = Record<string, Sources>;

interface Roster {
  /** The commander. */
  ah: AvatarRecord;
  /** The player's heroes. */
  hs?: HeroRecord[];
  /** Who fights, by position. */
  ph?: Formation;
  tav?: Sources;
  vav?: GroupedSources;
  sav?: GroupedSources;
  cav?: GroupedSources;
  aef?: number[];
  /** Power by hero. */
  ps?: Record<number, number>;
}

type Changed = Partial<Roster> & { uhs?: HeroChange[] };
type Grown = { uh?: HeroChange };
type GrownAvatar = { ah?: Change<AvatarRecord> };
type LineUp = { ph?: Formation };
type OtherLineUp = { pHid?: Formation };

declare global {
  interface Protocol {
    3451: () => Roster;
    3452: (asked: { hid: number; lv: number }) => Grown;
    3453: (asked: { hid: number }) => Grown;
    3454: (asked: { hid: number }) => Grown;
    3455: (asked: { hid: number }) => Grown;
    3456: (asked: { hid: number }) => Grown;
    3457: () => GrownAvatar;
    3458: () => GrownAvatar;
    3460: () => Changed;
    3461: (asked: { lv: number }) => GrownAvatar;
    3462: (asked: { pos: number; hid: number }) => LineUp;
    3463: (asked: { camp: number }) => LineUp;
    3464: (asked: { rid: number }) => LineUp;
    3469: (asked: { sHid: number; tHid: number }) => {
      uhs?: HeroChange[];
      hlt?: Parameters<MercenaryTransformationModel['updateHlt']>[0];
      tlv?: Parameters<MercenaryTransformationModel['updateTlv']>[0];
      /** Rows of "herobook_upgrade" by hero. */
      hb?: Parameters<IllustrateModel['updateHbByHashMap']>[0];
      /** Mastery slots by hero. */
      sl?: Parameters<MasteryModel['updateSl']>[0];
    };
    /** The line-up of another mode. */
    3063: (asked: { ty: number; pos: number; hid: number }) => OtherLineUp;
    3064: (asked: { ty: number }) => OtherLineUp;
  }
}

const ALL = 0;
const LINE_UP_SET = 2875;
const ALREADY_BEST = 21626;

/** The player's heroes, the formation they fight in, and every bonus that counts for them. */
export class HeroModel {
  @observable accessor heros: HeroVo[] = [];
  heroResults: HeroVo[] = [];
  readonly position_map = observable.map<number, number>();
  @observable accessor fightIds: number[] = [];
  readonly fightHeroDatas = observable.map<number, HeroVo>();
  readonly tav_map = observable.map<number, Attributes>();
  readonly vav_map = observable.map<number, Map<number, Attributes>>();
  readonly sav_map = observable.map<number, Map<number, Attributes>>();
  readonly cav_map = observable.map<number, Map<number, Attributes>>();
  readonly globalAddAttr = new AttributeSums();
  readonly globalFightVocationAddAttr = new AttributeSums();
  readonly globalFightSiteAddAttr = new AttributeSums();
  readonly globalFightCountryAddAttr = new AttributeSums();
  readonly fightCountryAddAttr = new AttributeSums();
  readonly fightFriendAttr = new AttributeSums();
  @observable accessor heroPowerDatas: Record<number, number> = {};
  @observable accessor _totalEffectList: number[] = [];
  @observable accessor avatar: AvatarHeroVo | undefined;
  /** The formation of one other mode. */
  @observable accessor pHid: Formation | undefined;
  @observable accessor otherFightIds: number[] = [];
  @observable accessor _observer = 0;
  #raised = 0;

  constructor() {
    services.bagUpdate.addBagPushListener('uh', this.updateHerosByBag, this);
    services.bagUpdate.addBagPushListener('sp', this.showHerosResult, this);
  }

  /** Players have chosen a hero on one of the hero screens. One that shows another because he can't be there changes nothing. */
  raises(id: number): void {
    if (id) this.#raised = id;
  }

  /** Whom a hero screen opens on: he who was chosen last, on whichever of them. */
  raisedOf<One extends { id?: number }>(heroes: readonly One[]): One | undefined {
    return heroes.find(({ id }) => id === this.#raised) ?? heroes[0];
  }

  async loadData(): Promise<void> {
    this.#takeRoster(await socket.fetch(3451));
  }

  async upGrade(hid: number, lv: number): Promise<void> {
    const { uh } = await socket.fetch(3452, { hid, lv });
    this.updateHeros(uh && [uh], false);
    EventMgr.inst.event(GameEvent.HEROUPGRAGE_PLAY_TWEEN, { hid });
    this.notify();
  }

  async upStar(hid: number): Promise<void> {
    await this.#grow(socket.fetch(3453, { hid }));
  }

  /** Answers what the hero was like before. */
  async break(hid: number): Promise<HeroSnapshot> {
    const hero = this.getHero(hid)!;
    const before = { ...hero.snapshot(), awk: hero.awk };
    await this.#grow(socket.fetch(3454, { hid }));
    return before;
  }

  /** Answers what the hero was like at the start of its degree. */
  async upDegree(hid: number): Promise<HeroSnapshot> {
    const { uh } = await socket.fetch(3455, { hid });
    const hero = this.getHero(hid)!;
    const before = { ...hero.snapshot(withoutSteps(hero)), adv: hero.adv };
    this.updateHeros(uh && [uh], false);
    this.notify();
    return before;
  }

  /** Makes a hero from its fragments. */
  async merge(hid: number): Promise<void> {
    const { uh } = await socket.fetch(3456, { hid });
    const ob = [{ k: hid, v: 1 }];
    void openView('RecruitResultPopView', { sp: [hid], ob, isSort: false }, () => ItemUtils.showItems(ob));
    this.updateHeros(uh && [uh], false);
    services.bag.updateHeroComposeList();
    this.notify();
  }

  async upAvatarGrade(): Promise<void> {
    await this.#growAvatar(socket.fetch(3457));
  }

  async upAvatarGradeCount(lv: number): Promise<void> {
    await this.#growAvatar(socket.fetch(3461, { lv }));
    EventMgr.inst.event(GameEvent.HEROAVATARUP_PLAY_TWEEN);
  }

  async upAvatarDegree(): Promise<void> {
    await this.#growAvatar(socket.fetch(3458));
    EventMgr.inst.event(GameEvent.HEROAVATARUP_PLAY_TWEEN);
  }

  async heroFight(pos: number, hid: number): Promise<void> {
    // whoever takes the place of the hero shown is shown at once: when the reply comes, the page may be in use again
    if (this.position_map.get(pos) === services.hero.curHeroId && !this.isFightById(hid)) services.hero.setCurHeroId(hid);
    const { ph } = await socket.fetch(3462, { pos, hid });
    if (ph) {
      const before = new Map(this.position_map);
      this.updatePosMap(ph);
      EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
      services.hero.openActiveFetterView(before, ph, hid);
    }
    this.notify();
  }

  /** The server fills the formation with heroes of a camp; 10 for all camps. */
  async heroOneFight(camp: number): Promise<void> {
    const fighters = () => [...this.position_map.values()].toSorted((a, b) => a - b).join();
    const before = fighters();
    const reply = await socket.fetch(3463, { camp });
    this.#fillFormation(reply);
    if (reply.ph && fighters() === before) services.tips.show(ALREADY_BEST);
  }

  async heroRecommend(rid: number): Promise<void> {
    const reply = await socket.fetch(3464, { rid });
    services.tips.show(LINE_UP_SET);
    this.#fillFormation(reply);
  }

  /** One hero takes over the growth of another. */
  async heroReplace(sHid: number, tHid: number): Promise<void> {
    const data = recordOf(this.getHero(tHid)!);
    const transLv = services.mercenaryTransformation.getTransFormationLv(tHid);
    const { uhs, hlt, tlv, hb, sl } = await closing('HeroReplaceMainView', socket.fetch(3469, { sHid, tHid }));
    this.updateHeros(uhs);
    if (hlt) user.mercenaryTransformation.updateHlt(hlt);
    if (tlv) user.mercenaryTransformation.updateTlv(tlv);
    if (hb) user.illustrate.updateHbByHashMap(hb);
    if (sl) user.mastery.updateSl(sl);
    void openView('HeroReplaceResultView', { data, transLv }, () => ToastUtils.show(REPLACED));
  }

  async setOtherPlayArray(ty: number, pos: number, hid: number): Promise<void> {
    this.#takeOtherFormation(await socket.fetch(3063, { ty, pos, hid }));
  }

  async otherPlayArray(ty: number): Promise<void> {
    this.#takeOtherFormation(await socket.fetch(3064, { ty }));
  }

  getHero(id: number | string): HeroVo | undefined {
    return this.heros.find((hero) => hero.id === Number(id));
  }

  isFightById(id: number): boolean {
    return this.fightIds.includes(id);
  }

  /** The player's army for the idle battle, by position. */
  getHeroInBattle(): Map<number, UnitInfo> {
    const units = new Map<number, UnitInfo>();
    for (const [position, id] of this.position_map) {
      const hero = this.getHero(id);
      if (hero) units.set(position, MonsterTest.getHero(hero));
    }
    return units;
  }

  get totalEffectList(): number[] {
    return this._totalEffectList;
  }

  getGlobalAddAttr(attribute: number): number {
    return this.globalAddAttr.get(ALL, attribute);
  }

  getGlobalFightVocationAddAttr(vocation: number, attribute: number): number {
    return this.globalFightVocationAddAttr.get(vocation, attribute);
  }

  getGlobalFightSiteAddAttr(site: number, attribute: number): number {
    return this.globalFightSiteAddAttr.get(site, attribute);
  }

  getGlobalFightCountryAddAttr(camp: number, attribute: number): number {
    return this.globalFightCountryAddAttr.get(camp, attribute);
  }

  getFightCountryAddAttr(camp: number, attribute: number): number {
    return this.fightCountryAddAttr.get(camp, attribute) + this.fightCountryAddAttr.get(HeroCamp.GLOBAL, attribute);
  }

  getFightFriendAddAttr(id: number, attribute: number): number {
    return this.fightFriendAttr.get(id, attribute);
  }

  /** The sum starts at 1, as in the battle's own average. */
  @computed get fightAveAttack(): number {
    if (!this.fightIds.length) return 0;
    const attacks = [...this.fightHeroDatas.values()].map((hero) => hero.getAttrValue(HeroAttrId.Attack));
    console.log('fightAveAttack', attacks.join(','));
    return attacks.reduce((sum, attack) => sum + attack, 1) / this.fightIds.length;
  }

  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  getReddot(): boolean {
    return services.hero.isHeroListRed;
  }

  /** The player's push carries the heroes' powers. */
  pushUpdate({ ps }: { ps?: Record<number, number> }): void {
    if (ps) this.heroPowerDatas = ps;
  }

  @action updateHeros(changes: readonly HeroChange[] | undefined, hasAuras = true): void {
    if (!changes?.length) return;
    for (const { o, v } of changes) {
      const hero = this.getHero(v.id);
      if (o === Operation.mod && hero) hero.updateData(v);
      else this.#takeHero(v);
    }
    if (hasAuras) this.updateFightCountryAddAttr();
    HeroAverageAttack.updateHeroAvageAttack();
  }

  @action updateHerosByBag(records: readonly HeroRecord[] | undefined): void {
    if (!records?.length) return;
    for (const record of records) this.#takeHero(record);
    HeroAverageAttack.updateHeroAvageAttack();
    // their fragments, won with them, are told first
    services.bag.updateHeroComposeList();
  }

  showHerosResult(ids: readonly number[]): void {
    if (ids.length) services.recruit.openRecruitShowView([...ids]);
  }

  @action updateAvatarHero(change: Change<AvatarRecord> | undefined): void {
    if (change) this.avatar?.updateData(change.v);
  }

  @action updatePosMap(formation: Formation): void {
    this.position_map.replace(Object.entries(formation).map(([position, id]) => [Number(position), Number(id)]));
    this.updateFightHeros();
    this.updateFightCountryAddAttr();
    this.updateFightFriendAddAttr();
    HeroAverageAttack.updateHeroAvageAttack();
  }

  @action updateFightHeros(): void {
    for (const hero of this.fightHeroDatas.values()) hero.updatePos(0);
    this.fightHeroDatas.clear();
    this.fightIds = [...this.position_map.values()];
    for (const [position, id] of this.position_map) {
      const hero = this.getHero(id);
      if (!hero) continue;
      hero.updatePos(position);
      this.fightHeroDatas.set(id, hero);
    }
    MCDataCaches.changeUserFormation([...this.fightIds]);
  }

  /** What the fighting heroes give to those of a camp. */
  @action updateFightCountryAddAttr(): void {
    this.fightCountryAddAttr.clear();
    for (const hero of this.fightHeroDatas.values()) this.fightCountryAddAttr.addAll(hero.cav_map);
  }

  @action updateFightFriendAddAttr(): void {
    this.fightFriendAttr.clear();
    for (const id of this.fightIds) {
      for (const fetterId of String(HeroConfig.getHeroBaseConfig(id)?.fetters || '').split(';').filter(Boolean)) {
        const fetter = HeroConfig.getHeroFriendConfig(fetterId);
        if (!fetter || !HeroUtils.isActiveFriend(fetter)) continue;
        this.fightFriendAttr.add(id, GameUtils.toPairList(fetter.fetattrs));
      }
    }
  }

  @action updateTavMap(sources: Sources = {}): void {
    this.tav_map.replace(numbered(sources));
    this.globalAddAttr.clear();
    for (const { ats } of this.tav_map.values()) this.globalAddAttr.add(ALL, ats);
    HeroAverageAttack.updateHeroAvageAttack();
  }

  updateVavMap(sources?: GroupedSources): void {
    this.#updateGrouped(this.vav_map, this.globalFightVocationAddAttr, sources);
  }

  updateSavMap(sources?: GroupedSources): void {
    this.#updateGrouped(this.sav_map, this.globalFightSiteAddAttr, sources);
  }

  updateCavMap(sources?: GroupedSources): void {
    this.#updateGrouped(this.cav_map, this.globalFightCountryAddAttr, sources);
  }

  @action updateOtherFights(): void {
    this.otherFightIds = Object.values(this.pHid ?? {});
  }

  @action pushHero({ tav, vav, uhs, sav, cav, aef }: Changed): void {
    if (tav) this.updateTavMap(tav);
    if (vav) this.updateVavMap(vav);
    this.updateHeros(uhs);
    if (sav) this.updateSavMap(sav);
    if (cav) this.updateCavMap(cav);
    if (aef) this._totalEffectList = aef;
  }

  readonly #onPush = ({ body }: Message<Changed>) => this.pushHero(body);

  @action #takeRoster({ ah, hs = [], ph = {}, tav, vav, sav, cav, aef = [], ps = {} }: Roster) {
    socket.removeListener(3460);
    socket.addListener(3460, this.#onPush);
    this.avatar = new AvatarHeroVo(ah);
    this.heros = hs.filter(isKnown).map((record) => this.getHero(record.id)?.renew(record) ?? new HeroVo(record));
    this.heroResults = [...this.heros];
    this.updatePosMap(ph);
    this.updateTavMap(tav);
    this.updateVavMap(vav);
    this.updateSavMap(sav);
    this.updateCavMap(cav);
    this._totalEffectList = aef;
    this.heroPowerDatas = ps;
    HeroAverageAttack.updateHeroAvageAttack();
    services.bag.loadHeroCompose();
  }

  /** A whole record: a known hero takes it over and keeps its place. */
  #takeHero(record: HeroRecord) {
    const hero = this.getHero(record.id);
    if (hero) hero.updateData(record);
    else if (isKnown(record)) this.heros.push(new HeroVo(record));
  }

  async #grow(reply: Promise<Grown>) {
    const { uh } = await reply;
    this.updateHeros(uh && [uh], false);
    this.notify();
  }

  async #growAvatar(reply: Promise<GrownAvatar>) {
    this.updateAvatarHero((await reply).ah);
  }

  #fillFormation({ ph }: LineUp) {
    if (ph) {
      const before = new Map(this.position_map);
      this.updatePosMap(ph);
      EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
      services.hero.openActiveFetterViewByoneKey(before, ph);
    }
    this.notify();
  }

  @action #takeOtherFormation({ pHid }: OtherLineUp) {
    if (pHid) this.pHid = pHid;
    this.updateOtherFights();
  }

  @action #updateGrouped(store: Map<number, Map<number, Attributes>>, sums: AttributeSums, sources: GroupedSources = {}) {
    store.clear();
    sums.clear();
    for (const [source, groups] of numbered(sources)) {
      const map = new Map(numbered(groups));
      store.set(source, map);
      sums.addAll(map);
    }
    HeroAverageAttack.updateHeroAvageAttack();
  }
}

function numbered<T>(map: Record<string, T>): [number, T][] {
  return Object.entries(map).map(([key, value]) => [Number(key), value]);
}

/** A hero newer than the tables can neither be shown nor fight; the others still do. */
const isKnown = ({ id }: HeroRecord) => Boolean(HeroConfig.getHeroBaseConfig(id));

/** What the steps done in the present degree have given, to be taken off. */
function withoutSteps({ id, lv, star, adv, an }: HeroVo): Record<number, number> {
  const less: Record<number, number> = {};
  for (let step = 0; step < an; step++) {
    for (const [attribute, value] of Object.entries(HeroUtils.getDegreeAddAttr(id, lv, star, adv, adv, step))) {
      less[Number(attribute)] = (less[Number(attribute)] ?? 0) - value;
    }
  }
  return less;
}

function recordOf({ id, lv, star, awk, adv, an }: HeroVo) {
  return { id, lv, star, awk, adv, an };
}
