import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../core/items/Item.ts';
import { HeroConst } from '../core/kinds/HeroConst.ts';
import { HeroAttrId } from '../core/kinds/heroKinds.ts';
import { updateObject } from '../core/merge.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { after, cancel } from '../engine/loop.ts';
import { HeroConfig } from './HeroConfig.ts';
import { attributeWeight, heroPower } from './heroMaths.ts';
import { HeroUtils } from './HeroUtils.ts';
import { stagesReached } from './stagesReached.ts';

export interface Attributes {
  ats: { k: number; v: number }[];
}

/** A hero as the server sends it. */
export interface HeroRecord {
  id: number;
  /** Level. */
  lv?: number;
  star?: number;
  /** Breaks. */
  awk?: number;
  /** Degree. */
  adv?: number;
  /** Steps done towards the next one. */
  an?: number;
  /** What its levels, breaks and degrees have cost. */
  lc?: AwardEntry[];
  /** Its attributes by source. */
  tav?: Record<string, Attributes>;
  /** What it gives to heroes of a camp while it fights. */
  cav?: Record<string, Attributes>;
  /** Passive effects. */
  efl?: number[];
}

/** A hero before a step of its growth, for the pop-up that shows what the step has brought. */
export interface HeroSnapshot {
  id: number;
  power: number;
  attack: number;
  defense: number;
  hp: number;
  star?: number;
  awk?: number;
  adv?: number;
}

const REBUILD_MS = 200;
const PLAIN = 1;
const FRONT_ROW = 4;
const BACK_ROW = 5;
const LAST_FRONT_POSITION = 3;

/** One of the player's heroes: what the server says of it, and what its attributes come to. */
export class HeroVo {
  id = 0;
  /** Level. */
  @observable accessor lv = 1;
  @observable accessor star = 0;
  @observable accessor awk = 0;
  @observable accessor adv = 0;
  /** Steps done towards the next degree. */
  @observable accessor an = 0;
  readonly tav_map = observable.map<number, Attributes>();
  readonly cav_map = observable.map<number, Attributes>();
  heroAttr: Record<number, number> = {};
  /** 0: not in the formation. */
  @observable accessor pos = 0;
  efl: number[] | undefined;
  /** What its levels, breaks and degrees have cost. */
  lc: AwardEntry[] = [];
  /** Rises when the sums are new, so that screens draw them. */
  @observable accessor _attrVersion = 0;
  #rebuild = 0;

  constructor(record: HeroRecord) {
    this.updateData(record);
  }

  @action updateData({ tav, cav, ...fields }: Partial<HeroRecord>): void {
    updateObject(this, fields);
    if (tav) this.updateTavMap(tav);
    if (cav) this.updateCavMap(cav);
  }

  /** Takes over a whole record, which leaves out what is as at first. Windows that show the hero keep their place. */
  renew(record: HeroRecord): this {
    this.updateData({ lv: 1, star: 0, awk: 0, adv: 0, an: 0, lc: [], ...record });
    return this;
  }

  @action updateTavMap(sources: Record<string, Attributes>): void {
    this.tav_map.replace(Object.entries(sources).map(([key, value]) => [Number(key), value]));
    // several changes in a row make one sum
    this.#rebuild ||= after(REBUILD_MS, this.#sumAttributes, this);
  }

  @action updateCavMap(camps: Record<string, Attributes>): void {
    this.cav_map.replace(Object.entries(camps).map(([key, value]) => [Number(key), value]));
  }

  updatePos(pos: number): void {
    this.pos = pos;
  }

