/*
 * Holds which hero and talent are selected, and works out from tables, bag and stored progress
 * what may be done with them. Selecting a hero also selects the first talent of his first tier.
 * The screen's buttons end in raise(), choose() and reset(), which check the conditions, tell the
 * player what is lacking and otherwise send a request through the stored model. Its reply changes
 * the records from which the questions here are answered anew.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeroConfig } from '../HeroConfig.ts';

/** An option of the talent tree. */
export interface TalentNode {
  hid: number;
  /** Its tier, from 1 on, and its place there, from 0 on. */
  count: number;
  index: number;
  skillId: string;
  icon: string;
  name: string;
}

const SYSTEM = 99;
/** The formation's positions. */
const POSITIONS = 6;
const Text = {
  sources: 223, noMoney: 514, resetCost: 2074, nothingChosen: 8230, otherChosen: 8231, lowLevel: 8271, previousFirst: 8273,
  top: 8288, wrongStar: 8290, lacking: 8291, resetTitle: 8297, resetAmount: 8298, reset: 8301,
} as const;
/** Of the tiers, from the first on. */
const TIERS = [
  { frame: 'ybgz_img_jnklv_png', colour: '#52DC73' }, { frame: 'ybgz_img_jnklan_png', colour: '#6CE2F4' },
  { frame: 'ybgz_img_jnkzi_png', colour: '#F56DF3' }, { frame: 'ybgz_img_jnkcheng_png', colour: '#F39C36' },
  { frame: 'ybgz_img_jnkhon_png', colour: '#F33737' }, { frame: 'ybgz_img_jnkjin_png', colour: '#FECB00' },
] as const;

/**
 * Tiers count from 1, so tier 1 reads place 0. A tier outside the list gets the look of the first.
 */
export const tierLook = (tier: number) => TIERS[tier - 1] ?? TIERS[0];

/**
 * Taken off its class and called without a "this", so getInitValue must not depend on one.
 */
const setting = HeroConfig.getInitValue;
export const starNeeded = () => Number(setting('transformStar'));
const tierLevels = () => keyValues.toPairList(setting('transformLv'));
/**
 * Goes by the pair's place in the setting and returns its value: with the values 10 and 20, tier 2
 * needs level 20. A tier beyond the list gives 0, which any level reaches.
 */
export const levelOfTier = (tier: number): number => tierLevels()[tier - 1]?.v ?? 0;

/**
 * Columns that run parallel: the same tier and index give a talent's id, icon and name. In
 * "1:9101;2:9102,9103" tier 2 is found by its place between the semicolons, not by the number
 * before the colon, and gives 9102 and 9103. A missing row or tier gives one empty string, not an
 * empty list.
 */
type Lists = 'transformtalent' | 'transformicon' | 'transformname';
/** The options of a hero's tier: "2:9102,9103" is the second. */
export const optionsOf = (hero: number, tier: number, list: Lists): string[] =>
  (TableReader.row('hero_transform', hero)?.[list].split(';')[tier - 1]?.split(':')[1] ?? '').split(',');

export const levelRow = (level: number) => TableReader.row('hero_trasformlevel', level);

/** Whose transformation shows, which talent is chosen in the tree, and what can be done. */
export class MercenaryTransformationViewModel extends ViewModel {
  @observable accessor hid = 0;
  /**
   * The tier of the selected talent, from 1 on; the index below is its place within that tier,
   * from 0 on.
   */
  @observable accessor count = 1;
  @observable accessor index = 0;
  @observable accessor skillid: string | undefined;
  @observable accessor icon: string | undefined;
  @observable accessor name: string | undefined;
  /** Heroes that the player has looked at: a level alone doesn't light them any more. */
  readonly openTabIndex = observable.map<number, boolean>();

  static getInst(): MercenaryTransformationViewModel {
    return singleton(MercenaryTransformationViewModel);
  }

  @action override init(): void {
    this.hid = this.index = 0;
    this.count = 1;
  }

