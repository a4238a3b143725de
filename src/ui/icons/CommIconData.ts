import type { ItemRow } from '../../core/items/Item.ts';
import type { Taps } from '../../engine/display/taps.ts';
import type { WidgetName } from './iconWidgets.ts';

/** Marks that only some items carry. */
export interface IconExtra {
  /** Level. */
  lv?: number;
  break?: number;
  star?: number;
  adv?: number;
  /** Picture of the camp. */
  countryImg?: string;
  potentialImg?: string;
  /** For the arms of the collection the stars are their level. */
  isArms?: boolean;
  /** Shown in place of the count. */
  countStr?: string;
  /** Shown in place of the item's own. */
  quality?: number;
  uid?: number | string;
  country?: number;
  /** On the cards of heroes: a machine of the other side. */
  isFoe?: boolean;
}

/** What an icon shows. */
export interface CommIconData {
  itemData?: ItemRow;
  count?: number | string;
  /** Shows a count of 0 too. */
  showCount?: boolean;
  showIcon?: string;
  showName?: string;
  /** The name stands under the icon. */
  isBottom?: boolean;
  textSize?: number;
  red?: boolean;
  sectionEnable?: boolean;
  selected?: boolean;
  select_src?: string;
  notShowFragment?: boolean;
  /** False: a tap does nothing. */
  isClick?: boolean;
  taps?: Taps;
  /** Where it is shown, for the item's details. */
  from?: string;
  extra?: IconExtra;
  widgetClazz?: readonly WidgetName[];
  widget?: { selected?: boolean; gray?: boolean; locked?: boolean; isNew?: boolean; icon?: string; pos?: { x: number; y: number } };
  scale?: number;
  gray?: boolean;
  // read by the hero card
  textBold?: boolean;
  textColor?: number;
}
