import { type Hold, held } from '../../core/attention.ts';
import { tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { LINK } from '../../engine/events.ts';
import { wallTime } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ChatConfig } from '../chat/ChatConfig.ts';
import { MessageType } from '../chat/ChatMessage.ts';
import { ChatUtils } from '../chat/ChatUtils.ts';
import { NoticeViewModel } from './NoticeViewModel.ts';

const GO = 189;
const START_X = 535;
const END_X = 124;
/** What is over already goes on at once. */
const SHORTEST = 10;
/** Frames until the strip of an empty queue closes. */
const EMPTY_FRAMES = 2;
/** How often it looks whether something has its moment, during which it is silent. */
const LOOK_MS = 300;
const SILENT: readonly Hold[] = ['story', 'moment', 'travel', 'boss'];

/** Nobody is told of others' luck while their own story goes on, or something has its moment. */
const isCalm = () => !SILENT.some((hold) => held().has(hold));

export interface NoticeView extends Skins.NoticeSkin {}

/** An announcement runs from right to left along the upper edge, which every screen leaves free. All around it can be touched. */
@UIDef('skins.NoticeSkin', Layer.UI_Tips)
export class NoticeView extends UIView {
  readonly #notices = NoticeViewModel.getInstance();
  #link = 0;
  #isRunning = false;

  protected override init(): void {
    this.touchEnabled = false;
    this.labNoticeText.mask = this.rectWindow;
    this.labNoticeText.on(LINK, this.#go, this);
    this.labGoto.addComponent(Click).trigger = () => this.#go();
    this.closesBy(this.btnClose);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.grpStrip.visible = isCalm();
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#look, this);
  }

  #look() {
    if (isCalm() === this.grpStrip.visible) return;
    this.grpStrip.visible = isCalm();
    if (!this.grpStrip.visible) {
      this.#pause();
      return;
    }
    this.#notices.isNextPlay = false;
    this.#notices.notify();
  }

  @observer protected updateLable(): void {
    const notices = this.#notices;
    const notice = notices.playNoticeData;
    if (!notice) {
      // one may come meanwhile
      void App.TimerMgr.nextFrame(EMPTY_FRAMES).then(() => (notices.playNoticeData ? notices.notify() : notices.playNextNotice()));
      return;
    }
    const row = notice.t === MessageType.notice ? TableReader.row('chat_notice', notice.temp ?? 0) : undefined;
    this.#link = Number.parseInt(String(row?.link), 10) || 0;
    this.labGoto.textFlow = this.#link ? tr1(GO) : [];
    this.labNoticeText.textFlow = StringUtils.HTML_TEXT_PARSER.parse(ChatUtils.getMsgContent(notice));
    this.#run();
  }

  /** A scene that takes it off ends it, too. */
  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#look, this);
    this.#pause();
  }

  #pause() {
    stopTweens(this.labNoticeText);
    if (this.#isRunning) this.#notices.playTimes += wallTime() - this.#notices.startTime;
    this.#isRunning = false;
  }

  /** A notice that was cut off goes on where it would be by now. */
  #run() {
    const { labNoticeText: label } = this;
    const notices = this.#notices;
    const full = ChatConfig.rolltime * 1000;
    const end = END_X - label.width;
    const left = notices.isNextPlay ? full : full - notices.playTimes;
    stopTweens(label);
    if (!this.grpStrip.visible) return;
    label.x = notices.isNextPlay ? START_X : end + ((START_X - end) * left) / full;
    notices.startTime = wallTime();
    this.#isRunning = true;
    tween(label).to({ x: end }, left > 0 ? left : SHORTEST).call(() => {
      this.#isRunning = false;
      notices.playNextNotice();
    });
  }

  #go() {
    if (this.#link) route(this.#link);
  }
}