  @action setHeroId(hid: number): void {
    this.hid = hid;
  }

  /**
   * Changes the five values in one action, so that observers don't see a new tier together with an
   * old index.
   */
  @action setSkillId(talent: string, tier: number, icon: string, name: string, index: number): void {
    Object.assign(this, { skillid: talent, count: tier, icon, name, index });
  }

  /** Chooses a hero, and the first talent of his tree. */
  selectHero(hid: number): void {
    // Has to come first, because the getFirst methods below look up the hero that is set here.
    this.setHeroId(hid);
    this.setSkillId(this.getFirstSkillid(), 1, this.getFirstIcon(), this.getFirstName(), 0);
  }

  getTransFormationLv(hid: number): number {
    return user.mercenaryTransformation.tlv[hid] ?? 0;
  }

  canActive(hid: number, tier: number): boolean {
    return this.getTransFormationLv(hid) >= levelOfTier(tier);
  }

  /** Whether a tier is chosen. */
  isshow(hid: number, tier: number): boolean {
    return this.chosenOf(hid, tier) !== undefined;
  }

  isActive(hid: number, tier: number, talent: number | string): boolean {
    return this.isshow(hid, tier) && this.#chosenTalent(hid, tier) === Number(talent);
  }

  /** Whether the tier holds another talent. */
  handleSkills(hid: number, tier: number, talent: number | string): boolean {
    // False as well when nothing is chosen in the tier; then isActive() is false too.
    return this.isshow(hid, tier) && this.#chosenTalent(hid, tier) !== Number(talent);
  }

  /**
   * The place of the chosen option. 0 is a real choice, so callers must test for undefined and not
   * for a falsy value.
   */
  chosenOf(hid: number, tier: number): number | undefined {
    return user.mercenaryTransformation.hlt[hid]?.[tier];
  }

  /** Whether the next tier waits for a choice. */
  canChange(hid: number): boolean {
    if (!hid) return false;
    const tiers = tierLevels().length;
    // Counts the chosen tiers and looks at the one after, relying on their being chosen in order.
    // With 2 of 6 chosen it is tier 3. With 6 chosen the cap keeps it at 6, which is already
    // taken, so the answer is no.
    const next = Math.min(Object.keys(user.mercenaryTransformation.hlt[hid] ?? {}).length + 1, tiers);
    return this.canActive(hid, next) && !this.isshow(hid, next) && (next === 1 || this.isshow(hid, next - 1));
  }

  canLevel(hid: number): boolean {
    const hero = user.hero.getHero(hid);
    const top = TableReader.row('hero_transform', hid)?.trasformlevel ?? 0;
    // A hero without a table row has a top of 0 and stops here, as does one at his top, before a
    // price is looked up.
    if (!hero?.isMaxStar || this.getTransFormationLv(hid) >= top) return false;
    const [cost] = this.costOf(hid);
    return ItemUtils.isEnough(cost.k, cost.v)
      && ItemUtils.isEnough(HeroConfig.getHeroBaseConfig(hid).fragment, this.getneedHeroByid(hid) ?? 0);
  }

  canLevelTest(hid: number): boolean {
    return !this.openTabIndex.get(hid) && this.canLevel(hid);
  }

  costOf(hid: number): KeyValue[] {
    // The row of the current level holds the price of the step to the next one, so the row of
    // level 0 pays for level 1.
    return keyValues.toPairList(levelRow(this.getTransFormationLv(hid))?.cost);
  }

  /** Fragments of his own that the next level asks; nothing for most. */
  getneedHeroByid(hid: number): number | undefined {
    const { quality } = HeroConfig.getHeroBaseConfig(hid);
    // The row lists amounts by hero quality. Without an entry for his quality the result is
    // undefined, which callers count as 0 or use to hide the fragments.
    return keyValues.toPairList(levelRow(this.getTransFormationLv(hid))?.patchnum).find(({ k }) => k === quality)?.v;
  }

  getaddAttribute1(level: number): number {
    return sumTo(level, 0);
  }

