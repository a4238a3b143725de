import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import { Group } from '../../engine/components/Group.ts';
import { renew } from '../../engine/display/taps.ts';
import { resources } from '../../engine/resources/resources.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { App } from '../../framework/App.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { flyHome } from '../effects/awardFlight.ts';
import { ItemIconView } from '../icons/ItemIconView.ts';
import { CELEBRATION } from '../views/celebration.ts';
import { UIView } from '../views/UIView.ts';
import { GainCard, largePicture } from './GainCard.ts';
import { gainScale } from './gainScale.ts';
import { ItemUtils, withMore } from './ItemUtils.ts';
import { unfold } from './unfold.ts';

export interface GetArticleArgs {
  /** What was gained. */
  ob: AwardEntry[];
  titleImg?: string;
  /** Floats the awards up when the window closes. */
  isShowToast?: boolean;
  isSort?: boolean;
  desc?: string;
  /** The picture of the chest that it was in, which stands above it. */
  chest?: string;
  /** Nothing was paid for them. */
  isFree?: boolean;
}

const Text = { close: 25 } as const;
const COLUMNS = 4;
/** Awards that show before one scrolls. */
const IN_VIEW = COLUMNS * 3;
/** So three rows are whole, with their names. */
const THREE_ROWS_SCALE = 0.9;
/** Where they are shown themselves: as large as the window's width allows, and no larger than this in one, two or three rows. */
const CARDS = { most: COLUMNS * 3, width: 676, largest: [1.25, 0.95, 0.62], gap: 8 };
/** Of the ground above and below them; the title lies on its upper edge. */
const EDGE = { top: 64, bottom: 30 };
/** Of the middle of the screen: below three rows. */
const CLOSES_DRAWN_AT = 413;
/** Until the title has come down. */
const OPENS_MS = 430;
/** Behind the title. */
const RAYS = 0.5;
const GLOW = 'zdsl_mc_beigfm';
const GLOW_SCALE = 1.5;
const GLOW_TOP = -350;
/** Without a thing on the title it hardly rises above that. */
const GLOW_BEHIND = 160;
/** Ticks until all icons have their size. */
const SETTLED = 10;
/** The name stands below the icon. */
const ICON_MIDDLE = 55;
const PADDING = { paddingBottom: 30, paddingLeft: 65, paddingRight: 65 };
const ICON = 110;
const GAP = { gapH: 49, gapV: 35 };

/** Heroes have taller icons, but stand in the same rows. */
class GainIcon extends ItemIconView {
  constructor() {
    super();
    this.height = ICON;
  }
}

/** The chests of the bag, open. */
const OPEN: Partial<Record<string, string>> = {
  i1211_png: 'good_chestopen_bronze_png', i1212_png: 'good_chestopen_silver_png',
  i1213_png: 'good_chestopen_gold_png', i1214_png: 'good_chestopen_navy_png',
};

/** Chests stand open where there is a picture of that; whatever else was opened is shown as large as it was photographed. */
const opened = (chest: string) =>
  OPEN[chest] ?? [chest.replace('good_chest_', 'good_chestopen_'), `large_${chest}`].find((key) => key !== chest && resources.resolve(key)) ?? chest;

export interface GetArticleView extends Skins.GetArticleSkin {}

/** What the player has gained. */
@UIDef('skins.GetArticleSkin', 'UI_Popup_Top')
export class GetArticleView extends UIView {
  static readonly MAXH = 400;
  static readonly MINH = 295;
  static readonly IMGBG_TOP = -212;
  static readonly IMGBG_BOTTOM = -55;

  award: AwardEntry[] | undefined;
  isShowToast = false;
  // where the skin puts what stands around the list
  bgHeight = 0;
  titleY = 0;
  descY = 0;
  closeY = 0;
  effectMc: MCComponent | undefined;
  #told: GetArticleArgs = { ob: [] };
  #endOpening = () => {};

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  /** Its ground and title have an entrance of their own. */
  override popsUp(): boolean {
    return false;
  }

  override closeWidget(): void {
    const { award, isShowToast } = this;
    const gains = this.#gains();
    if (isShowToast) ItemUtils.showItems(award);
    super.closeWidget();
    if (!isShowToast) flyHome(gains);
  }

