import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import type { RankEntry } from './RankData.ts';
import { showPlayer } from './showPlayer.ts';

const FIRST = { scale: 1, y: 235 };
const OTHERS = { scale: 0.75, y: 200 };

export interface RankTopItemRenderer extends Skins.RankTopItemRendererSkin {}

/** A place on the podium. */
export class RankTopItemRenderer extends ListRow<RankEntry> {
  #figure: SpineAnimator | undefined;

  constructor() {
    super();
    this.skinName = 'skins.RankTopItemRendererSkin';
  }

  destroy(): void {
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => showPlayer(this.data);
  }

  protected override dataChanged(): void {
    const { r, n, v, show, ap } = this.data;
    const { scale, y } = r === 1 ? FIRST : OTHERS;
    this.labNum.text = BigNumUtils.format(v);
    this.labName.text = n;
    this.grpAnim.y = y;
    this.#figure = HeroUtils.addHeroAnimator(this.grpAnim, this.#figure, show ?? 0, scale);
    arm(this.#figure, ap?.[AppearanceKind.WEAPON]);
  }
}
