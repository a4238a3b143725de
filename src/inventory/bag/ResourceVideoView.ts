/*
 * Offers a key for a box, paid with a ticket or by watching a video. Opening it sets the ids of
 * box and key; the observers then draw cost and remaining videos, and close the window once there
 * are as many keys as boxes. Both buttons end in the bag service's watchVideoGetKey, which checks
 * what is left.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CreateVideoMgr, VideoType } from '../../home/CreateVideoMgr.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const Text = { use: 7654, watch: 7653, tip: 426, tip2: 7656, tip3: 7657, left: 7660, none: 7661, cost: 427 } as const;
/**
 * Values for the watch argument of watchVideoGetKey: 1 pays with the ticket, 0 follows a video.
 */
const TICKET = 1;
const VIDEO = 0;

export interface ResourceVideoView extends Skins.ResourceVideoViewSkin {}

/** A key for a box: for a video, or for the ticket that stands for one. */
@UIDef('skins.ResourceVideoViewSkin', 'UI_Popup_Top')
export class ResourceVideoView extends PopupView {
  boxId = 0;
  keyId = 0;

  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.btnWatch.label = i18n(Text.watch);
    this.labTip1.text = i18n(Text.tip);
    this.labTip2.text = i18n(Text.tip2);
    this.labTip3.text = i18n(Text.tip3);
    // While the window is closed keyId is 0, and a tap asks for nothing.
    this.btnUse.addComponent(Click).trigger = () => this.keyId && services.bag.watchVideoGetKey(TICKET, this.keyId);
    this.btnWatch.addComponent(Click).trigger = () => this.#watch();
  }

  override open({ boxId, keyId }: { boxId: number; keyId: number }): void {
    super.open();
    Object.assign(this, { boxId, keyId });
  }

  override close(): void {
    super.close();
    // Zero means that no box is shown, which both the ticket button and closeWithLastKey check.
    this.boxId = this.keyId = 0;
  }

  get videoType(): VideoType | undefined {
    const quality = ItemConfig.getData(this.boxId)?.quality ?? 0;
    // The quality of the box names the kind of video, but only from VIDEO_TYPE3 upwards; a lower
    // or unknown one gives undefined.
    return Object.values(VideoType).find((kind) => kind === quality && kind >= VideoType.VIDEO_TYPE3);
  }

  @observer protected drawAllowance(): void {
    const { videoItem: { k, v }, videoLessNum, videoMaxNum } = services.bag;
    const { icon = '', name = '' } = ItemConfig.getData(k) ?? {};
    this.cost.icon = icon;
    this.cost.setText(`${name}:${BigNumUtils.format(user.bag.getCount(k))}`);
    // The text changes when none are left; both numbers go to either text.
    this.labTimes.textFlow = tr1(videoLessNum ? Text.left : Text.none, videoLessNum, videoMaxNum);
    this.labTip4.text = i18n(Text.cost, name, v);
  }

  /** Who has a key for each box needs no more. */
  @observer protected closeWithLastKey(): void {
    const [keys, boxes] = [this.keyId, this.boxId].map((id) => user.bag.getCount(id));
    // Without a box both ids are 0 and the counts equal, so the check of boxId keeps that from
    // closing the window. With 2 boxes, the first key leaves it open and the second closes it.
    if (this.boxId && BigNumUtils.isGreaterThanOrEqualTo(keys, boxes)) this.closeWidget();
  }

  #watch() {
    // Kept for the callback, since closing the window during the video sets the field to 0.
    const { keyId } = this;
    return CreateVideoMgr.getInst().createVideo(() => services.bag.watchVideoGetKey(VIDEO, keyId), this, this.videoType as VideoType);
  }
}
