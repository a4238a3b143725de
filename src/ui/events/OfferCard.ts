import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type CommRowData, drawRowButton } from '../screen/CommRow.ts';

export interface OfferCardData extends CommRowData {
  /** A picture such as a chest's; without one the first award stands for the pack. */
  thing?: string;
  /** The one that the player should look at. */
  isBest?: boolean;
}

const SIZE = { best: 456, plain: 410 };
const THING = { best: 156, plain: 128 };
const TITLE = { best: 0xffd45f, plain: 0xfff3d6 };
/** A fourth award still finds its place. */
const AWARD = { few: 3, size: 64, small: 48, top: { best: 232, plain: 208 } };

export interface OfferCard extends Skins.OfferCardSkin {}

/** A pack for sale: what it looks like, what is in it, what it costs. */
export class OfferCard extends ListRow<OfferCardData | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.OfferCardSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { title, text, flow, awards = [], state, condition, tag, thing, isBest = false } = data;
    const isOpen = state === RewardState.NOTATTAIN || state === RewardState.NOTGET;
    const look = isBest ? 'best' : 'plain';
    this.height = SIZE[look];
    Object.assign(this.labTitle, { text: title, textColor: TITLE[look] });
    this.labText.text = text;
    if (flow) this.labText.textFlow = flow;
    Object.assign(this.imgThing, {
      source: thing ?? ItemConfig.getData(awards[0]?.k)?.icon, width: THING[look], height: THING[look],
    });
    this.imgRays.visible = isBest && isOpen && !condition;
    this.awards.top = AWARD.top[look];
    this.awards.size = awards.length > AWARD.few ? AWARD.small : AWARD.size;
    this.awards.showAwards(awards);
    this.grpTag.visible = Boolean(tag);
    this.labTag.text = tag;
    // the best one is edged with gold like what can be taken now
    this.panel.showState(isBest && isOpen ? RewardState.NOTGET : state, condition);
    drawRowButton(this.btn, data);
  }
}

registerSkinClass('OfferCard', OfferCard);
