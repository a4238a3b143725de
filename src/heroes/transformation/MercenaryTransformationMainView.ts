/*
 * Draws the screen on which a hero gains transformation levels and picks talents, and passes the
 * player's taps on to the view model. Opening sizes the parts to the screen, takes the list of
 * heroes, selects one and then draws list, hero and tree, which read the selected hero, tier and
 * place from the view model. Buttons call the view model, whose requests change the stored levels
 * and choices that the draw methods read. The last drawn hero and level are kept here, so that a
 * risen level can be told from a change of hero.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { DESIGN_HEIGHT } from '../../core/screenBorders.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { renew } from '../../engine/display/taps.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ARROWS_BESIDE, firstFor } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroChoiceItem } from '../HeroChoiceItem.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import type { HeroVo } from '../HeroVo.ts';
import { levelOfTier, levelRow, optionsOf, starNeeded, tierLook } from './MercenaryTransformationViewModel.ts';
import { SkillsTransformationItem } from './SkillsTransformationItem.ts';

const Text = {
  help: 8269, raise: 28, top: 134, starShort: 918, star: 8276, levelNone: 8278, level: 8282, levelTop: 8283, attribute: 8284, value: 8285,
  lacking: 8286, enough: 8287, hint: 8289, noNext: 8288, needsLevel: 8293, choose: 8295, options: 8296, chosen: 8300,
} as const;
/**
 * Time between two leaps of the figure. The timer starts at opening and is removed at closing.
 */
const LEAP_MS = 5000;
/**
 * The vertical anchor also serves in open(), where the name is placed relative to the scaled
 * figure, so changing it moves the name too.
 */
const FIGURE = { anchorOffsetX: 320, anchorOffsetY: 760 };
/** The taller the screen, the larger the hero: as far as the panel beside him lets him. His talents get the rest. */
const SIZE = { least: 0.54, most: 0.62, perPixel: 0.0003 };
/**
 * On a screen taller than the design, the talents' panel grows by this share of the spare height.
 * With 200 to spare it is 576 + 150 = 726 high, and the hero's group starts at 168 + 726 + 8 = 902
 * from the bottom.
 */
const TALENTS = { bottom: 168, height: 576, apart: 8, share: 0.75 };
const NAME_ABOVE = 36;
/** Where the talents stand, tier by tier. */
const iconPosList = [
  [62, 139], [160, 78], [160, 200], [258, 139], [356, 78], [356, 200], [454, 139], [454, 17], [552, 77], [552, 200],
] as const;

export interface MercenaryTransformationMainView extends Skins.MercenaryTransformationMainViewSkin {}

/** Heroes at the height of their stars go on from here: levels, and a tree of talents. */
@UIDef(['skins.MercenaryTransformationMainViewSkin', 'skins.SkillsTransformationItemSkin'], 'UI_Main_Top')
export class MercenaryTransformationMainView extends UIView {
  readonly #figure = Object.assign(new HeroFigure(), FIGURE);
  /**
   * One node for each position, ten in all. drawTree() fills them by place in the flat talent
   * list, so the positions must follow that list's order and be no fewer than its entries.
   */
  readonly #nodes = iconPosList.map(([x, y]) => Object.assign(new SkillsTransformationItem(), { x, y }));
  #heroes!: ListBind<MercenaryTransformationHeroItem>;
  /** Taken at opening: their order stays while the player works here. */
  #list: HeroVo[] = [];
  /** What the screen shows of him. */
  #shown = { hid: 0, level: 0 };

  override hasShade(): boolean {
    return true;
  }

  /**
   * Sets up what lasts across openings. The handlers read the selected hero when they run, not
   * here, so they need no renewal when another hero is selected.
   */
  protected override init(): void {
    super.init();
    const { mercenaryTransformation: model } = services;
    showsChosen(this, () => model.hid);
    this.grpFigure.addChild(this.#figure);
    for (const node of this.#nodes) this.grpTree.addChild(node);
    this.#heroes = this.grpHeros.addComponent(ListBind)
      .initialize({ render: MercenaryTransformationHeroItem, layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }), ...ARROWS_BESIDE });
    this.btnLevel.taps = 'bigStep';
    this.btnLevel.onclick = () => model.raise();
    // Asks canLevel() and not canLevelTest(): the button keeps its dot for a hero that the player
    // has already looked at, while his dot in the list no longer lights for a level alone.
    this.btnLevel.addComponent(Reddot).listener = () => model.canLevel(model.hid);
    this.btnChoose.addComponent(Click).trigger = () => model.choose();
    this.btnReset.addComponent(Click).trigger = () => model.reset();
    this.grpItem.addComponent(Click).trigger = () => ItemUtils.showDetail(model.costOf(model.hid)[0]?.k);
    this.grpPatch.addComponent(Click).trigger = () => ItemUtils.showDetail(HeroConfig.getHeroBaseConfig(model.hid).fragment);
  }

