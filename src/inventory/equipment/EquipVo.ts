import { action, observable, observableRef } from 'mobx';
import type { AwardEntry, BagItemVo } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { Attribute } from '../../core/values/Attribute.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import type { IconExtra } from '../../ui/icons/CommIconData.ts';
import type { Grade } from './bestSpare.ts';
import { EquipConfig, type EquipRow, type SmeltRow } from './EquipConfig.ts';
import { EquipSuit, type SuitEffect } from './EquipSuit.ts';

export type Uid = number | string;

/** A piece as the server tells it. */
export interface EquipRecord {
  uid?: Uid;
  id: number;
  /** Who wears it. */
  hid?: number;
  /** Level. */
  s?: number;
  star?: number;
  /** Smelt level. */
  sl?: number;
  /** Experience in it. */
  se?: number;
  /** Activated cells by the kind of potential. */
  pot?: Record<number, number[]>;
  /** What its levels have cost. */
  lc?: AwardEntry[];
  /** What smelting has cost. */
  sc?: AwardEntry[];
  /** What its stars have cost. */
  starC?: AwardEntry[];
  /** What its potential has cost. */
  potC?: AwardEntry[];
}

type Grown = EquipRecord & Required<Pick<EquipRecord, 's' | 'star' | 'sl' | 'se'>>;
type ShownGrowth = IconExtra & Pick<EquipRecord, 'lc' | 'sc' | 'starC' | 'potC' | 'se'>;

const MARK = 4;
const SUIT_COUNTS = [2, 3, 4] as const;

/** A piece of equipment with all that has become of it. */
export class EquipVo implements BagItemVo {
  readonly uid: Uid;
  readonly id: number;
  config: EquipRow;
  /** Where it is worn: one of `Equip.Suit`. */
  readonly epos: number;
  readonly c = '1';
  hid: number | undefined;
  @observableRef accessor vo!: Grown;
  @observable accessor fisrtRed = false;

  constructor(record: EquipRecord) {
    this.uid = record.uid!;
    this.id = record.id;
    this.config = EquipConfig.of(record.id)!;
    this.epos = this.config?.pos;
    this.hid = record.hid;
    this.resetVo(record);
  }

  /** What an icon shows beside the item. */
  static createItemIconExtra({ uid, s, star, sl, lc, sc, starC, se, potC }: EquipRecord, withPotential = false): ShownGrowth {
    const kind = withPotential && uid !== undefined ? services.build.getActiveMaxPotential(uid) : 0;
    const potentialImg = EquipConfig.getPotentialInfoById(kind, MARK);
    return { uid, lv: s, star, break: sl, lc, sc, starC, se, potC, potentialImg };
  }

  /** Another piece with the growth of this one. */
  static createItemClone({ vo }: EquipVo, row: EquipRow): EquipVo {
    return Object.assign(new EquipVo(vo), { config: row });
  }

  createItemIconExtra(withPotential = false): ShownGrowth {
    return EquipVo.createItemIconExtra(this.vo, withPotential);
  }

  @action resetVo(record: EquipRecord): void {
    const { s = 0, sl = 0, se = 0, star = 0 } = record;
    this.vo = { ...record, s, sl, se, star };
  }

  /** As `resetVo`, for a whole list that the server has sent again. Windows that show the piece keep their place. */
  renew(record: EquipRecord): this {
    this.resetVo(record);
    return this;
  }

  @action setFirstRed(flag: boolean): void {
    this.fisrtRed = flag;
  }

  get grade(): Grade {
    const { s, star, sl } = this.vo;
    return { quality: this.config.quality, s, star, sl, id: this.id };
  }

  /** The name of who wears it. */
  getUser(): string {
    return this.hid && user.hero.getHero(this.hid) ? HeroConfig.getHeroBaseConfig(this.hid).name : '';
  }

  // --- how far it can go ---

  get isUpgradeMax(): boolean {
    return this.vo.s >= EquipConfig.upgrade_max;
  }

  get isStarMax(): boolean {
    return this.vo.star >= (EquipConfig.starMax(this.config.quality) ?? Infinity);
  }

  get isSmeltMax(): boolean {
    return this.vo.sl >= (EquipConfig.smeltMax(this.config.quality) ?? Infinity);
  }

