/*
 * Shows one hero's handbook page before it is activated or raised, and sends the request when the
 * button is tapped. The hero is the one in services.illustrate.curId, from which a shared base
 * class draws icon, name and degrees. The activation view adds the first grade's value and
 * attributes, the raising view compares the present grade with the next and shows its condition
 * and cost. The button, its red dot and the request all rest on the service's current hero, so
 * curId must be set before either view opens.
 */
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';
import { attrLines, Condition, conditionOf, IllustrateUtils, nextGrade } from './IllustrateUtils.ts';

const Text = {
  value: 706, breaks: 711, attribute: 712, degree: 716, level: 717, condition: 721, cost: 744, heldOfCost: 745,
} as const;
/** By kind: met, and not met. */
const CONDITIONS: Readonly<Record<number, readonly [number, number]>> = { [Condition.star]: [718, 748], [Condition.break]: [719, 749] };
const COST_SIZE = 20;

/**
 * Merges with the class below to type the parts that drawHero fills. The skins of both subclasses
 * must have parts of these names.
 */
interface HeroBlock extends Pick<Skins.IllustrateActivePopSkin, 'icon' | 'labName' | 'labAwk' | 'labAdv'> {}

/** Shows the hero whose page it is about. */
abstract class HeroBlock extends PopupView {
  /**
   * Looked up on each access, so it follows curId.
   */
  protected get base() {
    return HeroConfig.getHeroBaseConfig(services.illustrate.curId);
  }

  /**
   * The argument is not read; what is shown depends on curId alone.
   */
  override open(_hero: number): void {
    super.open();
    this.drawHero();
  }

  @observer protected drawHero(): void {
    const { base } = this;
    if (!base) return;
    // Undefined for a hero that the player does not own; stars and degrees then show as 0.
    const hero = services.illustrate.curHeroData;
    this.icon.updatData({ itemData: ItemConfig.getData(base.id), extra: { star: hero?.star ?? 0, country: base.country, uid: base.id } });
    ColorUtils.setTextColorByQuality(this.labName, base.name, base.quality);
    this.labAwk.text = i18n(Text.breaks, hero?.awk ?? 0);
    this.labAdv.text = i18n(Text.degree, hero?.adv ?? 0);
  }
}

/**
 * Takes a level, not a grade id. An unknown hero or level gives an empty text.
 */
const attributesOf = (id: number, level: number) =>
  tr2(attrLines(IllustrateConfig.heroGradeAttrMap.get(id)?.get(level) ?? [], Text.attribute).join('\n'));

export interface IllustrateActivePopView extends Skins.IllustrateActivePopSkin {}

/** Opens a hero's page. */
@UIDef('skins.IllustrateActivePopSkin', 'UI_Popup_Top')
export class IllustrateActivePopView extends HeroBlock {
  protected override init(): void {
    super.init();
    this.btnActive.addComponent(Click).trigger = () => services.illustrate.activeGradeHero();
  }

  override open(hero: number): void {
    super.open(hero);
    const { id, quality } = this.base;
    // Level 1 of the hero's quality, as the page has no grade of its own yet.
    this.labValue.text = i18n(Text.value, IllustrateConfig.getUpGradeConfig(quality, 1)?.valueawards ?? 0);
    this.labAttr.textFlow = attributesOf(id, 1);
  }
}

export interface IllustrateGradePopView extends Skins.IllustrateGradePopSkin {}

/** Raises a hero's page. */
@UIDef('skins.IllustrateGradePopSkin', 'UI_Popup_Top')
export class IllustrateGradePopView extends HeroBlock {
  /** What the next grade costs. */
  #item = 0;

  protected override init(): void {
    super.init();
    const { illustrate } = services;
    this.btnGrade.addComponent(Click).trigger = () => illustrate.activeGradeHero();
    // Reads #item when tapped, so it opens the item of the latest drawing.
    this.cost.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#item);
    this.btnGrade.addComponent(Reddot).listener = () => this.#isReady;
  }

  override open(hero: number): void {
    super.open(hero);
    this.updateAttrs();
  }

  /**
   * Goes from the stored grade to its row and from there to the next grade of the hero's quality.
   * Without a next one only the block for the highest grade is shown, and the labels below keep
   * their old content.
   */
  @observer protected updateAttrs(): void {
    const hero = services.illustrate.curHeroData;
    if (!hero) return;
    const row = IllustrateConfig.getGradeConfig(user.illustrate.hb.get(hero.id) ?? 0);
    // A missing row also leaves next undefined, which is why row can be taken as present once next
    // has been checked.
    const next = row && nextGrade(row.id, this.base.quality);
    this.grpGrade.visible = next !== undefined;
    this.grpMax.visible = !next;
    if (!next) return;
    this.labLv1.text = i18n(Text.level, row!.level);
    this.labValue1.text = i18n(Text.value, row!.valueawards);
    this.labAttr1.textFlow = attributesOf(hero.id, row!.level);
    this.labLv2.text = i18n(Text.level, next.level);
    this.labValue2.text = i18n(Text.value, next.valueawards);
    this.labAttr2.textFlow = attributesOf(hero.id, next.level);
    // The condition is checked on the hero as owned now. With 2 stars where 3 are needed, has >=
    // needs fails and text 748 is chosen; with 3 it is 718.
    const condition = conditionOf(next.herocond, hero);
    const [met, short] = CONDITIONS[condition?.kind ?? 0] ?? [];
    this.labCond.textFlow = condition
      ? tr1(Text.condition, i18n(condition.has >= condition.needs ? met : short, condition.has, condition.needs)) : tr2('');
    this.#drawCost(next.itemcond);
    // The same check drives the red dot, so the dot and the button cannot disagree about whether a
    // raise is possible.
    this.btnGrade.isOff = !this.#isReady;
  }

  get #isReady() {
    // A hero that is not owned is never ready. The grade passed on is the stored id, or 0 for a
    // page not yet activated.
    const { curHeroData: hero } = services.illustrate;
    return hero !== undefined && IllustrateUtils.checkHeroGrade(user.illustrate.hb.get(hero.id) ?? 0, hero);
  }

  #drawCost(text: string) {
    // Only the first pair of the list is shown. An empty list hides the cost and takes it out of
    // the layout, so that it leaves no gap.
    const [cost] = keyValues.toPairList(text);
    this.cost.visible = this.cost.inLayout = cost !== undefined;
    if (!cost) return;
    this.#item = cost.k;
    const colour = ItemUtils.isEnough(cost.k, cost.v) ? TextColor._GREEN : TextColor._RED;
    this.cost.setDes(i18n(Text.cost), COST_SIZE);
    this.cost.icon = ItemConfig.getData(cost.k)?.icon ?? '';
    // The held amount is shortened by format, while the needed one is shown in full.
    this.cost.setContent(i18n(Text.heldOfCost, colour, BigNumUtils.format(user.bag.getCount(cost.k)), cost.v), COST_SIZE, TextColor.YELLOW_LIGHT);
  }
}