  override open(): void {
    super.open();
    const spare = Math.max(0, this.height - DESIGN_HEIGHT);
    // The scale stops growing at about 267 spare pixels, where 0.54 + 267 * 0.0003 passes 0.62.
    // With 200 to spare it is 0.60.
    const scale = Math.min(SIZE.most, SIZE.least + spare * SIZE.perPixel);
    this.grpTalents.height = TALENTS.height + Math.round(spare * TALENTS.share);
    this.grpHero.bottom = TALENTS.bottom + this.grpTalents.height + TALENTS.apart;
    Object.assign(this.#figure, { scaleX: scale, scaleY: scale });
    // Follows the figure's scale: at 0.60 the name sits 456 - 36 = 420 above the bottom of the
    // figure's group.
    this.grpName.bottom = Number(this.grpFigure.bottom) + Math.round(FIGURE.anchorOffsetY * scale) - NAME_ABOVE;
    this.setHelp({ desc: i18n(Text.help) });
    this.#list = services.hero.curHasHeroTransList;
    const hero = user.hero.raisedOf(this.#list);
    // Must come before the draw calls below, which read the selected hero from the view model.
    if (hero) services.mercenaryTransformation.selectHero(hero.id);
    // whoever has no such hero yet finds nothing to tap
    for (const part of [this.grpTree, this.grpCost, this.labPrevious, this.btnLevel, this.btnChoose, this.btnReset]) part.visible = hero !== undefined;
    this.drawHeroes();
    this.drawHero();
    this.drawTree();
    App.TimerMgr.doTimer(LEAP_MS, 0, this.#leap, this);
  }

  /**
   * Forgetting the shown hero keeps the next opening from cheering for a level that was gained
   * before it.
   */
  override close(): void {
    super.close();
    this.#shown = { hid: 0, level: 0 };
    App.TimerMgr.remove(this.#leap, this);
  }

  @observer protected drawHeroes(): void {
    const { mercenaryTransformation: model } = services;
    this.#heroes.setListData(this.#list.map((hero) => {
      // A dot needs a place in the main formation, and then either an affordable level on a hero
      // not yet looked at or a tier waiting for a choice. Looking at the hero puts out the first
      // reason but not the second.
      const isRed = Boolean(model.handleHeroid(hero.id)) && (model.canLevelTest(hero.id) || model.canChange(hero.id));
      return { hero, isSelected: hero.id === model.hid, isRed };
    })).startAt(firstFor(this.#list.findIndex(({ id }) => id === model.hid)));
  }

  /**
   * Shows the selected hero's name, camp, figure and stars, then hands over to #drawLevel().
   * Without a hero it leaves the widgets as they are.
   */
  @observer protected drawHero(): void {
    const { mercenaryTransformation: model } = services;
    const hero = user.hero.getHero(model.hid);
    if (!hero) return;
    const { name, country } = HeroConfig.getHeroBaseConfig(hero.id);
    ColorUtils.setTextColorByQualityAndType(this.labName, name, hero.quality);
    this.imgCamp.source = HeroConst.campBigSource[country];
    this.#figure.show(hero.skin);
    // Compares for equality, as raise() does, so the grey button and the message on tapping it
    // agree.
    const isReady = hero.star === starNeeded();
    this.labStar.textFlow = isReady ? tr1(Text.star, starNeeded()) : tr1(Text.starShort, hero.star);
    this.labHint.visible = !isReady;
    this.labHint.textFlow = tr1(Text.hint, starNeeded());
    UIUtils.setGrayFilter(this.btnLevel, !isReady || model.isAtTop(hero.id));
    this.#drawLevel(hero.id, isReady);
  }

  /**
   * Shows the whole tree and the details of the selected talent. The hint about the level and the
   * one about the previous tier exclude each other: the second waits until the level is reached.
   */
  @observer protected drawTree(): void {
    const { mercenaryTransformation: model } = services;
    const { hid, count: tier, index } = model;
    if (!hid) return;
    model.getSkillShowList(hid).forEach((talent, place) => this.#nodes[place].show(talent));
    const { frame, colour } = tierLook(tier);
    // Talents, names and icons are parallel lists, so one index picks the matching entry from
    // each.
    const talent = optionsOf(hid, tier, 'transformtalent')[index];
    const names = optionsOf(hid, tier, 'transformname');
    this.imgFrame.source = frame;
    this.imgIcon.source = optionsOf(hid, tier, 'transformicon')[index];
    Object.assign(this.labTalent, { text: i18n(Text.value, names[index]), textColor: colour });
    this.labDesc.text = i18n(Text.value, HeroConfig.getHeroTalentConfig(Number(talent))?.desc ?? '');
    const isReached = model.canActive(hid, tier);
    // The first tier has nothing before it. A later one needs a choice in the tier just below.
    const hasPrevious = tier === 1 || model.isshow(hid, tier - 1);
    const isChosen = model.isActive(hid, tier, talent);
    this.labNeed.visible = !isReached;
    this.labNeed.text = i18n(Text.needsLevel, levelOfTier(tier));
    this.labPrevious.visible = isReached && !hasPrevious;
    this.labOptions.visible = isReached && names.length > 1;
    this.labOptions.text = i18n(Text.options, names.join(','));
    this.btnChoose.label = i18n(isReached && hasPrevious && isChosen ? Text.chosen : Text.choose);
    UIUtils.setGrayFilter(this.btnReset, !model.isshow(hid, 1));
    this.btnChoose.isDone = model.isActive(hid, tier, talent);
    UIUtils.setGrayFilter(this.btnChoose, !isReached || !hasPrevious || model.handleSkills(hid, tier, talent));
  }

  #drawLevel(hid: number, isReady: boolean) {
    const { mercenaryTransformation: model } = services;
    const level = model.getTransFormationLv(hid);
    // Cheers when the level of the hero already on show has risen. From hero 5 at level 3 to hero
    // 5 at level 4 he cheers; a switch to hero 8 at level 9 passes quietly. The old values must be
    // compared before the next line replaces them.
    if (hid === this.#shown.hid && level > this.#shown.level) this.#figure.cheer();
    this.#shown = { hid, level };
    const isTop = model.isAtTop(hid);
    this.labLevel.textFlow = isTop ? tr1(Text.levelTop, level) : level ? tr1(Text.level, level) : tr1(Text.levelNone);
    // The row of the current level, level 0 included, has to list two attributes, since both are
    // read below without a check.
    const [first, second] = keyValues.toPairList(levelRow(level)?.levelattr);
    const shown = (value: Amount) => i18n(Text.value, BigNumUtils.format(value));
    this.labAttr1.text = i18n(Text.attribute, HeroUtils.getAttrName(first.k));
    this.labAttr2.text = i18n(Text.attribute, HeroUtils.getAttrName(second.k));
    this.labCur1.text = shown(model.getaddAttribute1(level));
    this.labCur2.text = shown(model.getaddAttribute2(level));
    // Both columns show totals up to a level, not the gain of one step, so the next value is the
    // sum up to level + 1.
    this.labNext1.text = isTop ? i18n(Text.noNext) : shown(model.getaddAttribute1(level + 1));
    this.labNext2.text = isTop ? i18n(Text.noNext) : shown(model.getaddAttribute2(level + 1));
    this.btnLevel.label = i18n(isTop ? Text.top : Text.raise);
    this.grpCost.visible = isReady && !isTop;
    // Leaves before any price is read: at the top there is no next level to pay for.
    if (!this.grpCost.visible) return;
    const [{ k, v }] = model.costOf(hid);
    drawCost(this.imgItem, this.labItem, ItemConfig.getData(k)?.icon, k, v);
    const patches = model.getneedHeroByid(hid);
    // whoever taps on has a second to read that the next level also takes of the hero's fragments
    if (patches !== undefined && !this.grpPatch.visible) renew(this.btnLevel);
    const { icon, fragment } = HeroConfig.getHeroBaseConfig(hid);
    // Set after the test above, which needs the visibility left by the previous draw to notice
    // that fragments have newly become part of the price.
    this.grpPatch.visible = this.grpPatch.inLayout = patches !== undefined;
    if (patches !== undefined) drawCost(this.imgPatch, this.labPatch, icon, fragment, patches);
  }

  #leap() {
    this.#figure.leap();
  }
}

/**
 * Shows held against needed amounts, with the text chosen by whether the bag holds enough of the
 * item.
 */
function drawCost(picture: UiImage, label: Label, icon: string | undefined, item: number, need: number) {
  const held = BigNumUtils.format(user.bag.getCount(item));
  picture.source = icon;
  label.textFlow = tr1(ItemUtils.isEnough(item, need) ? Text.enough : Text.lacking, held, BigNumUtils.format(need));
}

class MercenaryTransformationHeroItem extends HeroChoiceItem {
  constructor() {
    super('skins.MercenaryTransformationHeroItemSkin');
  }

  protected choose({ id }: HeroVo): void {
    const { mercenaryTransformation: model } = services;
    // Marks formation heroes as looked at, which ends their dot for a level alone. Others have no
    // dot now and stay unmarked, so theirs can still light once they join the formation.
    if (model.handleHeroid(id)) model.openTabIndex.set(id, true);
    user.hero.raises(id);
    model.selectHero(id);
  }
}