  getaddAttribute2(level: number): number {
    return sumTo(level, 1);
  }

  /**
   * Flattens the tiers into one list, first tier first, in the order in which the screen fills its
   * nodes. A tier without options still adds one entry with an empty id.
   */
  getSkillShowList(hid: number): TalentNode[] {
    return TIERS.flatMap((_, i) => {
      const count = i + 1;
      const icons = optionsOf(hid, count, 'transformicon');
      const names = optionsOf(hid, count, 'transformname');
      return optionsOf(hid, count, 'transformtalent').map((skillId, index) => ({ hid, count, index, skillId, icon: icons[index], name: names[index] }));
    });
  }

  /** The talent that is selected in the tree: the first one until the player selects another. */
  get selected(): TalentNode {
    // The defaults step in for undefined, that is, until setSkillId() has run for the first time.
    const { hid, count, index, skillid = this.getFirstSkillid(), icon = this.getFirstIcon(), name = this.getFirstName() } = this;
    return { hid, count, index, skillId: skillid, icon, name };
  }

  getFirstSkillid = (): string => optionsOf(this.hid, 1, 'transformtalent')[0];
  getFirstIcon = (): string => optionsOf(this.hid, 1, 'transformicon')[0];
  getFirstName = (): string => optionsOf(this.hid, 1, 'transformname')[0];

  /** Every tree has the same shape. */
  getSkillNumByCount(tier: number): number {
    return optionsOf(this.hid, tier, 'transformtalent').length;
  }

  /** The hero, if he fights in the main formation. */
  handleHeroid(hid: number): number | undefined {
    // Returns the id instead of a boolean, so callers use it for its truth. Entries at positions
    // above 6 don't count.
    return [...user.hero.position_map].some(([position, id]) => position <= POSITIONS && id === hid) ? hid : undefined;
  }

  /**
   * Computed, so MobX can keep the answer while it is observed and renew it when something
   * observable that it read has changed. Unlike the dots in the list, it doesn't ask whether a
   * hero was looked at.
   */
  @computed get isShowHeroRefer(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && services.hero.curHasHeroTransList
      .some(({ id }) => this.handleHeroid(id) && (this.canLevel(id) || this.canChange(id)));
  }

  jumpToDeployView(): void {
    if (!checkSystemOpenCondition(SYSTEM)) return;
    user.open.visit(SYSTEM);
    void openView('MercenaryTransformationMainView');
  }

  /**
   * Settles once the reply has been merged into the stored levels.
   */
  upLevel(hid: number): Promise<void> {
    return user.mercenaryTransformation.commandLvUp(hid);
  }

  upSkills(hid: number, tier: number, index: number): Promise<void> {
    return user.mercenaryTransformation.commandSkill(hid, tier, index);
  }

  upResetSkills(hid: number): Promise<void> {
    return user.mercenaryTransformation.resetSkills(hid);
  }

  loadData(): Promise<void> {
    return user.mercenaryTransformation.loadData();
  }

  /**
   * Expects a table row for the hero, where canLevel() takes a missing one as a top of 0.
   */
  isAtTop = (hid: number): boolean => this.getTransFormationLv(hid) >= TableReader.row('hero_transform', hid)!.trasformlevel;

  /** The screen's button: a level more, or what is missing for it. */
  raise(): Promise<void> | undefined {
    const { hid } = this;
    const hero = user.hero.getHero(hid);
    if (!hero) return undefined;
    if (hero.star !== starNeeded()) {
      ToastUtils.showTipsDownToUp(i18n(Text.wrongStar, starNeeded()));
      return undefined;
    }
    // Comes before the costs, since #hasCosts() takes the first price without checking that there
    // is one.
    if (this.isAtTop(hid)) {
      ToastUtils.show(Text.top);
      return undefined;
    }
    return this.#hasCosts(hid) ? this.upLevel(hid) : undefined;
  }

