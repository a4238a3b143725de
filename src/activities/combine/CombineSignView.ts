import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { showBoxes } from '../framework/stepBoxes.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

const Text = { claim: 12, about: 3860 } as const;

export interface CombineSignView extends Skins.CombineSignViewSkin {}

/** Sign-in of the merged servers: a row for each number of days, boxes for the points. */
@UIDef(['skins.CombineSignViewSkin', 'skins.CommRowSkin'])
export class CombineSignView extends EventListPage {
  protected override readonly model = user.activity.models[10050];
  readonly #shown = CombineSignViewModel.getInst();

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
    this.countTxt.text = String(points);
    showBoxes(this.page, points, this.#shown.rewardShowList);
  }
}
