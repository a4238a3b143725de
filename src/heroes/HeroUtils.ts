/*
 * Answers questions about heroes, such as costs, talents, fetters, looks, skills and window pages,
 * mostly from packed strings in the config tables. Nothing is kept between calls; the player's own
 * state comes from the user and the services. The rises in quality over the base pick the entry
 * that replaces a skin or a second skill. Both fetter checks share one rule and differ in where
 * they look up pieces and commands. Opening a page first passes the test that the page exists,
 * then the one for stars.
 */
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { GameUtils } from '../core/GameUtils.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { HeroConst } from '../core/kinds/HeroConst.ts';
import { getAttrStr, getAttrValue } from '../core/values/getAttrStr.ts';
import { FetterMemberKind, HeroViewTab } from '../core/kinds/heroKinds.ts';
import { i18n, tr2 } from '../core/i18n.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { services } from '../core/services.ts';
import { TextColor } from '../core/values/TextColor.ts';
import { user } from '../core/user.ts';
import type { TextFlow } from '../engine/text/markup.ts';
import { addHeroAnimator, removeHeroAnimator } from '../ui/hero/heroAnimator.ts';
import { type FetterRow, HeroConfig, type TalentRow } from './HeroConfig.ts';
import { getAttrPower, getHeroBasePower, getHeroLvAddAttr, getHeroSpecialValue } from './heroMaths.ts';
import type { HeroVo } from './HeroVo.ts';

type Attributes = Record<number, number>;

const HIGHEST_LEVEL = 4000;
const Text = { attribute: 281, needsStarsToBreak: 258, needsStarsForDegree: 259 } as const;

/** What a growth page needs, beside its system being open. */
const GROWTH_PAGES: Readonly<Record<number, { config: (id: number) => any; tip: number }>> = {
  [HeroViewTab.BREAK]: { config: (id) => HeroConfig.getHeroBreakConfig(id), tip: Text.needsStarsToBreak },
  [HeroViewTab.DEGREE]: { config: (id) => HeroConfig.getHeroDegreeConfig(id), tip: Text.needsStarsForDegree },
};

