/*
 * Shows one hero in full: head, attributes, skills, talents and fetters. open() stores the
 * argument in four fields, and the draw methods read them from there. As a rule the other player's
 * values come first, then the player's own, then the table's, so the same popup serves heroes whom
 * nobody here owns. At the end, and on each scroll, parts outside the visible area are switched
 * off.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { HeroAttrId } from '../../core/kinds/heroKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { SCROLL_CHANGE } from '../../engine/events.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import type { IconExtra } from '../../ui/icons/CommIconData.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import type { HeroVo } from '../HeroVo.ts';
import { fetterEntries, HeroInfofetterItem } from './fetterRows.ts';
import { HeroViewModel } from './HeroViewModel.ts';

/** A hero of another player, as his icon carries it. */
export interface OtherHero extends IconExtra {
  /** His attributes. */
  bav?: Record<number, number>;
  /** Who fights beside this hero. */
  fightIds?: number[];
  /** The equipment that it wears. */
  he?: number[];
  /** The commands that it carries out. */
  hc?: number[];
}

/** The hero, the player's own record of him, another player's, and whether he stands in the forbidden area. */
export type HeroInfoArgument = [id: number, own?: HeroVo | null, other?: OtherHero | null, isForbidden?: boolean];

const Text = { level: 237 } as const;
const FIGURE = { anchorOffsetX: 320, anchorOffsetY: 760, scaleX: 0.52, scaleY: 0.52 };
const STAR_SCALE = 0.8;
const FETTERS = { x: 36, y: 50, apart: 126 };

/**
 * Both flags are needed: #showInView() sets visible again on parts that are in the layout, so a
 * group hidden by visible alone would come back.
 */
const setShown = (group: DisplayObject, isShown: boolean) => (group.visible = group.inLayout = isShown);

export interface HeroInfoPopView extends Skins.HeroInfoPopSkin {}

