/*
 * Holds the tabs of the hero information page and hands out their classes by tab number through
 * getFragmentCtor. Each tab defined here reads the current hero from HeroViewModel in its
 * observers and skips drawing when there is none. The tabs for breaks and degrees share GainsTab:
 * it lists the attributes of the step reached and answers whether talents apply, and only on a yes
 * does the subclass let the model fill its talent group. The small functions at the top serve
 * several tabs and keep no state.
 */
import { GameUtils } from '../../../core/GameUtils.ts';
import { tr1, tr2 } from '../../../core/i18n.ts';
import { HeroAttrId, HeroInfoTab } from '../../../core/kinds/heroKinds.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { observer } from '../../../engine/state.ts';
import { Label } from '../../../engine/text/Label.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import type { CCScroller } from '../../../ui/lists/CCScroller.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { HeroInfoTabFriendView } from './HeroInfoTabFriendView.ts';

const Text = { details: 206, none: 277 } as const;
/**
 * The order here is the order of the rows in the attribute list.
 */
const SHOWN = [HeroAttrId.Attack, HeroAttrId.Defense, HeroAttrId.Hp];
const ARROWS_AT = -40;

function toTop(...scrollers: CCScroller[]) {
  for (const scroller of scrollers) {
    scroller.init();
    scroller.setUpBtn(ARROWS_AT);
    scroller.setDownBtn(ARROWS_AT);
  }
}

/**
 * The click goes on the parent, not on the label, so the label must already sit in a group when
 * this is called.
 */
function linkToDetails(label: Label) {
  label.textFlow = tr1(Text.details);
  label.parent!.addComponent(Click).trigger = () => HeroViewModel.getInst().onLookAttr();
}

function listAttributes(group: Group, attributes: readonly KeyValue[], size: number) {
  // Observers call this again on every redraw; without emptying the group first, the labels of
  // each pass would pile up.
  group.removeChildren();
  for (const { k, v } of attributes) {
    group.addChild(Object.assign(new Label(), { size, textFlow: HeroUtils.getAttrTextFlow(k, v) }));
  }
}

/** What the last of several steps has given. */
const gainsOf = (list: unknown, steps: number) =>
  GameUtils.toPairList(steps > 0 ? String(list ?? '').split('|')[steps - 1] : '');

interface HeroInfoAttrTabView extends Skins.HeroInfoAttrTabSkin {}

/** Attributes and skills. */
@UIDef('skins.HeroInfoAttrTabSkin')
class HeroInfoAttrTabView extends Fragment {
  readonly #model = HeroViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    linkToDetails(this.labLookAttr);
  }

  override open(): void {
    toTop(this.scr);
  }

  @observer protected drawAttributes(): void {
    const hero = this.#model.curHeroData;
    if (hero) listAttributes(this.grpAttr, SHOWN.map((k) => ({ k, v: hero.getAttrValue(k) })), 22);
  }

  @observer protected drawSkills(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    // The order of hero.skills matters: the first id fills labNormal, the second labAnger and
    // labTeam. A missing row leaves its texts empty.
    const [usual, anger] = hero.skills.map((id) => TableReader.row('skill_base', id));
    this.labNormal.textFlow = tr2(usual?.desc ?? '');
    this.labAnger.textFlow = tr2(anger?.desc ?? '');
    this.labTeam.textFlow = tr2(anger?.cooperation ?? '');
    // Both flags follow the cooperation text of the second skill, so a hero without one has the
    // whole group hidden and out of the layout.
    this.grpTeam.visible = this.grpTeam.inLayout = Boolean(anger?.cooperation);
    // Repeated here because the texts can change while the tab stays open, when open() does not
    // run.
    toTop(this.scr);
  }
}

interface HeroInfoStarTabView extends Skins.HeroInfoStarTabSkin {}

/** Talents of stars. */
@UIDef(['skins.HeroInfoStarTabSkin', 'skins.CScroller', 'skins.HeroPopLabAttrItemSkin'])
class HeroInfoStarTabView extends Fragment {
  override open(): void {
    toTop(this.scr);
  }

