import { action, computed, observable } from 'mobx';
import { BattleData } from '../../../battle/simulation/BattleData.ts';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { isCloseVideo, versionDisable } from '../../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { openView } from '../../../core/views.ts';
import { singleton } from '../../../framework/singleton.ts';
import { ViewModel } from '../../../framework/views/ViewModel.ts';
import { rushing } from '../../../ui/events/toys/rhythms.ts';
import { RunningLight } from '../../../ui/events/toys/RunningLight.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { VideoLotteryConfig } from './VideoLotteryConfig.ts';

const SYSTEM = 84;
const CELLS = 8;
const Pace = { startTime: 270, slowTime: 1000, maxTime: 2000 } as const;
const Text = { lacksVideoTicket: 7662, lacksLotteryTicket: 7663 } as const;
/** A turn has ended; with its first award. */
export const VIDEOFINISHTWEE = 'videofinishtwee';

/** Runs the light over the cells, and earns new turns. Where the host has no videos it is a daily lottery. */
export class VideoLotteryViewModel extends ViewModel {
  /** The cell that is lit; -1: none. */
  @observable accessor _itemId = -1;
  /** No turn is running. */
  @observable accessor isTimeEnd = true;
  @observable accessor firstRedDots = false;
  readonly #light = new RunningLight(CELLS, (cell) => this.#pass(cell));

  static getInst(): VideoLotteryViewModel {
    return singleton(VideoLotteryViewModel);
  }

  @action override init(): void {
    this._itemId = -1;
    this.isTimeEnd = true;
    this.firstRedDots = this.videoRed;
  }

  /** Whether tickets alone bring turns. */
  get pattern(): boolean {
    return isCloseVideo();
  }

  get ticket(): KeyValue {
    return VideoLotteryConfig.ticket(this.pattern ? 'lotteryNum' : 'videoItem');
  }

  getItemId(): number {
    return this._itemId;
  }

  @computed get getVideoAwards(): KeyValue[] {
    return VideoLotteryConfig.awardsAt(BattleData.getInstance().curLevel);
  }

  /** How often the cells hold what they show. */
  get factor(): number {
    return user.videolottery.multiOpen ? VideoLotteryConfig.number('rewardMultiple') : 1;
  }

  /** The first and the last turn of a series come with the state after them: the other factor holds for their awards. */
  getIndexGoods(award: AwardEntry | undefined): number {
    const cellAt = (factor: number) => this.getVideoAwards.findIndex(({ k, v }) => k === Number(award?.k) && v * factor === Number(award?.v));
    return [this.factor, 1, VideoLotteryConfig.number('rewardMultiple')].map(cellAt).find((cell) => cell >= 0) ?? 0;
  }

  @UIUtils.oneAtATime async videoLotteryReq(): Promise<void> {
    if (!this.isTimeEnd) return;
    if (user.videolottery.totalNum <= 0) {
      void openView('VideoLotteryPopView');
      return;
    }
    await user.videolottery.videoLotteryReq();
  }

  async useVideoTicket(): Promise<void> {
    if (this.#hasTicket('videoItem', Text.lacksVideoTicket)) await user.videolottery.useVideoTicketReq();
  }

  async useLotteryTicket(): Promise<void> {
    if (this.#hasTicket('lotteryNum', Text.lacksLotteryTicket)) await user.videolottery.useLotteryTicketReq();
  }

  finishWatchVideo(): Promise<void> {
    return user.videolottery.finishWatchVideoReq();
  }

  skipAnimation(skip: 0 | 1): Promise<void> {
    return user.videolottery.skipAnimationReq(skip);
  }

  get isSkipTween(): boolean {
    return user.videolottery.isSkip;
  }

  @action startPalyAnima(target: number): void {
    this.isTimeEnd = false;
    this._itemId = this.#light.at = -1;
    if (this.isSkipTween) this.#end();
    else void this.#light.run(target, rushing(Pace.startTime, Pace.slowTime, Pace.maxTime)).then(() => this.#end());
  }

  /** Ends a running turn at once. */
  stopPaly(): void {
    this.#light.skip();
  }

  get Red(): boolean {
    return this.pattern ? this.dailyRed : this.firstRedDots;
  }

  get videoRed(): boolean {
    return this.#isOn && !this.pattern && user.videolottery.videoNum < VideoLotteryConfig.number('videoNum');
  }

  get dailyRed(): boolean {
    return this.#isOn && this.pattern && user.videolottery.totalNum > 0;
  }

  @action setRed(isRed: boolean): void {
    this.firstRedDots = isRed;
  }

  get #isOn() {
    return checkSystemOpenCondition(SYSTEM, false) && !versionDisable();
  }

  #hasTicket(name: 'videoItem' | 'lotteryNum', tip: number) {
    const { k, v } = VideoLotteryConfig.ticket(name);
    const isEnough = ItemUtils.isEnough(k, v, false, GameEvent.FROM_GET);
    if (!isEnough) ToastUtils.show(tip);
    return isEnough;
  }

  @action #pass(cell: number) {
    this._itemId = cell;
    // ticked during the turn; the light finishes its step first
    if (this.isSkipTween) queueMicrotask(() => this.stopPaly());
  }

  @action #end() {
    const awards = user.videolottery.ob;
    // copies: the lines make texts of the amounts
    ItemUtils.showItems(awards.map((award) => ({ ...award })));
    this.isTimeEnd = true;
    this._itemId = -1;
    EventMgr.inst.event(VIDEOFINISHTWEE, { award: awards[0] });
  }
}

declare global {
  interface BusData {
    [VIDEOFINISHTWEE]: { award: AwardEntry };
  }
}