  /** Sums the attributes now if a change waits for it. */
  refreshAttributes(): void {
    if (this.#rebuild) this.#sumAttributes();
  }

  /** What it is like now, or with more or less of some attributes. */
  snapshot(extra?: Record<number, number>): HeroSnapshot {
    this.refreshAttributes();
    const [attack, defense, hp] = [HeroAttrId.Attack, HeroAttrId.Defense, HeroAttrId.Hp].map((id) => this.getAttrValue(id, extra));
    return { id: this.id, power: this.selfPower, attack, defense, hp };
  }

  get quality(): number {
    const { quality } = HeroConfig.getHeroBaseConfig(this.id);
    if (!this.adv) return quality;
    return quality + stagesReached(HeroConfig.getHeroDegreeConfig(this.id)?.condition, this.adv);
  }

  get skills(): number[] {
    return HeroUtils.getHeroSkills(this.id, this.quality);
  }

  get skin(): number {
    return HeroUtils.getHeroSkin(this.id, this.quality);
  }

  get effectList(): number[] | undefined {
    return this.efl;
  }

  get getCampType(): number {
    return HeroConfig.getHeroBaseConfig(this.id).country;
  }

  @computed get isMaxLv(): boolean {
    return this.lv >= Number.parseInt(HeroConfig.getInitValue('maxLevel'), 10);
  }

  @computed get isMaxStar(): boolean {
    return this.star >= Number(HeroConfig.getHeroStarConfig(this.id)?.rank ?? 0);
  }

  @computed get isMaxBreak(): boolean {
    return this.awk >= Number(HeroConfig.getHeroBreakConfig(this.id)?.rank ?? -1);
  }

  @computed get isMaxDegree(): boolean {
    const rank = Number(HeroConfig.getHeroDegreeConfig(this.id)?.rank ?? -1);
    return rank === -1 || this.adv >= rank;
  }

  /** An attribute with every bonus that counts for the hero where it stands. */
  getAttrValue(id: number, extra?: Record<number, number>, isCombined = true): number {
    const own = this.#own(id) + (extra?.[id] || 0) + user.hero.getGlobalAddAttr(id) + this.#formationBonus(id);
    const value = isCombined ? own + combine(id, (part) => this.getAttrValue(part, extra)) : own;
    return whole(id, value);
  }

  /** The list that a battle unit is made from: it combines base and percentages itself. */
  getAttrbutes(): { k: number; v: number }[] {
    this.refreshAttributes();
    const ids = [...(TableReader.getConfig().fight_attribute?.keys() ?? [])] as number[];
    return ids.map((k) => ({ k, v: this.getAttrValue(k, undefined, false) })).filter(({ v }) => v !== 0);
  }

  getForbidAttrValue(id: number): number {
    const camp = this.pos ? user.forbidArea.getFightCountryAddAttr(this.getCampType, id) : 0;
    return whole(id, this.#own(id) + combine(id, (part) => this.getForbidAttrValue(part)) + camp);
  }

  getAttrPower(id: number): number {
    return attributeWeight(id) * this.getAttrValue(id);
  }

  getForbidPower(id: number): number {
    return attributeWeight(id) * this.getForbidAttrValue(id);
  }

  /** The server's figure if it has sent one. */
  get selfPower(): number {
    return Number(user.hero.heroPowerDatas[this.id]) || heroPower((id) => this.getAttrPower(id));
  }

  get selfForbidPower(): number {
    return heroPower((id) => this.getForbidPower(id));
  }

  #own(id: number) {
    void this._attrVersion;
    return this.heroAttr[id] ?? 0;
  }

  #formationBonus(id: number) {
    if (!this.pos) return 0;
    const { vocation, country } = HeroConfig.getHeroBaseConfig(this.id);
    const row = this.pos <= LAST_FRONT_POSITION ? FRONT_ROW : BACK_ROW;
    const { hero } = user;
    return hero.getGlobalFightVocationAddAttr(vocation, id) + hero.getGlobalFightSiteAddAttr(row, id)
      + hero.getGlobalFightCountryAddAttr(country, id) + hero.getFightCountryAddAttr(country, id)
      + hero.getFightFriendAddAttr(this.id, id);
  }

  @action #sumAttributes() {
    cancel(this.#rebuild);
    this.#rebuild = 0;
    this.heroAttr = {};
    for (const { ats } of this.tav_map.values()) {
      for (const { k, v } of ats) this.heroAttr[k] = (this.heroAttr[k] ?? 0) + Number(v);
    }
    this._attrVersion++;
  }
}

/** Attack, defence and hp: the base, raised by one percentage after the other. */
function combine(id: number, valueOf: (part: number) => number): number {
  const [base, ...percentages] = HeroConst.herpSpecialAttrIdMap[id] ?? [];
  if (base === undefined) return 0;
  return percentages.reduce((value, part) => value * (1 + valueOf(part) || 1), valueOf(base) || 0);
}

function whole(id: number, value: number): number {
  return HeroConfig.getAttrConfigData(id)?.type === PLAIN ? Math.floor(value) : value;
}
