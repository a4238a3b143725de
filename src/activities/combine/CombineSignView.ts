import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RichStarRewardItem } from '../richStar/RichStarRewardItem.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

const Text = { claim: 12, about: 3860 } as const;
const SECOND = 1000;
/** The last box is large. */
const PLACES = [[23, 60], [123, 60], [223, 60], [323, 60], [423, 3]];
const STEP = 100;
const BAT_WIDTH = 468;
const SHORT = 15;

export interface CombineSignView extends Skins.CombineSignViewSkin {}

/** Sign-in of the merged servers: a row for each number of days, boxes for the points. */
@UIDef(['skins.CombineSignViewSkin', 'skins.CommRowSkin', 'skins.RichStarRewardItemSkin'])
export class CombineSignView extends Fragment {
  readonly #model = CombineSignViewModel.getInst();
  readonly #boxes = new Map<number, RichStarRewardItem>();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.descTxt.text = i18n(Text.about);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateCountDown(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * SECOND);
  }

  @observer protected updateView(): void {
    const points = this.#model.dailySignDataVo?.p ?? 0;
    this.countTxt.text = String(points);
    this.#updateReward(points);
    this.#list.setListData(this.#model.getItemShowList().map((row) => ({
      title: row.dec, progress: [Math.min(this.#model.dailySignDataVo?.d ?? 0, row.d), row.d], awards: row.rw, state: row.state,
      label: i18n(Text.claim), onTap: () => this.#model.getReward(row),
    })));
  }

  #updateReward(points: number): void {
    const steps = this.#model.rewardShowList;
    for (const [i, step] of steps.entries()) {
      const [x, y] = PLACES[i] ?? [PLACES.at(-1)![0] + STEP * (i - PLACES.length + 1), PLACES.at(-1)![1]];
      const box = this.#boxes.get(step.value) ?? this.rewardGrp.addChild(Object.assign(new RichStarRewardItem(), { x, y }));
      this.#boxes.set(step.value, box);
      box.data = step;
    }
    const width = (BAT_WIDTH * points) / (steps.at(-1)?.value || 1) - SHORT;
    this.proImg.width = Math.min(BAT_WIDTH, Math.max(0, width));
  }
}