  /** Its smelt level is full and waits for a break. */
  get isSmeltBreak(): boolean {
    const row = this.getSmeltConfig(this.vo.sl);
    return !this.isSmeltMax && row !== undefined && this.vo.se >= row.expmax;
  }

  /** It has growth that a piece in its place can take over. Stars stay with it. */
  get isCanExtended(): boolean {
    const { s, sl, se, pot } = this.vo;
    return s > 0 || sl > 0 || se > 0 || Object.keys(pot ?? {}).length > 0;
  }

  get isCanStar(): boolean {
    return this.config.quality >= EquipConfig.starLimit;
  }

  get isCanSmelt(): boolean {
    return this.config.quality >= EquipConfig.smeltLimit;
  }

  get isCanShow(): boolean {
    return this.config.quality >= EquipConfig.getShowConfig().quality;
  }

  get isCanReplace(): boolean {
    return this.config.quality >= EquipConfig.getSubstituteConfig().quality;
  }

  // --- what it gives ---

  get levelAttr(): KeyValue[] {
    return this.#attributesAt(this.vo.s);
  }

  get levelNextAttr(): KeyValue[] {
    return this.isUpgradeMax ? [] : this.#attributesAt(this.vo.s + 1);
  }

  /** Fragments for the next star. */
  get starUpgradeCost(): number {
    return this.isStarMax ? 0 : Number(this.#starRow(this.vo.star + 1)?.staritem ?? 0);
  }

  /** What a star alone gives. */
  starAttr(star: number): KeyValue[] {
    const row = this.#starRow(star);
    return row ? Attribute.transformAttr(row.starattr) : [];
  }

  totalStarAttr(star: number): KeyValue[] {
    if (!this.#starRow(star)) return [];
    const reached = this.#starRows.filter(({ starlevel }) => starlevel <= star).toSorted((a, b) => a.starlevel - b.starlevel);
    return Attribute.mixinAttr(1, ...reached.map(({ starattr }) => Attribute.transformAttr(starattr)));
  }

  /** The milestone that comes next, or else the one that is reached now; past the last one, the first. */
  starExAttr(star: number): Tables['equip_star'] | undefined {
    const milestones = this.#starRows.filter(({ staraddattr }) => staraddattr);
    return milestones.find(({ starlevel }) => starlevel > star) ?? milestones.find(({ starlevel }) => starlevel === star) ?? milestones[0];
  }

  getSmeltConfig(level: number): SmeltRow | undefined {
    return EquipConfig.smelt(this.config.quality, this.epos).find(({ smeltlevel }) => smeltlevel === level);
  }

  smeltAttr(level: number, experience: number): KeyValue[] {
    return EquipConfig.computeSmeltAttr(this.config, level, experience);
  }

  /** What its suit can give, and whether that works for a hero: always in the same order. */
  suitEffects(hero = this.hid): SuitEffect[] {
    if (!this.config) return [];
    const suit = this.config.equipsuitid;
    const worn = hero ? EquipSuit.countWorn(hero, suit) : 0;
    const isFor = (test: (hero: number) => boolean) => Boolean(hero && test(hero));
    return [
      ...SUIT_COUNTS.map((count) => ({ key: `suitKey_${count}`, isActvie: worn >= count })),
      ...(EquipSuit.getStarSuits(suit) ?? []).map(({ id, starlevel }) =>
        ({ key: `starKey_${starlevel}`, isActvie: isFor((by) => EquipSuit.isActiveStarSuit(by, id)) })),
      ...EquipSuit.getSmeltSuits(suit).map((row) =>
        ({ key: `smeltKey_${row.smeltlevel}`, isActvie: isFor((by) => EquipSuit.isActiveSmetlSuit(by, row)) })),
      ...EquipSuit.getPotentialSuits(suit).map((row) =>
        ({ key: `potentialKey_${row.potential}`, isActvie: isFor((by) => EquipSuit.isActivePotentialSuit(by, row)) })),
    ];
  }

  get #starRows() {
    return EquipConfig.star(this.config.quality, this.epos);
  }

  #starRow(star: number) {
    return this.#starRows.find(({ starlevel }) => starlevel === star);
  }

  #attributesAt(level: number) {
    const { attribute, upgradeattr } = this.config;
    return Attribute.mixinAttr(1, Attribute.transformAttr(attribute), Attribute.transformAttr(upgradeattr, level));
  }
}
