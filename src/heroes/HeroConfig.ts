import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { GameUtils } from '../core/GameUtils.ts';
import { HeroAttrId } from '../core/kinds/heroKinds.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { onReset } from '../engine/reset.ts';
import { baseAttributes, coefficient, getHeroBasePower } from './heroMaths.ts';
import { stagesReached } from './stagesReached.ts';

export interface HeroBaseRow {
  id: number;
  name: string;
  quality: number;
  country: number;
  vocation: number;
  sex: number;
  icon: string;
  skin: number;
  baseskill: string;
  baseattr: string;
  multiple: string;
  attrparm: string;
  fetters: string;
  fragment: number;
  compose: number;
  onoff: number;
}

export interface FetterRow {
  id: number;
  name: string;
  desc: string;
  type: number;
  heroid: string;
  fetattrs: string;
}

export interface TalentRow {
  id: number;
  attribute: string;
  desc: string;
}

interface Derived {
  attrs: Record<number, number>;
  power: number;
}

interface LevelSum {
  /** Coins from the first level on. */
  coin: string;
  attrs: KeyValue[];
}

const IDS = { first: 21001, last: 24014 };
const PERCENT = 2;
const BANDS: Readonly<Record<number, keyof Tables['hero_init']>> = {
  [HeroAttrId.BaseAttack]: 'attackQua', [HeroAttrId.BaseDefense]: 'defenseQua', [HeroAttrId.BaseHp]: 'bloodQua',
};
const GRADES = ['ss', 's', 'a', 'b', 'c', 'd'].map((grade) => `yx_font_${grade}_png`);

const row = (table: keyof Tables, id: number | string): any => TableReader.getConfig()[table]?.get(Number(id));
const rowsOf = (table: keyof Tables): any[] => [...(TableReader.getConfig()[table]?.values() ?? [])];

/** The tables of the heroes, and what is worked out from them once. */
export class HeroConfig {
  static readonly #bases = new Map<number, Derived>();
  static readonly #levels = new Map<number, LevelSum>();
  static #percentAttrIds = new Set<number>();
  static #showAttrIds: number[] = [];

  static {
    onReset(() => {
      HeroConfig.#bases.clear();
      HeroConfig.#levels.clear();
      HeroConfig.#percentAttrIds = new Set();
      HeroConfig.#showAttrIds = [];
    });
  }

  static init(): void {
    HeroConfig.#bases.clear();
    HeroConfig.#levels.clear();
    HeroConfig.#sumLevels();
    const attributes = rowsOf('fight_attribute');
    HeroConfig.#percentAttrIds = new Set(attributes.filter(({ type }) => type === PERCENT).map(({ id }) => id));
    HeroConfig.#showAttrIds = attributes.filter(({ show }) => show).map(({ id }) => id);
    ItemConfig.regLoader(IDS.first, IDS.last, HeroConfig.getHeroBaseConfig);
  }

  static getInitValue = (key: keyof Tables['hero_init']): string => TableReader.getInit('hero_init')[key];

  static getHeroBaseConfig = (id: number): HeroBaseRow => row('hero_base', id);
  static getHeroStarConfig = (id: number) => row('hero_star', id);
  static getHeroBreakConfig = (id: number) => row('hero_awaken', id);
  static getHeroDegreeConfig = (id: number) => row('hero_advance', id);
  static getHeroLevelConfig = (level: number) => row('hero_level', level);
  static getHeroTalentConfig = (id: number): TalentRow | undefined => row('hero_talent', id);
  static getHeroFriendConfig = (id: number | string): FetterRow | undefined => row('hero_fetters', id);
  static getAttrConfigData = (id: number) => row('fight_attribute', id);
  static getHerotransformConfig = (id: number) => row('hero_transform', id);
  static getHerotrasformlevelConfig = (id: number) => row('hero_trasformlevel', id);

  /** What a hero has that the player does not own: its attributes at the first level. */
  static getHeroBaseData(id: number): Derived {
    let data = HeroConfig.#bases.get(id);
    if (!data) {
      const attrs = baseAttributes(id);
      HeroConfig.#bases.set(id, (data = { attrs, power: getHeroBasePower(attrs) }));
    }
    return data;
  }

  static getLvPlusMap = (level: number): LevelSum | undefined => HeroConfig.#levels.get(level);

  static get upgrade_max(): number {
    return HeroConfig.#levels.size;
  }

  static isPercent = (id: number): boolean => HeroConfig.#percentAttrIds.has(id);
  static getShowAttrIds = (): number[] => HeroConfig.#showAttrIds;

  static getFilterHeroBase(): Map<number, HeroBaseRow> {
    return new Map(rowsOf('hero_base').filter(({ onoff }) => onoff).map((hero) => [hero.id, hero]));
  }

  /** What a step towards the next degree costs beside the usual. */
  static getDegreeExtraSpend(id: number, degree: number, step: number): string {
    const entries = String(HeroConfig.getHeroDegreeConfig(id)?.extraspend ?? '').split('|');
    const entry = entries.map((text) => text.split(',')).find(([number]) => number === String(degree + 1));
    return entry?.[1]?.split(';')[step] ?? '';
  }

  /** The grade of a hero's attack, defence or hp as a picture. */
  static getAttSectionSouece(id: number, degree: number, attribute: number): string {
    const { condition = '', changeattrparm = '' } = HeroConfig.getHeroDegreeConfig(id) ?? {};
    const reached = stagesReached(condition, degree) - 1;
    const changed = reached >= 0 ? coefficient(String(changeattrparm).split('|')[reached], attribute) : undefined;
    const value = changed ?? coefficient(HeroConfig.getHeroBaseConfig(id).attrparm, attribute) ?? 0;
    return GRADES[HeroConfig.getAttLvByAttData(value, HeroConfig.getInitValue(BANDS[attribute]))] ?? '';
  }

  static getAttLvByAttData(value: number, bands: string): number {
    const index = bands.split('|').findIndex((band) => {
      const [upper, lower] = band.split(':').map(Number);
      return lower <= value && value <= upper;
    });
    return Math.max(0, index);
  }

  static getRecommendListByCamp = (camp: number): any[] =>
    rowsOf('hero_recommend').filter(({ country }) => country === camp);

  static getDisPlaces = (): any[] => rowsOf('hero_displace');

  static #sumLevels() {
    let sum: LevelSum = { coin: '0', attrs: [] };
    for (const { id, coin, addattr } of rowsOf('hero_level')) {
      const attrs = GameUtils.toPairList(addattr);
      sum = { coin: BigNumUtils.plus(sum.coin, coin), attrs: GameUtils.mergekvs(sum.attrs, attrs) };
      HeroConfig.#levels.set(id, sum);
    }
  }
}
