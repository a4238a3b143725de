import { EventMgr } from '../../../boot/EventMgr.ts';
import { i18n } from '../../../core/i18n.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { openView } from '../../../core/views.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { renew } from '../../../engine/display/taps.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import '../../../ui/events/skinClasses.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { VideoLotteryConfig } from './VideoLotteryConfig.ts';
import { VIDEOFINISHTWEE, VideoLotteryViewModel } from './VideoLotteryViewModel.ts';

const Text = { left: 2530, skip: 7108, turn: 7650, more: 7651, running: 7652, video: 7664, untilTriple: 7668, triple: 7669 } as const;
const BARS = { usual: 'vip_bar_tqjd_png', triple: 'com_bar_light_png' };
const GROUNDS = { usual: 'com_bg_panel_dark_png', triple: 'com_bg_panel_own_png' };
const videoLotteryPos = [[0, 0], [205, 0], [410, 0], [410, 156], [410, 312], [205, 312], [0, 312], [0, 156]];
const SIZE = 138;

export interface VideoLotteryView extends Skins.VideoLotteryViewSkin {}

/** Eight prizes around a stage where the last one stands. */
@UIDef(['skins.VideoLotteryViewSkin', 'skins.WorkSelectItemSkin'])
export class VideoLotteryView extends Fragment {
  readonly #lottery = VideoLotteryViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    const lottery = this.#lottery;
    this.ring.setPlaces(videoLotteryPos.map(([x, y]) => ({ x, y, size: SIZE })));
    this.selectItem.updateName(i18n(Text.skip));
    this.selectItem.addComponent(Click).trigger = () => lottery.skipAnimation(lottery.isSkipTween ? 0 : 1);
    this.btnTurns.showLabel(i18n(Text.turn));
    this.btnTurns.onclick = () => {
      this.#showWon();
      return lottery.videoLotteryReq();
    };
    this.btnTurns.addComponent(Reddot).listener = () => lottery.dailyRed;
    this.btnAcquire.onclick = () => {
      lottery.setRed(false);
      return openView('VideoLotteryPopView');
    };
    this.btnAcquire.addComponent(Reddot).listener = () => lottery.firstRedDots;
    this.grpClick.taps = 'exit';
    this.grpClick.addComponent(Click).trigger = () => lottery.stopPaly();
    this.page.showDiscs([
      { look: 'rule', onTap: () => CommonUtils.showHelp({ desc: VideoLotteryConfig.text(lottery.pattern ? 'lotteryRule' : 'rule') }) },
    ]);
  }

  override open(): void {
    super.open();
    const { pattern } = this.#lottery;
    this.btnAcquire.showLabel(i18n(pattern ? Text.more : Text.video), false);
    // nobody has seen the beginning of a turn whose answer came after the page had closed
    this.#lottery.stopPaly();
    this.#showWon();
    EventMgr.inst.on(VIDEOFINISHTWEE, this.#onFinished, this);
  }

  override close(): void {
    EventMgr.inst.remove(VIDEOFINISHTWEE, this.#onFinished, this);
    this.#showWon();
    this.#lottery.stopPaly();
    super.close();
  }

  @observer protected updateLight(): void {
    this.ring.light(this.#lottery.getItemId());
    const { isTimeEnd } = this.#lottery;
    this.btnTurns.touchEnabled = isTimeEnd;
    this.grpClick.visible = this.btnTurns.isOff = !isTimeEnd;
  }

  /** Cells and progress change when the light has gone out. */
  @observer protected updateView(): void {
    const { getVideoAwards, factor, isTimeEnd } = this.#lottery;
    const { multiOpen, monNum } = user.videolottery;
    if (!isTimeEnd) return;
    this.ring.showPrizes(getVideoAwards.map(({ k, v }) => ({ k, v: v * factor })));
    const all = VideoLotteryConfig.number('multipleNum');
    this.imgGround.source = multiOpen ? GROUNDS.triple : GROUNDS.usual;
    this.bar.setFullImg(multiOpen ? BARS.triple : BARS.usual);
    this.bar.setProgressNewValue('', multiOpen ? all : monNum, all);
    this.lbProgress.text = multiOpen ? i18n(Text.running) : `${monNum}/${all}`;
    this.lbMonNum.text = multiOpen ? i18n(Text.triple, factor) : i18n(Text.untilTriple, all - monNum);
  }

  @observer protected updateCounts(): void {
    const { k } = this.#lottery.ticket;
    const { icon = '', name = '' } = ItemConfig.getData(k) ?? {};
    this.cost.icon = icon;
    this.cost.setText(`${name}:${BigNumUtils.format(user.bag.getCount(k))}`);
    this.lbLeftNum.text = i18n(Text.left, user.videolottery.totalNum);
  }

  @observer protected updateSkip(): void {
    this.selectItem.updateSelect(this.#lottery.isSkipTween);
  }

  #onFinished({ data }: { data?: unknown }): void {
    this.#showWon((data as { award?: AwardEntry }).award);
    // whoever has tapped on while the light ran sees what it has brought
    if (!this.#lottery.isSkipTween) renew(this.btnTurns);
  }

  /** The award leaps onto the stage; without one it is empty. */
  #showWon(award?: AwardEntry): void {
    stopTweens(this.grpAward);
    this.grpAward.visible = award !== undefined;
    if (!award) return;
    this.won.show({ itemData: ItemConfig.getData(award.k), count: String(award.v) });
    Object.assign(this.grpAward, { scaleX: 0.2, scaleY: 0.2 });
    tween(this.grpAward).to({ scaleX: 1, scaleY: 1 }, 320, ease.backOut);
  }
}
