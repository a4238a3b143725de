import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import { bringsGold } from '../../core/items/boxes.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { Gain } from '../effects/awardFlight.ts';
import { amountOf, CommIcon } from '../icons/CommIcon.ts';

/** Width of an icon at its full size. */
const FULL = 110;
const COUNT = {
  size: 18, bold: true, multiline: false, textColor: 0xfff3d6, stroke: 2, strokeColor: 0x17100b, right: 4, bottom: 4, touchEnabled: false,
};
/** On a large award: clear of the frame's cut corner. */
const LARGE_FROM = 100;
const LARGE_COUNT = { ...COUNT, size: 22, right: 12, bottom: 8 };
/** Between what an exchange takes and what it gives. */
const ARROW = { source: 'com_img_arrow_png', width: 26, height: 18, touchEnabled: false };
/** What lets the player choose says so in letters that can be read, where there is room for them. */
const CHOICE = { source: 'cj_fonts_xuan_png', width: 50, height: 26, left: -2, top: -2, touchEnabled: false };
const CHOICE_FROM = 68;
const COIN = { source: 'rw_img_gold_png', width: 20, height: 20, touchEnabled: false };

/** A few small awards side by side, as rows and cells show them; a tap tells what each is. */
export class AwardRow extends Group {
  size = 76;
  #awards: readonly AwardEntry[] = [];
  #cost: AwardEntry | undefined;
  #icons: CommIcon[] = [];

  constructor() {
    super();
    Object.assign(this, { touchEnabled: false, layout: new HorizontalLayout({ gap: 8, alignV: 'middle' }) });
  }

  /** An arrow leads from what they cost, if that is shown, to the awards. */
  showAwards(awards: readonly AwardEntry[] = [], cost?: AwardEntry): void {
    this.#awards = awards;
    this.#cost = cost;
    this.#clear();
    if (this.stage) this.#fill();
  }

  /** What it shows, as `flyHome` takes it. */
  get gains(): Gain[] {
    return this.#icons.slice(this.#cost ? 1 : 0).flatMap((icon, index) => {
      const { k } = this.#awards[index];
      const picture = ItemConfig.getData(k)?.icon;
      return picture ? [{ id: Number(k), picture, from: icon.toStage(FULL / 2, FULL / 2) }] : [];
    });
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (!this.#icons.length) this.#fill();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#clear();
  }

  #fill() {
    const { size } = this;
    const scale = size / FULL;
    const cost = this.#cost;
    for (const entry of cost ? [cost, ...this.#awards] : this.#awards) {
      const { k, v } = entry;
      const itemData = ItemConfig.getData(k);
      const icon = Object.assign(CommIcon.create({ itemData }), { scaleX: scale, scaleY: scale });
      const cell = Object.assign(new Group(), { width: size, height: size, touchEnabled: false });
      cell.addChild(icon);
      if (icon.imgChoosable?.visible && size < FULL) {
        icon.imgChoosable.visible = false;
        if (size >= CHOICE_FROM) cell.addChild(Object.assign(new UiImage(), CHOICE));
      }
      const look = size < LARGE_FROM ? COUNT : LARGE_COUNT;
      const count = Object.assign(new Label(amountOf(itemData, v)), look, { maxWidth: size - 2 * COUNT.right });
      // "1390K" in place of "1390.2K", which would run into the next award's
      if (count.width > count.maxWidth!) count.text = String(count.text).replace(/\.\d+/, '');
      // what a number left of it would look like a minus
      const isBeside = count.width + look.right + look.bottom + COIN.width <= size;
      const place = { left: look.bottom, bottom: look.bottom + (isBeside ? 0 : look.size + 2) };
      if (bringsGold(itemData)) cell.addChild(Object.assign(new UiImage(), COIN, place));
      cell.addChild(count);
      this.#icons.push(icon);
      this.addChild(cell);
      if (entry === cost) this.addChild(Object.assign(new UiImage(), ARROW));
    }
  }

  #clear() {
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#icons = [];
    this.removeChildren();
  }
}

registerSkinClass('AwardRow', AwardRow);
