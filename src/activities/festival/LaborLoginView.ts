import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';

const Text = { claim: 12, day: 1605, over: 3528, closed: 7093, all: 8503, none: 8504, nothing: 8505 } as const;
const COLUMNS = 4;
const CELL = { width: 166, height: 218, gap: 8 };
/** Awards of a wide cell. */
const LARGE = 96;

interface LaborLoginItem extends Skins.LaborLoginItemSkin {}

/** A day of the holidays. */
class LaborLoginItem extends Component {
  readonly #model = user.activity.models[10044];
  #state: number | undefined;

  constructor(private readonly day: number) {
    super();
    this.skinName = 'skins.LaborLoginItemSkin';
    this.labDay.text = i18n(Text.day, day);
    this.btn.showGift(i18n(Text.claim), true);
    this.btn.onclick = () => (this.#model.isClose ? ToastUtils.show(Text.over) : this.#model.updatedatasByDay(day));
  }

  draw(): void {
    const row = this.#model.getGiftDataVo.find(({ dayTimes }) => dayTimes === this.day);
    const { isClose } = this.#model;
    const state = row?.state ?? RewardState.NOTATTAIN;
    if (this.width > CELL.width) this.awards.size = LARGE;
    this.awards.showAwards(row?.itemData);
    this.panel.showState(isClose && state === RewardState.NOTGET ? RewardState.NOTATTAIN : state);
    if (this.#state === RewardState.NOTGET && state === RewardState.HASGET) this.panel.stamp();
    this.#state = state;
    this.btn.visible = state === RewardState.NOTGET;
    UIUtils.setGrayFilter(this.btn, isClose);
    this.imgLock.visible = state === RewardState.NOTATTAIN;
  }
}

export interface LaborLoginView extends Skins.LaborLoginViewSkin {}

/** The holidays, day by day, and a button for all that waits. */
@UIDef(['skins.LaborLoginViewSkin', 'skins.LaborLoginItemSkin'])
export class LaborLoginView extends Fragment {
  readonly #model = user.activity.models[10044];
  #days: LaborLoginItem[] = [];

  override onCreateView(): void {
    super.onCreateView();
    claimsAll(this.getBtn, {
      waits: () => this.#model.isShowRed && !this.#model.isClose,
      claim: () => this.#model.updatedatasByRece(),
      otherwise: () => ToastUtils.show(this.#model.isClose ? Text.over : Text.nothing),
    });
    this.getBtn.addComponent(Reddot).listener = () => this.#model.reddotNum > 0;
  }

  @observer protected drawDays(): void {
    const days = this.#model.getGiftDataVo;
    if (days.length !== this.#days.length) this.#placeDays(days.map(({ dayTimes }) => dayTimes));
    for (const day of this.#days) day.draw();
  }

  @observer protected drawButton(): void {
    const { isShowRed, isClose } = this.#model;
    this.getBtn.showLabel(i18n(isClose ? Text.closed : isShowRed ? Text.all : Text.none));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model);
  }

  /** The last day, which gives most, takes what is left of its row. */
  #placeDays(days: readonly number[]) {
    const { width, height, gap } = CELL;
    this.grpDays.removeChildren();
    this.#days = days.map((day, i) => {
      const x = (i % COLUMNS) * (width + gap);
      const isLast = i === days.length - 1;
      return this.grpDays.addChild(Object.assign(new LaborLoginItem(day), {
        x, y: Math.floor(i / COLUMNS) * (height + gap), width: isLast ? this.grpDays.width - x : width,
      }));
    });
  }
}