/** All that there is to read about one hero, whoever has him. */
@UIDef(['skins.HeroInfoPopSkin', 'skins.HeroInfofetterItemSkin', 'skins.HeroPopLabAttrItemSkin'], 'UI_Popup_Top')
export class HeroInfoPopView extends UIView {
  id = 0;
  heroVo: HeroVo | null = null;
  otherHeroVo: OtherHero | null = null;
  isForbidArea = false;
  /**
   * Made once with the view and given new content at each opening.
   */
  readonly #figure = Object.assign(new HeroFigure(), FIGURE);
  readonly #stars = new HeroStarItemRenderer();

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    // Cuts the scene off at the edges of rectScene.
    this.imgScene.mask = this.rectScene;
    this.grpAnimator.addChild(this.#figure);
    this.grpStarItem.addChild(this.#stars);
  }

  override open(argument: HeroInfoArgument): void {
    super.open(argument);
    this.commonRect.setCallFunc(this.#showInView, this);
    this.commonRect.open(this.scContent);
    // The same function and context are named in close(), which is how the listener is found and
    // removed.
    this.scContent.on(SCROLL_CHANGE, this.#showInView, this);
    // A scroll that is still running is stopped before the content goes back to the top, or it
    // could move it away again.
    this.scContent.stopAnimation();
    this.grpContent.scrollV = 0;
    // Without an argument the fields and what was drawn stay as they are.
    if (!argument?.length) return;
    const [id, own, other] = argument;
    // Absent records become null, so nothing of the hero shown before remains.
    Object.assign(this, { id, heroVo: own ?? null, otherHeroVo: other ?? null, isForbidArea: argument.length > 3 });
    this.#drawHead();
    this.#drawAttributes();
    this.#drawSkills();
    this.#drawTalents();
    this.#drawFetters();
    // Comes last, since the drawing changes which groups are in the layout and how high they are.
    this.#showInView();
  }

  /**
   * Undoes what open() set up, so that a view opened again doesn't carry old rows or a second
   * listener.
   */
  override close(): void {
    super.close();
    this.grpFriendAtt.removeChildren();
    this.commonRect.close();
    this.scContent.stopAnimation();
    this.scContent.remove(SCROLL_CHANGE, this.#showInView, this);
  }

  #drawHead() {
    const { id, heroVo: own, otherHeroVo: other } = this;
    const { name, quality, skin, country, vocation } = HeroConfig.getHeroBaseConfig(id);
    // With || a quality of 0 counts as unknown and passes on to the next source; level and star
    // below work alike.
    ColorUtils.setTextColorByQuality(this.labName, name, other?.quality || own?.quality || quality);
    this.imgCountry.source = HeroConst.countrySource[country];
    this.imgLocation.source = HeroConst.locationSource[vocation];
    this.labLv.text = i18n(Text.level, other?.lv || own?.lv || 1);
    this.#stars.updateStar(other?.star || own?.star || 0, Number(HeroConfig.getHeroStarConfig(id)?.rank ?? 0), STAR_SCALE);
    // The other player's skin follows from his hero's quality; when that is unknown, the own skin
    // or the table's is shown.
    this.#figure.show(other?.quality ? HeroUtils.getHeroSkin(id, other.quality) : own?.skin || skin);
  }

  #drawAttributes() {
    const { id, heroVo: own, otherHeroVo: other, isForbidArea } = this;
    const rows = [
      [HeroAttrId.Attack, this.labAttack], [HeroAttrId.Defense, this.labDefense], [HeroAttrId.Hp, this.labHp],
    ] as const;
    for (const [attribute, label] of rows) {
      // A 0 in bav is kept, because ?? gives way to null and undefined alone. A 0 from the own
      // record is replaced by the table's value through ||.
      const value = other?.bav?.[attribute]
        ?? ((isForbidArea ? own?.getForbidAttrValue(attribute) : own?.getAttrValue(attribute))
          || HeroConfig.getHeroBaseData(id).attrs[attribute]);
      label.textFlow = HeroUtils.getAttrTextFlow(attribute, value);
    }
  }

  #drawSkills() {
    const { id, heroVo: own, otherHeroVo: other } = this;
    // The table holds the ids as text: '11;12' becomes 11 and 12.
    const ids = other?.quality
      ? HeroUtils.getHeroSkills(id, other.quality)
      : own?.skills ?? HeroConfig.getHeroBaseConfig(id).baseskill.split(';').map(Number);
    // The position decides: the first skill is the usual one, the second the anger skill. Further
    // ids are ignored here.
    const [usual, anger] = ids.map((skill) => TableReader.row('skill_base', skill));
    this.labNormal.textFlow = tr2(usual?.desc ?? '');
    this.labAnger.textFlow = tr2(anger?.desc ?? '');
    this.labTeam.textFlow = tr2(anger?.cooperation ?? '');
    // The team text belongs to the anger skill's row; without it the group gives up its place in
    // the layout.
    setShown(this.grpTeam, Boolean(anger?.cooperation));
  }

  #drawTalents() {
    const { id, heroVo: own, otherHeroVo: other } = this;
    const model = HeroViewModel.getInst();
    model.addHeroStarAttr(other?.star || own?.star || 0, this.grpStarAtt, id);
    // No row gives -1 and hides the group, while rank 0 shows it. The degrees below follow the
    // same rule.
    const canBreak = Number(HeroConfig.getHeroBreakConfig(id)?.rank ?? -1) >= 0;
    setShown(this.grpBreak, canBreak);
    // The same value is called break in the other player's record and awk in the own one.
    if (canBreak) model.addHeroBreakAttr(other?.break || own?.awk || 0, id, this.grpBreakAtt);
    const hasDegrees = Number(HeroConfig.getHeroDegreeConfig(id)?.rank ?? -1) >= 0;
    setShown(this.grpDegree, hasDegrees);
    if (hasDegrees) model.addHeroDegreeAttr(other?.adv || own?.adv || 0, id, this.grpDegreeAtt);
  }

  #drawFetters() {
    const { fightIds, he = [], hc = [] } = this.otherHeroVo ?? {};
    // Chooses who is asked whether a fetter is active: the forbidden area, the other player's
    // formation with his equipment and commands, or the player's own heroes when no fightIds are
    // given.
    const fetters = fetterEntries(this.id, (fetter) => {
      if (this.isForbidArea) return services.forbidArea.isActiveFriend(fetter);
      return fightIds ? HeroUtils.isOtherActiveFriend(fetter, fightIds, he, hc) : HeroUtils.isActiveFriend(fetter);
    });
    setShown(this.grpFriend, fetters.length > 0);
    // open() can run again without a close() between, so old rows are cleared here too.
    this.grpFriendAtt.removeChildren();
    fetters.forEach((data, index) => {
      const { x, y, apart } = FETTERS;
      // The rows are placed by hand, at y 50, 176, 302 and so on.
      this.grpFriendAtt.addChild(Object.assign(new HeroInfofetterItem(), { x, y: y + apart * index, data }));
    });
  }

  /** What is out of sight needs no drawing. */
  #showInView() {
    const { grpContent: content, scContent } = this;
    // Positions and heights are read right below, so pending layout changes have to be carried out
    // first.
    content.layoutNow();
    const top = content.scrollV;
    const bottom = top + scContent.height;
    for (const part of content.children) {
      // A part that just touches the edge counts as visible. With scrollV 300 and a height of 600,
      // a part from 250 to 300 is shown and one that begins at 901 is not. Groups taken out of the
      // layout are left alone.
      if (part.inLayout) part.visible = part.y <= bottom && part.y + part.height >= top;
    }
  }
}
