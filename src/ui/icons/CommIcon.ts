import type { Container } from '../../engine/display/Container.ts';
import { Component } from '../../engine/components/Component.ts';
import { onReset } from '../../engine/reset.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { restingScale } from '../../engine/animation/restingScale.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { bringsGold, goldOf } from '../../core/items/boxes.ts';
import { BagPage, ItemEffect, type ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { route } from '../../core/route.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Pool } from '../../framework/data/Pool.ts';
import type { CommIconData, IconExtra } from './CommIconData.ts';
import {
  componentConfig, FULL_PICTURE, type IconPart, type PartName, PARTS, PICTURE, picturePlace, POTENTIAL_BELOW_DOT, WORTH_ABOVE,
  WORTH_LETTERS,
} from './iconParts.ts';
import { addWidget, iconWidgets, type IconWidgetPort, removeWidget, type WidgetName } from './iconWidgets.ts';
import { qualityFrames } from './qualityFrames.ts';

type Parts = { [Name in PartName]?: IconPart<Name> };
export interface CommIcon extends Parts {}

const POOL_SIZE = 50;
const ITEM_DETAIL = 20000;
const Text = { level: 27, minutes: 41, armsLevel: 918 } as const;
const PICTURE_SIZE = 100;
const NAME = { size: 20, width: 120, longest: 6 };
const WIDE = /[^ -~]/g;
const PLATE_MARGIN = 5;
/** How large an icon has to stand for a whole level beside its stars. */
const ROOMY = 0.9;

let _CommIconPool = new Pool<CommIcon>(POOL_SIZE);

/** What so many of an item bring that is worth some time: gold, or minutes. Of others it is told how many there are. */
function worthOf({ effecttype, param }: Pick<ItemRow, 'effecttype' | 'param'>, count: number | string): string | undefined {
  if (bringsGold({ effecttype })) return BigNumUtils.format(goldOf({ param }, count));
  return effecttype === ItemEffect.minutes ? BigNumUtils.mult(count, Number(param) || 1) + i18n(Text.minutes) : undefined;
}

/** How much of an item there is, as it stands on its icon: gold has a coin beside it there. Anywhere else a number is a count. */
export const amountOf = (item: Pick<ItemRow, 'effecttype' | 'param'> | undefined, count: number | string): string =>
  (item && worthOf(item, count)) ?? BigNumUtils.format(count);

/** The same in a line of text, where no coin stands beside it. */
export const amountInWords = (item: ItemRow | undefined, count: number | string): string =>
  amountOf(item, count) + (bringsGold(item) ? ` ${ItemConfig.getData(ItemId.gold)?.name}` : '');

/** "×3" beside what they bring; of others the amount is their number. */
export const timesOf = (item: ItemRow | undefined, count: number | string): string =>
  item && worthOf(item, count) !== undefined ? `×${BigNumUtils.format(count)}` : '';

/** The name of an item whose picture stands alone, without an icon that tells how many there are. */
export const nameOf = (item: ItemRow | undefined, count: number | string): string =>
  [item?.name, Number(count) > 1 && `×${BigNumUtils.format(count)}`].filter(Boolean).join(' ');

/**
 * Any item, resource, fragment, piece of equipment or hero as a square. Take one with `create` and
 * give it back with `release`. Parts are made when they are first needed.
 */
export class CommIcon extends Component {
  data: CommIconData | undefined;
  /** Replaces the item's details as the answer to a tap. */
  onClick: ((data: CommIconData | undefined) => unknown) | undefined;
  extraWidget: IconWidgetPort[] = [];
  vfx: MCComponent | undefined;
  id: number | string | undefined;
  __InPool = false;

  constructor() {
    super();
    this.skinName = 'skins.CommIconSkin';
  }

  static create(data?: CommIconData): CommIcon {
    const icon = _CommIconPool.get() ?? new CommIcon();
    icon.__InPool = false;
    if (data) icon.updatData(data);
    return Object.assign(icon, { visible: true, scaleX: 1, scaleY: 1 });
  }

  static release(icon: CommIcon | undefined): void {
    if (!icon || icon.__InPool) return;
    icon.#empty();
    icon.__InPool = true;
    _CommIconPool.put(icon);
  }

  updatData(data: CommIconData): void {
    this.data = data;
    this.removeWidget();
    this.addWidget(data.widgetClazz ?? []);
    if (!data.itemData) {
      this.#blank();
      return;
    }
    this.#draw(data);
    if (this.stage || this.parent) this.#takeBack();
  }

  pos(x: number, y: number): this {
    return Object.assign(this, { x, y });
  }

  iconPos(x: number, y: number): this {
    Object.assign(this.createComponentByName('icon'), { x, y });
    return this;
  }

  addWidget(names: readonly WidgetName[]): void {
    for (const name of names) addWidget(this, iconWidgets[name]);
  }

  removeWidget(): void {
    removeWidget(this.extraWidget);
  }

  getComponentConfig(name: PartName) {
    return componentConfig[name];
  }

  /** Where the picture stands, by the kind of its item. */
  iconComConfig() {
    return picturePlace(this.data?.itemData);
  }

  placeOf(name: PartName): { x: number; y: number } {
    if (name === 'icon') return this.iconComConfig();
    if (name === 'imgWorth' && (this.labCount?.text.length ?? 0) > WORTH_LETTERS) return WORTH_ABOVE;
    return name === 'imgPotential' && this.data?.red ? POTENTIAL_BELOW_DOT : componentConfig[name];
  }

  sectionEnable(): boolean {
    return this.data?.sectionEnable === true;
  }

  /** The part, made when it is missing and put on the icon when it lies nowhere. */
  createComponentByName<Name extends PartName>(name: Name): IconPart<Name> {
    const parts = this as Record<string, any>;
    if (!parts[name]) {
      const { type, x, y, look } = componentConfig[name] as { type: new () => any; x: number; y: number; look?: object };
      parts[name] = Object.assign(new type(), { x, y, touchEnabled: false }, look);
    }
    if (!parts[name].parent) this.#lay(name);
    return parts[name];
  }

  protected override partAdded(id: string, part: unknown): void {
    super.partAdded(id, part);
    if (id === 'frame') this.#listen(part as UiImage);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#takeBack();
    this.fitLevel();
  }

  #listen(frame: UiImage) {
    frame.touchEnabled = true;
    frame.taps = this.data?.taps ?? 'once';
    if (frame.getComponent(Click)) return;
    const trigger = () => this.#tapped();
    // a tap that does nothing makes no sound either
    const onClickBefore = () => Boolean(this.onClick || (this.data && this.data.isClick !== false));
    Object.assign(frame.addComponent(Click), { trigger, onClickBefore });
  }

  /** Puts a part to its place on the icon, above those that lie lower. */
  #lay(name: PartName) {
    const { x, y } = this.placeOf(name);
    Object.assign(this[name]!, { x, y });
    const below = PARTS.slice(0, PARTS.indexOf(name)).filter((other) => this[other]?.parent === (this as Container));
    this.addChildAt(this[name]!, below.length);
  }

  #tapped() {
    const { data } = this;
    if (this.onClick) return this.onClick(data);
    route(ITEM_DETAIL, { data: data?.itemData, from: data?.from, totalData: data });
    return undefined;
  }

  #draw(data: CommIconData) {
    const item = data.itemData!;
    const quality = data.extra?.quality ?? item.quality;
    this.#show('frame', true, { source: qualityFrames.getFrameByQuality(quality) });
    this.#drawPicture(data.showIcon ?? item.icon);
    this.#drawName(data, quality);
    this.#drawCount(data);
    this.#show('sec', data.sectionEnable, { visible: data.selected === true, source: data.select_src ?? 'zz_img_xzk_png' });
    this.#show('reddot', data.red !== undefined, { visible: data.red === true });
    const isFragment = item.category === BagPage.fragment && !data.notShowFragment;
    this.#show('fragmentIcon', isFragment, { source: qualityFrames.getSuiPianFrameByQuality(item.quality) });
    this.#show('imgChoosable', item.effecttype === ItemEffect.choice, { source: 'cj_fonts_xuan_png' });
    this.#drawGlow(item.special);
    this.#drawExtra(data.extra);
    this.#listen(this.frame!);
  }

  #drawPicture(source: string | undefined) {
    // a photo for an icon that stands enlarged is as large as the others here, and so is a head that doesn't fill its icon
    const isLarger = source?.startsWith('large_') || (source?.startsWith('head_') && this.iconComConfig() === PICTURE);
    const size = isLarger ? PICTURE_SIZE : undefined;
    const icon = Object.assign(this.createComponentByName('icon'), { source, visible: true, width: size, height: size });
    const isAt = ({ x, y }: { x: number; y: number }) => icon.x === x && icon.y === y;
    // a place that someone has chosen for it stays
    if (isAt(PICTURE) || isAt(FULL_PICTURE)) Object.assign(icon, this.iconComConfig());
  }

  #drawName({ isBottom, showName, itemData, textSize }: CommIconData, quality: number) {
    const label = this.createComponentByName('labName');
    label.visible = isBottom === true;
    if (!isBottom) return;
    const name = showName ?? itemData!.name;
    // digits are half as wide
    const letters = name.length - name.replace(WIDE, '').length / 2;
    label.size = letters > NAME.longest ? Math.floor(NAME.width / letters) : (textSize ?? NAME.size);
    ColorUtils.setTextColorByQuality(label, name, quality);
  }

  #drawCount({ count = '', showCount, itemData, extra }: CommIconData) {
    const label = this.createComponentByName('labCount');
    const isNone = String(count) === '0';
    label.visible = count !== '' && (!isNone || showCount === true);
    if (!label.visible) return this.#hide('imgWorth');
    label.text = amountOf(itemData, count);
    // the number is gold then
    const { x, y } = this.placeOf('imgWorth');
    this.#show('imgWorth', bringsGold(itemData) && extra?.countStr === undefined, { x, y });
    label.textColor = isNone ? ColorUtils._cc.lack : ColorUtils._cc.normal;
  }

  #drawGlow(name: string | undefined) {
    if (this.frameVFX) {
      this.frameVFX.removeChildren();
      this.frameVFX.visible = false;
    }
    MCComponent.release(this.vfx);
    this.vfx = undefined;
    if (!name) return;
    const group = this.createComponentByName('frameVFX');
    this.vfx = MCComponent.obtain(name, -1);
    group.addChild(this.vfx.movieClip);
    group.visible = true;
  }

  #drawExtra(extra: IconExtra = {}) {
    const { lv, star, adv, countryImg, potentialImg, isArms, countStr } = extra;
    const broken = extra.break;
    for (const name of ['labLv', 'labBreak', 'labStar', 'labAdv'] as const) this.#hide(name, { text: '' });
    for (const name of ['imgLvFrame', 'imgStar', 'labAdvImg', 'imgCountry', 'imgPotential'] as const) {
      this.#hide(name, { source: undefined });
    }
    if (isArms || lv) {
      this.#show('labLv', true, {});
      this.#show('imgLvFrame', true, { source: 'zr_img_djhd_png' });
      this.fitLevel();
    }
    if (broken) this.#text('labBreak', `+${broken}`);
    if (star && !isArms) {
      this.#show('imgStar', true, { source: 'zr_img_xxx_png' });
      this.#text('labStar', star);
    }
    if (adv) {
      this.#show('labAdvImg', true, { source: 'jdtx_img_jjd_png' });
      this.#text('labAdv', adv);
    }
    if (countryImg) this.#show('imgCountry', true, { source: countryImg });
    if (potentialImg) this.#show('imgPotential', true, { source: potentialImg, ...this.placeOf('imgPotential') });
    if (countStr !== undefined) this.createComponentByName('labCount').text = countStr;
  }

  /** Letters are larger where the icon is smaller: beside stars the number alone has room there, as on the cards of heroes. */
  fitLevel(): void {
    const { labLv, imgLvFrame, data } = this;
    if (!labLv?.visible || !imgLvFrame) return;
    const { lv, star, isArms } = data?.extra ?? {};
    const isTight = star !== undefined && restingScale(labLv) < ROOMY;
    const level = isTight ? String(lv) : i18n(Text.level, lv);
    labLv.text = isArms ? i18n(Text.armsLevel, star) : level;
    imgLvFrame.width = labLv.lines[0].width + PLATE_MARGIN;
  }

  #text(name: 'labBreak' | 'labStar' | 'labAdv', text: string | number): Label {
    return Object.assign(this.createComponentByName(name), { text, visible: true }) as Label;
  }

  /** Makes a part when it is wanted; otherwise one that is there hides. */
  #show(name: PartName, isWanted: boolean | undefined, look: object) {
    if (isWanted) Object.assign(this.createComponentByName(name), { visible: true }, look);
    else this.#hide(name);
  }

  #hide(name: PartName, look: object = {}) {
    const part = this[name];
    if (part) Object.assign(part, look, { visible: false });
  }

  /** Parts that a row has borrowed come back. */
  #takeBack() {
    for (const name of PARTS) {
      if (this[name] && this[name].parent !== (this as Container)) this.#lay(name);
    }
  }

  /** Nothing of an earlier item stays. */
  #blank() {
    this.#drawGlow(undefined);
    for (const name of PARTS) this.#hide(name);
  }

  #empty() {
    stopTweens(this);
    this.removeSelf();
    this.removeWidget();
    this.#blank();
    if (this.icon) Object.assign(this.icon, { ...PICTURE, source: undefined, filters: undefined });
    this.data = this.onClick = this.id = undefined;
    Object.assign(this, {
      left: undefined, right: undefined, top: undefined, bottom: undefined, horizontalCenter: undefined,
      verticalCenter: undefined, width: undefined, height: undefined, x: 0, y: 0, scaleX: 1, scaleY: 1,
      anchorOffsetX: 0, anchorOffsetY: 0, alpha: 1, visible: true, filters: undefined,
    });
  }
}

registerSkinClass('CommIcon', CommIcon);

onReset(() => {
  _CommIconPool = new Pool(POOL_SIZE);
});

