import '../../ui/widgets/CommonBoxItem.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { claimState } from '../framework/rewards.ts';

export interface StepBox {
  id?: number;
  /** Its picture, and the number that it asks for. */
  bgSoure: string;
  value: number | string;
  /** 1: a small box. */
  type: number;
  hasGet: boolean;
  canGet: boolean;
  callBack?: () => unknown;
}

const BAR = 468;

/** How much of the bar below the boxes is full. It ends a little short of the number that it shows. */
export const barWidth = (value: number, last: number, short = 10) => Math.min(BAR, Math.max(0, (BAR * value) / last - short));

const SMALL = { scale: 0.6, text: 55 };
const LARGE = { scale: 1, text: 90 };

export interface RichStarRewardItem extends Skins.RichStarRewardItemSkin {}

/** A box over the number that opens it, of events whose progress brings rewards: it shakes and glows once it can be taken. */
export class RichStarRewardItem extends ListRow<StepBox> {
  constructor() {
    super();
    this.skinName = 'skins.RichStarRewardItemSkin';
    this.grp.addComponent(Click).trigger = () => this.data?.callBack?.();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { bgSoure, value, type, hasGet, canGet } = this.data;
    const { scale, text } = type === 1 ? SMALL : LARGE;
    Object.assign(this.grp, { scaleX: scale, scaleY: scale });
    Object.assign(this.valueTxt, { text: value, y: text });
    this.btn.setData({ state: claimState(canGet, hasGet), boxSource: bgSoure, openBoxSource: bgSoure, openShine: true });
  }
}
