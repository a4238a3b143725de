import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import '../../heroes/LivingFigure.ts';
import type { RankEntry } from './RankData.ts';
import { showPlayer } from './showPlayer.ts';

/** Figures stand on their steps, of which the first is the highest. */
const FIRST = { size: 1, y: 235, anchorOffsetY: 21 };
const OTHERS = { size: 0.75, y: 200, anchorOffsetY: -11.6 };
/** The first one's place begins higher; the names stand below all steps, in one line. */
const WORDS = { first: 354, others: 342 };

export interface RankTopItemRenderer extends Skins.RankTopItemRendererSkin {}

/** A place on the podium. */
export class RankTopItemRenderer extends ListRow<RankEntry> {
  constructor() {
    super();
    this.skinName = 'skins.RankTopItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => showPlayer(this.data);
  }

  protected override dataChanged(): void {
    const { r, n, v, show, ap } = this.data;
    this.labNum.text = BigNumUtils.format(v);
    this.labName.text = n;
    this.grpWords.y = r === 1 ? WORDS.first : WORDS.others;
    Object.assign(this.figure, r === 1 ? FIRST : OTHERS).show(show, ap?.[AppearanceKind.WEAPON]);
  }
}
