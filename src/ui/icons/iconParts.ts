import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { type ItemRow, ItemType } from '../../core/items/Item.ts';
import { TextColor } from '../../core/values/TextColor.ts';

const NORMAL = 0xe4e4e4;
const OUTLINE = 0x222222;
const small = { size: 18, textColor: TextColor.GRAY };

interface Part {
  type: new () => DisplayObject;
  x: number;
  y: number;
  look?: object;
}

/** Every part of an icon, from the lowest to the highest: where it stands and how it looks. */
export const componentConfig = {
  frame: { type: UiImage, x: 0, y: 0, look: { width: 110, height: 111 } },
  frameVFX: { type: Group, x: -25, y: -25, look: { width: 150, height: 151 } },
  sec: { type: UiImage, x: -8, y: -7 },
  icon: { type: UiImage, x: 5, y: 6 },
  fragmentIcon: { type: UiImage, x: 5, y: 6, look: { width: 100, height: 100 } },
  imgLvFrame: { type: UiImage, x: 4, y: 87 },
  imgStar: { type: UiImage, x: 69, y: 67, look: { width: 42, height: 42 } },
  labLv: { type: Label, x: 6, y: 89, look: { width: 80, height: 16, size: 18, textColor: NORMAL, verticalAlign: 'bottom' } },
  labBreak: { type: Label, x: 6, y: 6, look: { ...small, width: 45, height: 16, stroke: 2 } },
  /** Says that the number beside it is gold, not a count. */
  imgWorth: { type: UiImage, x: 5, y: 80, look: { width: 26, height: 26, source: 'rw_img_gold_png' } },
  labCount: {
    type: Label, x: 1, y: 86,
    look: {
      width: 98, height: 18, size: 18, bold: true, textColor: NORMAL, stroke: 2, strokeColor: OUTLINE,
      textAlign: 'right', verticalAlign: 'bottom', multiline: false,
    },
  },
  labStar: {
    type: Label, x: 75, y: 84,
    look: { ...small, width: 30, height: 20, stroke: 2, strokeColor: OUTLINE, textAlign: 'center', verticalAlign: 'middle' },
  },
  labName: { type: Label, x: -5, y: 114, look: { width: 120, height: 20, size: 20, textColor: NORMAL, textAlign: 'center' } },
  reddot: { type: UiImage, x: 81, y: -1, look: { source: 'zr_img_hd_png' } },
  labAdvImg: { type: UiImage, x: 88, y: -4 },
  labAdv: { type: Label, x: 88, y: 3, look: { ...small, size: 17, width: 27, height: 17, stroke: 2, textAlign: 'center' } },
  imgCountry: { type: UiImage, x: 0, y: 0 },
  imgChoosable: { type: UiImage, x: -3, y: 77 },
  imgPotential: { type: UiImage, x: 80, y: -5 },
} satisfies Record<string, Part>;

export type PartName = keyof typeof componentConfig;
export type IconPart<Name extends PartName> = InstanceType<(typeof componentConfig)[Name]['type']>;

/** From the lowest to the highest. */
export const PARTS = Object.keys(componentConfig) as PartName[];

/** Parts that draw alike lie in one layer when icons are drawn as a row. */
export const BATCHED = {
  grpFrame: ['frame', 'frameVFX', 'sec'],
  grpIcon: ['icon'],
  grpBorder: ['fragmentIcon', 'imgChoosable', 'imgLvFrame', 'imgStar', 'imgWorth'],
  grpText: ['labLv', 'labBreak', 'labCount', 'labStar', 'labName', 'labAdvImg', 'labAdv', 'imgCountry'],
  grpRed: ['reddot', 'imgPotential'],
} as const satisfies Record<string, readonly PartName[]>;

export type LayerName = keyof typeof BATCHED;

/** A potential's mark lies where dots do: below a lit one. */
export const POTENTIAL_BELOW_DOT = { x: componentConfig.imgPotential.x, y: 26 };

/** A longer amount has the coin above it: what it left of one beside it would look like a minus. */
export const WORTH_LETTERS = 5;
export const WORTH_ABOVE = { x: componentConfig.imgWorth.x, y: 58 };

export const PICTURE = { x: componentConfig.icon.x, y: componentConfig.icon.y };
export const FULL_PICTURE = { x: 0, y: 0 };
const FULL_TYPES: readonly (number | undefined)[] = [ItemType.hero, 5, 7];
const FULL_CHILDREN: readonly (number | undefined)[] = [1, 5];

/** Pictures of some kinds fill the whole icon. */
export function picturePlace(item: ItemRow | undefined) {
  return FULL_TYPES.includes(item?.type) || FULL_CHILDREN.includes(item?.child) ? FULL_PICTURE : PICTURE;
}