  protected override init(): void {
    super.init();
    this.labClose.text = i18n(Text.close);
    this.list.rendererClass = this.listTween.rendererClass = GainIcon;
    // wherever a row of taps began, it closes the window: neither the line that says so nor an icon is a button of its own
    this.list.touchChildren = false;
    this.closesAnywhere();
    this.closesBy(this.btnClose);
  }

  override open(gains: GetArticleArgs): void {
    super.open();
    this.rect.open(this.scroller);
    this.#show(gains);
    this.#playOpening();
    // the line that says how it closes comes last
    if (!this.btnClose.visible) this.standsIn(OPENS_MS);
  }

  /** What comes while it is open is added: a row of claims has one window, which goes on telling what it was for. */
  override reopen(gains: GetArticleArgs): void {
    this.#endOpening();
    this.#show(withMore(this.#told, gains));
    this.scroller.visible = this.rect.visible = !this.#cards.length;
    renew(this);
  }

  #show(told: GetArticleArgs) {
    const { ob, titleImg, isShowToast = false, isSort, desc = '', chest, isFree = false } = (this.#told = told);
    // whoever taps on where they have bought or drawn pays for no more; gifts are claimed one after the other
    this.labClose.visible = isFree;
    this.btnClose.visible = !isFree;
    // ten draws often bring the same thing again
    const gains = mergeAward2(ob);
    this.award = isSort ? ItemUtils.sortItems(gains) : gains;
    this.isShowToast = isShowToast;
    this.imgTitle.source = this.imgTitleTween.source = titleImg;
    this.imgChest.source = chest && opened(chest);
    // light shines on a thing
    this.imgRays.visible = chest !== undefined;
    this.#dropGlow();
    this.#showAwards(this.award, desc);
    // whoever draws again and again finds it at one place, however much there is to see
    if (this.btnClose.visible) this.closeY = Math.max(this.closeY, CLOSES_DRAWN_AT);
    this.effectMc = MCComponent.obtain(GLOW, -1);
    const glow = this.grpEffect.addChild(this.effectMc.movieClip);
    // it rises behind the title
    Object.assign(glow, { scaleX: GLOW_SCALE, scaleY: GLOW_SCALE, y: this.titleY - GLOW_TOP + (chest ? 0 : GLOW_BEHIND) });
    App.TimerMgr.doFrame(SETTLED, 1, this.layoutNow, this);
  }

  override close(): void {
    super.close();
    this.rect.close();
    this.award = undefined;
    this.scroller.stopAnimation();
    this.list.scrollV = 0;
    for (const part of [this.imgBgTween, this.imgTitleTween, this.grpEffect, this.imgRays, this.imgChest, this.btnClose]) stopTweens(part);
    this.#dropGlow();
    EventMgr.inst.event(GameEvent.RICHSTAR_OPEN_SELECT);
  }