  @observer protected drawTalents(): void {
    const model = HeroViewModel.getInst();
    const hero = model.curHeroData;
    // The model fills grpStarAtt itself; the tab only says which hero and which star.
    if (hero) model.addHeroStarAttr(hero.star, this.grpStarAtt, hero.id, 120);
  }
}

/** What breaks or degrees have brought, and their talents. */
abstract class GainsTab extends Fragment {
  /**
   * These fields are declared only for the type checker and emit no code, so no class field can
   * overwrite with undefined the parts that a subclass gets from its skin.
   */
  declare scr: CCScroller;
  declare scrAttr: CCScroller;
  declare labLookAttr: Label;
  declare labAttrNone: Label;
  declare grpAttr: Group;
  protected readonly model = HeroViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    linkToDetails(this.labLookAttr);
    // The text is set once; afterwards showGains only switches the label on and off.
    this.labAttrNone.textFlow = tr1(Text.none);
  }

  override open(): void {
    toTop(this.scr, this.scrAttr);
  }

  /** Answers whether the hero can have talents, whose group shows only then. */
  protected showGains(steps: number, { extraattr, rank }: { extraattr?: unknown; rank?: unknown }, talents: Group): boolean {
    // Steps count from 1 and the list from 0: with 'a|b|c' and 2 steps the entry 'b' is parsed,
    // and with 0 steps an empty text. Entries are not added up, so each has to stand for itself.
    listAttributes(this.grpAttr, gainsOf(extraattr, steps), 20);
    this.labAttrNone.visible = steps <= 0;
    // A missing rank becomes NaN, which fails the comparison and hides the talents, whereas a rank
    // of 0 still shows them.
    talents.visible = talents.inLayout = Number(rank) >= 0;
    return talents.visible;
  }
}

interface HeroInfoBreakTabView extends Skins.HeroInfoBreakTabSkin {}

@UIDef(['skins.HeroInfoBreakTabSkin', 'skins.HeroPopLabAttrItemSkin'])
class HeroInfoBreakTabView extends GainsTab {
  @observer protected drawBreaks(): void {
    const hero = this.model.curHeroData;
    if (!hero) return;
    // Without a break table the empty object stands in: no rank, so no talents, and
    // addHeroBreakAttr is not called.
    const hasTalents = this.showGains(hero.awk, HeroConfig.getHeroBreakConfig(hero.id) ?? {}, this.grpBreak);
    if (hasTalents) this.model.addHeroBreakAttr(hero.awk, hero.id, this.grpBreakAtt, 130);
  }
}

interface HeroInfoDegreeTabView extends Skins.HeroInfoDegreeTabSkin {}

@UIDef(['skins.HeroInfoDegreeTabSkin', 'skins.HeroPopLabAttrItemSkin'])
class HeroInfoDegreeTabView extends GainsTab {
  @observer protected drawDegrees(): void {
    const hero = this.model.curHeroData;
    if (!hero) return;
    // Works like drawBreaks, with adv as the number of steps and the degree table as the source.
    const hasTalents = this.showGains(hero.adv, HeroConfig.getHeroDegreeConfig(hero.id) ?? {}, this.grpDegree);
    if (hasTalents) this.model.addHeroDegreeAttr(hero.adv, hero.id, this.grpDegreeAtt, 120);
  }
}

/**
 * The classes are read as soon as this object is built, so it must come after their declarations.
 */
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [HeroInfoTab.ATTR]: HeroInfoAttrTabView,
  [HeroInfoTab.FETTER]: HeroInfoTabFriendView,
  [HeroInfoTab.STAR]: HeroInfoStarTabView,
  [HeroInfoTab.BREAK]: HeroInfoBreakTabView,
  [HeroInfoTab.DEGREE]: HeroInfoDegreeTabView,
};

/**
 * A number that is not a key of PAGES yields undefined.
 */
export const getFragmentCtor = (page: number): FragmentClass => PAGES[page];