/** Stateless helpers around heroes, for screens of all systems. */
export const HeroUtils = {
  getAttrName: (id: number): string => HeroConfig.getAttrConfigData(id)?.name,
  getAttrValue,
  getAttrStr,
  getHeroLvAddAttr,
  getHeroSpecialValue,
  getAttrPower,
  getHeroBasePower,

  getAttrStrT: (id: number, value: number, colour: string = TextColor._YELLOW_LIGHT): string =>
    i18n(Text.attribute, HeroUtils.getAttrName(id), colour, getAttrValue(id, value)),

  getAttrTextFlow: (id: number, value: number, colour?: string, beside?: number): TextFlow => tr2(getAttrStr(id, value, colour, beside)),

  getUpLvCoinRatio(quality: number): number {
    // A quality that the table doesn't list pays the plain price.
    return GameUtils.str2kvmap(HeroConfig.getInitValue('coinParm'))[quality] ?? 1;
  },

  /** The coins from one level to another, for a hero of that base quality. */
  calculateUpGradeCoin(quality: number, from: number, to: number): string {
    // An empty or zero maxLevel also ends in the fallback, since NaN and 0 are both falsy.
    const highest = Number.parseInt(HeroConfig.getInitValue('maxLevel'), 10) || HIGHEST_LEVEL;
    // the table may end before
    const coinOf = (level: number) => HeroConfig.getLvPlusMap(Math.min(level, HeroConfig.upgrade_max))?.coin ?? '0';
    // Each row holds the total up to its level, so the cost is one subtraction, however many
    // levels lie between.
    const coins = BigNumUtils.minus(coinOf(Math.min(to, highest)), coinOf(from));
    // Rounding comes after the ratio and goes up: a difference of 101 at 1.5 gives 151.5 and costs
    // 152.
    return BigNumUtils.integerValue(BigNumUtils.mult(coins, HeroUtils.getUpLvCoinRatio(quality)), BigNumUtils.ROUND_UP);
  },

  /** What a step towards the next degree adds. */
  getDegreeAddAttr(id: number, _level: number, _star: number, degree: number, _to: number, step: number): Attributes {
    // Degrees are parted by "|" and their steps by ";", both counted from 0: in "a;b|c;d", degree
    // 1 and step 0 give c. Past either end the result is an empty map.
    const part = String(HeroConfig.getHeroDegreeConfig(id)?.extraattr ?? '').split('|')[degree];
    const entry = part?.split(';')[step];
    return entry ? GameUtils.str2kvmap(entry) : {};
  },

  getHeroStarTalentData: (id: number, star: number) =>
    talentAt(HeroConfig.getHeroStarConfig(id)?.startalent, star),

  getHeroBreakTalentData: (id: number, level: number) =>
    talentAt(HeroConfig.getHeroBreakConfig(id)?.awakentalent, level),

  getHeroDegreeTalentData: (id: number, degree: number) =>
    talentAt(HeroConfig.getHeroDegreeConfig(id)?.advancetalent, degree),

  /** The next talent that breaks bring, or else the last one. */
  getHeroBreakRecentTalentData(id: number, level: number): KeyValue<TalentRow | undefined> | undefined {
    const talents = GameUtils.toPairList(HeroConfig.getHeroBreakConfig(id)?.awakentalent);
    // Takes the first match, so the list must ascend by break level. With talents at 2, 4 and 6,
    // level 2 gives 4, and level 6 finds nothing above and falls back to 6. An empty list gives
    // undefined.
    const talent = talents.find(({ k }) => k > level) ?? talents.findLast(({ k }) => k <= level);
    return talent && { k: talent.k, v: HeroConfig.getHeroTalentConfig(talent.v) };
  },

  /** Whether a fetter works for the player's formation. */
  isActiveFriend(fetter: FetterRow): boolean {
    const [owner] = partnersOf(fetter);
    return isActive(fetter, user.hero.fightIds, {
      // Asked only for fetters of the piece kind, and looks at what the owner wears, not the whole
      // formation.
      hasEquip: (id) => services.equipView.getHidWear(owner).some((piece) => piece.id === id),
      hasCommand: (type) => services.deploy.isHasComType(owner, type),
    });
  },

  /** The same for another player, by what the owner wears. */
  isOtherActiveFriend(
    fetter: FetterRow, fightIds: readonly number[], equips: readonly number[], commands: readonly number[],
  ): boolean {
    return isActive(fetter, fightIds, {
      hasEquip: (id) => equips.includes(id),
      hasCommand: (type) => services.deploy.isOtherHasComType(commands, type),
    });
  },

  addHeroAnimator,
  removeHeroAnimator,

  /** How often degrees have raised a hero's quality. */
  getQualityDegreeCount: (id: number, quality: number | undefined): number =>
    quality ? quality - HeroConfig.getHeroBaseConfig(id).quality : 0,

  getHeroSkin: (id: number, quality: number): number =>
    changedAt(id, quality, 'changemodel') ?? HeroConfig.getHeroBaseConfig(id).skin,

  getHeroSkills(id: number, quality: number): number[] {
    const [first, second] = HeroConfig.getHeroBaseConfig(id).baseskill.split(';').map(Number);
    // Only the second skill gives way to a degree's; the first stays at every quality.
    return [first, changedAt(id, quality, 'changeskill') ?? second];
  },

  /** Whether there is such a page of the hero window for a hero. He may lack the stars for it. */
  hasPage(page: number, hero: HeroVo | undefined, isTelling = false): hero is HeroVo {
    // The return type narrows the hero, so callers may use him without another check once this has
    // passed.
    if (!hero) return false;
    const system = HeroConst.sysIdCorrPondTabtype[page];
    if (system && !checkSystemOpenCondition(system, isTelling)) return false;
    const growth = GROWTH_PAGES[page];
    // A missing rank counts as -1, the mark of a hero without this kind of growth. Pages not
    // listed in GROWTH_PAGES need no rank.
    return !growth || Number(growth.config(hero.id)?.rank ?? -1) !== -1;
  },

  /** Whether it opens for him. */
  checkOpenView(page: number, hero: HeroVo | undefined, isTelling = false): boolean {
    if (!HeroUtils.hasPage(page, hero, isTelling)) return false;
    const growth = GROWTH_PAGES[page];
    // Only break and degree pages ask for the highest star; the others open as soon as they exist.
    if (!growth || hero.isMaxStar) return true;
    if (isTelling) services.tips.show(growth.tip);
    return false;
  },
};

function talentAt(list: string | undefined, at: number) {
  // Needs an exact match: a star or level between two talents gives undefined, not the nearest
  // one.
  const talent = GameUtils.toPairList(list).find(({ k }) => k === at);
  return talent && HeroConfig.getHeroTalentConfig(talent.v);
}

/** What a hero has in place of its own since its quality has risen; nothing when the list ends before. */
function changedAt(id: number, quality: number, field: 'changemodel' | 'changeskill'): number | undefined {
  const steps = HeroUtils.getQualityDegreeCount(id, quality);
  if (steps <= 0) return undefined;
  // The first rise reads entry 0: base quality 3 and quality 5 make two steps, hence entry 1. A
  // blank, zero or unreadable entry becomes undefined, so that the callers' ?? falls back to the
  // hero's own value.
  return Number(String(HeroConfig.getHeroDegreeConfig(id)?.[field] ?? '').split('|')[steps - 1]) || undefined;
}

function partnersOf({ heroid }: FetterRow): [owner: number, partner: number] {
  // The second number is a hero id, a piece id or a command type, depending on the fetter's type.
  const [owner, partner] = heroid.split(';').map(Number);
  return [owner, partner];
}

/**
 * Lets one rule serve the player and others, whose pieces and commands are looked up differently.
 */
interface Belongings {
  hasEquip(id: number): boolean;
  hasCommand(type: number): boolean;
}

function isActive(fetter: FetterRow, fightIds: readonly number[], { hasEquip, hasCommand }: Belongings): boolean {
  const [owner, partner] = partnersOf(fetter);
  // Comes before the kinds are told apart: without its owner in the fight no fetter works,
  // whatever the partner.
  if (!fightIds.includes(owner)) return false;
  if (fetter.type === FetterMemberKind.HERO) return fightIds.includes(partner);
  // Every type besides hero and piece is taken as a command.
  return fetter.type === FetterMemberKind.EQUIP ? hasEquip(partner) : hasCommand(partner);
}
