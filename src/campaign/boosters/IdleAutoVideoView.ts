import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CreateVideoMgr } from '../../home/CreateVideoMgr.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AdManager } from './AdManager.ts';

const Text = {
  use: 7654, watch: 7653, tips: [1161, 7656, 7657], cost: 1162, left: 7660, noneLeft: 7661, watchedAll: 7667,
} as const;
const BOOSTER_VIDEO = 1;
const WATCHED = 0;
const SPENT_ITEM = 1;

export interface IdleAutoVideoView extends Skins.IdleAutoVideoViewSkin {}

/** Energy for a watched video, or for the item that stands for one. */
@UIDef('skins.IdleAutoVideoViewSkin', 'UI_Popup_Top')
export class IdleAutoVideoView extends PopupView {
  readonly #ads = AdManager.getInstance();

  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.btnWatch.label = i18n(Text.watch);
    for (const [i, label] of [this.labTips1, this.labTips2, this.labTips3].entries()) label.text = i18n(Text.tips[i]);
    this.btnUse.addComponent(Click).trigger = () => this.#ads.watchVideo(SPENT_ITEM);
    this.btnWatch.addComponent(Click).trigger = () => this.#watch();
  }

  @observer protected drawItem(): void {
    const { videoItem: { k, v }, remainOfWatch } = this.#ads;
    const item = ItemConfig.getData(k);
    this.imgItem.source = item?.icon;
    this.labItem.text = `${item?.name}:${user.bag.getCount(k)}`;
    this.labCost.text = i18n(Text.cost, item?.name, v);
    const left = remainOfWatch > 0 ? Text.left : Text.noneLeft;
    this.labRemain.textFlow = tr1(left, remainOfWatch, AdManager.setting('videoNum'));
  }

  #watch() {
    if (this.#ads.remainOfWatch <= 0) return ToastUtils.showTipsDownToUp(i18n(Text.watchedAll));
    return CreateVideoMgr.getInst().createVideo(() => this.#ads.watchVideo(WATCHED), this, BOOSTER_VIDEO);
  }
}
