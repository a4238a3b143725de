import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { resources } from '../../engine/resources/resources.ts';
import { BagPage, type ItemRow } from '../../core/items/Item.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { amountInWords, timesOf } from '../icons/CommIcon.ts';
import { turnRays } from '../../framework/views/motion.ts';

/** The key of an item's photo for windows that show it alone; some have none. */
export function largePicture(item: ItemRow): string | undefined {
  const key = `large_${item.icon}`;
  return resources.resolve(key) ? key : figureOf(item);
}

/** A hero stands there himself, also for the fragments that he is put together from. */
function figureOf({ id, category, herocheck }: ItemRow) {
  const hero = TableReader.row('hero_base', category === BagPage.fragment ? herocheck ?? 0 : id);
  return hero && TableReader.row('skin_base', Number(hero.skin))?.bodypic;
}

/** Of a figure: photos of things are square, and fill their picture. It hardly stands out of the card, whose list would cut it off. */
const FIGURE = { width: 226, height: 268, anchorOffsetX: 113, anchorOffsetY: 146 };
const QUIET_RAYS = 0.22;
const BELOW_NAME = 8;
const GROWTH = { from: 0.5, apartMs: 30, ms: 240 };

export interface GainCard extends Skins.GainCardSkin {}

/** Something that the player has gained, as large as its window allows. */
export class GainCard extends Component {
  /** `isAlone`: among others its light is quieter. */
  constructor(readonly item: ItemRow, count?: Amount, isAlone = true) {
    super();
    this.skinName = 'skins.GainCardSkin';
    if (!isAlone) this.imgRays.alpha = QUIET_RAYS;
    this.imgThing.source = largePicture(item);
    const amount = count === undefined ? '' : BigNumUtils.format(count);
    const worth = count === undefined ? '' : amountInWords(item, count);
    this.labCount.text = (count !== undefined && timesOf(item, count)) || amount;
    // five manuals were promised; what they bring stands below
    this.labName.text = worth === amount ? item.name : `${item.name}\n= ${worth}`;
    this.height = Math.max(this.height, this.labName.y + this.labName.height + BELOW_NAME);
    this.labName.textColor = ColorUtils.getHexColorByQuality(item.quality);
    if (!figureOf(item)) return;
    Object.assign(this.imgThing, FIGURE);
    // there is one of each hero
    this.labCount.visible = item.category === BagPage.fragment;
  }

  /** Its turn comes after those before it. */
  grow(place: number): void {
    Object.assign(this.imgThing, { scaleX: GROWTH.from, scaleY: GROWTH.from });
    tween(this.imgThing).wait(place * GROWTH.apartMs).to({ scaleX: 1, scaleY: 1 }, GROWTH.ms, ease.backOut);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    turnRays(this.imgRays);
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const part of [this.imgRays, this.imgThing]) stopTweens(part);
  }
}
