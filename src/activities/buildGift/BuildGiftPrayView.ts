import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';
import './GiftWorks.ts';

const Text = { over: 7093, amount: 7109, build: 8206, gift: 8207, preview: 8208 } as const;
const HUNDRED = 100;

export interface BuildGiftPrayView extends Skins.BuildGiftPrayViewSkin {}

/** The machine. What it may build passes by before it, each with its chance. */
@UIDef('skins.BuildGiftPrayViewSkin')
export class BuildGiftPrayView extends Fragment {
  readonly #model = BuildGiftViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    // the belt runs from edge to edge
    this.grpAward.width = Math.max(this.grpAward.width, App.StageUtils.getWidth());
    this.btnOne.onTap = () => this.#build(1);
    this.btnTen.onTap = () => this.#build(10);
    this.grpAward.addComponent(Click).trigger = () => (
      openView('HeroGashaponReView', { title: i18n(Text.preview), reward: this.#model.showPrayAwardDatas })
    );
  }

  override open(): void {
    super.open();
    const { prayAwardDatas, showPrayAwardDatas } = this.#model;
    this.grpAward.showAwards(showPrayAwardDatas, prayAwardDatas.map(({ sp }) => `${Math.trunc(Number(BigNumUtils.mult(sp, HUNDRED)))}%`));
  }

  /** Who lacks drawings pays for something else, and is given the draws. */
  @observer protected drawButtons(): void {
    const { isClose, getInitConfData: { oic, ogi } = {} } = this.#model;
    for (const [button, num] of [[this.btnOne, 1], [this.btnTen, 10]] as const) {
      const cost = this.#model.getCurCostByNum(num);
      if (!cost || !ogi) continue;
      const bought = i18n(Text.amount, BigNumUtils.format(BigNumUtils.mult(ogi.v, num)), ItemConfig.getData(ogi.k)?.name);
      const along = cost.k === oic?.k ? '' : `${bought}　${i18n(Text.gift, num)}`;
      button.showWords(i18n(isClose ? Text.over : Text.build, num), isClose ? '' : along);
      button.showPrice({ cost, isHeld: true });
      UIUtils.setGrayFilter(button, isClose);
    }
  }

  #build(num: number) {
    if (this.#model.canPray(num)) this.works.jolt();
    return this.#model.reqPray(num);
  }
}