  /** The screen's button: takes the talent that is selected in the tree. */
  async choose(): Promise<void> {
    // Read once and kept, so that the view opened after the reply shows the talent that was asked
    // for, even if another has been selected meanwhile.
    const { selected } = this;
    const { hid, count: tier, index, skillId } = selected;
    if (!this.canActive(hid, tier)) ToastUtils.show(Text.lowLevel);
    else if (tier !== 1 && !this.isshow(hid, tier - 1)) ToastUtils.show(Text.previousFirst);
    else if (tier % 2 === 0 && this.handleSkills(hid, tier, skillId)) {
      // handleSkills() has made sure that something is chosen here, so the index exists. In even
      // tiers another talent already taken blocks the change, and the message names it.
      const other = optionsOf(hid, tier, 'transformname')[this.chosenOf(hid, tier)!];
      ToastUtils.showTipsDownToUp(i18n(Text.otherChosen, tierLook(tier).colour, other), true);
    } else if (!this.isActive(hid, tier, skillId)) {
      // Must be settled before the request, as its reply fills in the tier and the question would
      // then be answered differently.
      const isFirst = !this.isshow(hid, tier);
      await this.upSkills(hid, tier, index);
      if (isFirst && (user.hero.getHero(hid)?.star ?? 0) >= starNeeded()) void openView('SkillChnageSussessView', selected);
    }
  }

  /** The screen's button: gives all choices back for money. */
  reset(): void {
    // Held for the dialog below: confirming resets the hero for whom it was opened, whichever is
    // selected by then.
    const { hid } = this;
    const { k, v } = keyValues.str2kv1(setting('transformReset'));
    if (!ItemUtils.isEnough(k, v)) {
      ToastUtils.show(Text.noMoney);
      CommonUtils.computedGoods(k, v);
    } else if (!this.isshow(hid, 1)) ToastUtils.show(Text.nothingChosen);
    else {
      CommonUtils.showCommonTipView({
        title: i18n(Text.resetTitle), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20,
        itemLabData: { leftLab: i18n(Text.resetCost), itemSource: ItemConfig.getData(k)?.icon ?? '', rightLab: i18n(Text.resetAmount, v) },
        okCallBack: async () => {
          // The message waits for the reply, so a failed request doesn't announce a reset.
          await this.upResetSkills(hid);
          ToastUtils.show(Text.reset);
        },
      });
    }
  }

  /**
   * Turns the stored index into a talent id. Callers check isshow() first; without a choice the
   * result would be NaN, which differs from every id and would pass for another talent.
   */
  #chosenTalent(hid: number, tier: number) {
    return Number(optionsOf(hid, tier, 'transformtalent')[this.chosenOf(hid, tier)!]);
  }

  /** Leads to what is missing. */
  #hasCosts(hid: number) {
    const [{ k, v }] = this.costOf(hid);
    if (!ItemUtils.isEnough(k, v)) {
      ToastUtils.show(Text.lacking);
      ItemUtils.isEnough(k, v, false, GameEvent.FROM_GET);
      return false;
    }
    const { fragment } = HeroConfig.getHeroBaseConfig(hid);
    const needed = this.getneedHeroByid(hid) ?? 0;
    if (ItemUtils.isEnough(fragment, needed)) return true;
    ToastUtils.show(Text.lacking);
    // With 30 needed and 12 held, 18 are missing. The lower bound keeps the amount at 1 or more.
    const missing = Math.max(needed - Number(user.bag.getCount(fragment)), 1);
    ItemUtils.useItemBox(fragment, needed, missing, true, { titleStr: i18n(Text.sources) });
    return false;
  }
}

/**
 * Adds up one attribute over the rows from level 0 to the given level, both included: gains of 0,
 * 5 and 7 make 12 at level 2. The attribute is picked by its place, so the rows must list them in
 * the same order. A missing row adds nothing.
 */
function sumTo(level: number, place: number): number {
  let sum = 0;
  for (let at = 0; at <= level; at++) sum += keyValues.toPairList(levelRow(at)?.levelattr)[place]?.v ?? 0;
  return sum;
}
