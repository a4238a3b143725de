import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { barWidth, RichStarRewardItem } from '../richStar/RichStarRewardItem.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

const Text = { claim: 12, about: 3860 } as const;
/** The last box is large. */
const PLACES = [[23, 60], [123, 60], [223, 60], [323, 60], [423, 3]];
const STEP = 100;
const SHORT = 15;

export interface CombineSignView extends Skins.CombineSignViewSkin {}

/** Sign-in of the merged servers: a row for each number of days, boxes for the points. */
@UIDef(['skins.CombineSignViewSkin', 'skins.CommRowSkin', 'skins.RichStarRewardItemSkin'])
export class CombineSignView extends EventListPage {
  protected override readonly model = user.activity.models[10050];
  readonly #shown = CombineSignViewModel.getInst();
  readonly #boxes = new Map<number, RichStarRewardItem>();

  override onCreateView(): void {
    super.onCreateView();
    this.descTxt.text = i18n(Text.about);
  }

  protected override rows(): CommRowData[] {
    const days = this.#shown.dailySignDataVo?.d ?? 0;
    return this.#shown.getItemShowList().map((row) => ({
      title: row.dec, progress: [Math.min(days, row.d), row.d], awards: row.rw, state: row.state, label: i18n(Text.claim),
      isEarly: row.state === RewardState.NOTATTAIN, onTap: () => this.#shown.getReward(row),
    }));
  }

  @observer protected drawPoints(): void {
    const points = this.#shown.dailySignDataVo?.p ?? 0;
    const steps = this.#shown.rewardShowList;
    this.countTxt.text = String(points);
    for (const [i, step] of steps.entries()) {
      const [x, y] = PLACES[i] ?? [PLACES.at(-1)![0] + STEP * (i - PLACES.length + 1), PLACES.at(-1)![1]];
      const box = this.#boxes.get(step.value) ?? this.rewardGrp.addChild(Object.assign(new RichStarRewardItem(), { x, y }));
      this.#boxes.set(step.value, box);
      box.data = step;
    }
    this.proImg.width = barWidth(points, steps.at(-1)?.value || 1, SHORT);
  }
}
