import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CreateVideoMgr, VideoType } from '../../../home/CreateVideoMgr.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { VideoLotteryConfig } from './VideoLotteryConfig.ts';
import { VideoLotteryViewModel } from './VideoLotteryViewModel.ts';

const Text = {
  cancel: 3, watch: 7653, use: 7654, video: 7655, ticket: 7656, renewal: 7657, cost: 7658, left: 7660, none: 7661, watchedAll: 7667,
} as const;

export interface VideoLotteryPopView extends Skins.ResourceVideoViewSkin {}

/** More turns: for a video, or for a ticket. */
@UIDef('skins.ResourceVideoViewSkin', 'UI_Popup_Top')
export class VideoLotteryPopView extends PopupView {
  readonly #lottery = VideoLotteryViewModel.getInst();

  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.labTip2.text = i18n(Text.ticket);
    this.labTip3.text = i18n(Text.renewal);
  }

  override open(): void {
    super.open();
    const lottery = this.#lottery;
    const isDaily = lottery.pattern;
    this.labTip1.text = isDaily ? '' : i18n(Text.video);
    this.labTimes.visible = !isDaily;
    this.btnWatch.label = i18n(isDaily ? Text.cancel : Text.watch);
    this.btnWatch.onclick = () => (isDaily ? this.closeWidget() : this.#watch());
    this.btnUse.onclick = () => (isDaily ? lottery.useLotteryTicket() : lottery.useVideoTicket());
  }

  @observer protected drawAllowance(): void {
    const { k } = this.#lottery.ticket;
    const { icon = '', name = '' } = ItemConfig.getData(k) ?? {};
    this.cost.icon = icon;
    this.cost.setText(`${name}:${BigNumUtils.format(user.bag.getCount(k))}`);
    this.labTip4.text = i18n(Text.cost, name, 1);
    const most = VideoLotteryConfig.number('videoNum');
    const left = Math.max(0, most - user.videolottery.videoNum);
    this.labTimes.textFlow = tr1(left ? Text.left : Text.none, left, most);
  }

  #watch() {
    if (user.videolottery.videoNum >= VideoLotteryConfig.number('videoNum')) return ToastUtils.show(Text.watchedAll);
    return CreateVideoMgr.getInst().createVideo(() => this.#lottery.finishWatchVideo(), this, VideoType.VIDEO_TYPE2);
  }
}