  #dropGlow() {
    this.grpEffect.removeChildren();
    MCComponent.release(this.effectMc);
    this.effectMc = undefined;
  }

  get #cards() {
    return this.grpCards.children.flatMap((row) => (row as Group).children as GainCard[]);
  }

  /** The awards that can be seen. */
  #gains() {
    if (this.#cards.length) {
      return this.#cards.map(({ item, imgThing }) => ({
        id: item.id, picture: item.icon, from: imgThing.toStage(imgThing.width / 2, imgThing.height / 2),
      }));
    }
    return (this.award ?? []).flatMap(({ k }, index) => {
      const row = this.list.rowAt(index);
      const picture = ItemConfig.getData(k)?.icon;
      return row?.stage && picture ? [{ id: Number(k), picture, from: row.toStage(row.width / 2, ICON_MIDDLE) }] : [];
    });
  }

  #showAwards(awards: readonly AwardEntry[], desc: string) {
    const isOneRow = awards.length <= COLUMNS;
    const isLong = awards.length > COLUMNS * 2;
    this.gp.height = this.scrollerTween.height = isLong ? GetArticleView.MAXH : GetArticleView.MINH;
    this.bgHeight = this.gp.height + Math.abs(GetArticleView.IMGBG_TOP + GetArticleView.IMGBG_BOTTOM);
    this.titleY = isLong ? -286 : -233;
    this.descY = this.gp.height / 2 + 36;
    this.closeY = this.bgHeight / 2 - 44;
    const scale = isLong ? THREE_ROWS_SCALE : gainScale(awards.length);
    this.rect.height = isOneRow ? 150 * scale : this.gp.height;
    const icons = awards.map(({ k, v }) => {
      const itemData = ItemConfig.getData(k);
      const showIcon = itemData?.type === 7 ? itemData.item : undefined;
      return { itemData, showIcon, count: v, isBottom: true, textSize: 20, isClick: false, scale };
    });
    this.labDesc.text = desc;
    this.#showCards(awards);
    // icons that are drawn smaller keep to the middle, and a last row that isn't full begins below the others
    const left = (this.gp.width - COLUMNS * ICON * scale - (COLUMNS - 1) * GAP.gapH) / 2;
    const unfolding = this.#cards.length ? [] : icons.slice(0, IN_VIEW);
    for (const [list, shown] of [[this.list, icons], [this.listTween, unfolding]] as const) {
      list.layout = isOneRow
        ? new HorizontalLayout({ ...PADDING, gap: GAP.gapH, alignH: 'center' })
        : new TileLayout({ ...PADDING, ...GAP, paddingLeft: left, columns: COLUMNS, order: 'rows' });
      list.source = new ArrayCollection([...shown]);
    }
  }

  /** Things are shown themselves, in place of their icons, unless they are too many. The ground is as high as what it holds. */
  #showCards(awards: readonly AwardEntry[]) {
    this.grpCards.removeChildren();
    const things = awards.flatMap(({ k, v }) => {
      const item = ItemConfig.getData(k);
      return item && largePicture(item) ? [{ item, count: v }] : [];
    });
    const { length } = things;
    if (length < awards.length || length > CARDS.most) return;
    const rows = length < COLUMNS ? 1 : length <= COLUMNS * 2 ? 2 : 3;
    const columns = Math.ceil(length / rows);
    const cards = things.map(({ item, count }) => new GainCard(item, count, length === 1));
    const scale = Math.min(CARDS.largest[rows - 1], CARDS.width / columns / cards[0].width);
    for (let first = 0; first < length; first += columns) {
      const row = Object.assign(new Group(), { layout: new HorizontalLayout({ alignV: 'top' }) });
      for (const card of cards.slice(first, first + columns)) row.addChild(Object.assign(card, { scaleX: scale, scaleY: scale }));
      this.grpCards.addChild(row);
    }
    // alone, it also tells what it is for
    if (length === 1) this.labDesc.text ||= things[0].item.desc;
    const told = this.labDesc.text ? this.labDesc.height + CARDS.gap : 0;
    const high = rows * Math.max(...cards.map(({ height }) => height)) * scale + (rows - 1) * CARDS.gap;
    this.bgHeight = EDGE.top + high + told + EDGE.bottom;
    this.grpCards.verticalCenter = (EDGE.top - EDGE.bottom - told) / 2;
    this.descY = (this.bgHeight - told) / 2 - EDGE.bottom;
    this.titleY = -this.bgHeight / 2;
    this.closeY = this.bgHeight / 2 + 34;
  }

  #playOpening() {
    const { imgBgTween: ground, imgTitleTween: title, grpEffect: glow, grpUnfold: contents, scrollerTween: standIn } = this;
    const awards = [this.scroller, this.rect];
    const rest = [this.imgBg, this.imgTitle, this.labDesc, ...(this.btnClose.visible ? [] : [this.labClose]), ...(this.#cards.length ? [] : awards)];
    for (const part of awards) part.visible = false;
    this.#endOpening = unfold({ ground, title, glow, contents, standIn, rest }, this.bgHeight, this.titleY);
    // whoever draws again and again needn't wait for it
    tween(Object.assign(this.btnClose, { alpha: 0 })).to({ alpha: 1 }, 200);
    this.#cards.forEach((card, place) => card.grow(place));
    // then the light behind the title, and the chest on it
    Object.assign(this.imgRays, { alpha: 0 });
    tween(this.imgRays).wait(OPENS_MS).to({ alpha: RAYS }, 200);
    turnRays(this.imgRays);
    Object.assign(this.imgChest, { scaleX: 0, scaleY: 0 });
    tween(this.imgChest).wait(OPENS_MS).to({ scaleX: 1, scaleY: 1 }, 260, ease.backOut);
  }
}
