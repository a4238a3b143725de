import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { renew } from '../../engine/display/taps.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { SpaceTimeChatItem } from '../../fort/spaceTime/SpaceTimeChatItem.ts';
import { SpaceTimeConfig } from '../../fort/spaceTime/SpaceTimeConfig.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../social/chat/ChatBar.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { SpaceTimeMainChatItem } from '../../social/chat/SpaceTimeMainChatItem.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { QuizState } from './RiddleModel.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';
import { showStanding } from './showStanding.ts';

const Text = {
  enter: 8411, bullets: 8413, answerIs: 8417, number: 8418, choose: 8425, chosen: { 1: 8419, 2: 8420 } as Record<number, number>,
  begins: 8421, left: { 1: 8422, 2: 8423, 3: 8424 } as Record<number, number>, over: 3528,
} as const;
const SECOND = 1000;
const CLOCK = 1;
const LANES = 5;
/** An answer that players haven't chosen, or a wrong one once the right one is known. */
const DIM = 0.55;
const CHAT_LINES = 3;
const MARK = { right: 'zr_img_dg_png', wrong: 'zr_img_cha_png' };
const SKINS = [
  'skins.RiddleViewSkin', 'skins.SpaceTimeChatItemSkin', 'skins.SpaceTimeShowChatItemSkin', 'skins.SpaceTimeMainChatItemSkin',
] as const;

export interface RiddleView extends Skins.RiddleViewSkin {}

/** A question with two answers; what the players say flies over it. */
@UIDef(SKINS)
export class RiddleView extends Fragment {
  readonly #quiz = RiddleViewModel.getInst();
  #lanes: SpaceTimeChatItem[] = [];
  /** The lane that the next line takes. */
  #lane = 0;
  #chat!: ListBind<SpaceTimeMainChatItem>;
  #asked: string | undefined;

  override onCreateView(): void {
    this.#chat = this.grpChat.addComponent(ListBind).initialize({ render: SpaceTimeMainChatItem, layout: new VerticalLayout({ gap: 4 }), arrowShow: false });
    this.btnRiddle.showLabel(i18n(Text.enter));
    this.btnRiddle.onclick = () => this.#quiz.reqEnter();
    this.options.forEach(({ button }, place) => {
      button.addComponent(Click).trigger = () => this.#quiz.reqAnswer(place + 1);
    });
    takeTurns(...this.options.map(({ button }) => button));
    this.imgDgd.updateName(i18n(Text.bullets));
    this.imgDgd.addComponent(Click).trigger = () => this.#quiz.setShowBarrage();
    super.onCreateView();
  }

  override open(): void {
    super.open();
    this.#lane = 0;
    this.#lanes = Array.from({ length: LANES }, () => this.grpBarrage.addChild(new SpaceTimeChatItem()));
    this.chatBar.begin(Channel.riddle, Number(SpaceTimeConfig.getInitValue('chatNum')));
    void this.#quiz.reqState();
  }

  override close(): void {
    super.close();
    this.chatBar.end();
    for (const lane of this.#lanes) lane.removeSelf();
    this.#lanes = [];
  }

  private get options() {
    return [
      { button: this.imgSel1, frame: this.imgFg1, mark: this.imgDG1 },
      { button: this.imgSel2, frame: this.imgFg2, mark: this.imgDG2 },
    ];
  }

  @observer protected updateView(): void {
    const { record, curSelAnswer = 0 } = this.#quiz;
    const { sta = QuizState.waiting, c } = record ?? {};
    const isRunning = sta !== QuizState.waiting;
    const takesPart = isRunning && Boolean(c);
    this.grpWait.visible = !isRunning;
    this.grpRiddle.visible = this.btnRiddle.visible = isRunning;
    this.grpOpen.visible = takesPart;
    this.grpIntroduce.visible = !takesPart;
    this.grpPrize.visible = !isRunning;
    this.awards.showAwards(this.#quiz.rankAwardDatas[0]?.rw);
    this.labIntroduce.textFlow = tr2(record?.confVo.iiVo.r ?? '');
    this.#drawQuestion();
    const isAnswering = sta === QuizState.answering;
    this.options.forEach(({ button, frame, mark }, place) => {
      const isChosen = takesPart && place + 1 === curSelAnswer;
      button.touchEnabled = button.touchChildren = isAnswering && !curSelAnswer;
      UIUtils.setSaturaRate(button, isAnswering ? curSelAnswer > 0 && !isChosen : place + 1 !== record?.ans, DIM);
      frame.visible = isChosen && isAnswering;
      mark.visible = isChosen && !isAnswering;
      mark.source = record?.ans === curSelAnswer ? MARK.right : MARK.wrong;
    });
    this.labDes2.text = isAnswering ? i18n(Text.chosen[curSelAnswer] ?? Text.choose) : '';
    showStanding(this);
  }

  #drawQuestion() {
    const { record, curQuestionDatas: riddle } = this.#quiz;
    const { sta, c, ans, num, confVo } = record ?? {};
    // whoever taps on has answered the last one
    if (riddle?.q !== this.#asked) for (const { button } of this.options) renew(button);
    this.#asked = riddle?.q;
    this.labTitle.text = riddle ? i18n(Text.number, num, num, confVo?.iiVo.n) : '';
    this.labTopic.text = riddle?.q ?? '';
    this.labAnswerTip.text = riddle?.t ?? '';
    this.labSel1.text = riddle ? `A:${riddle.a}` : '';
    this.labSel2.text = riddle ? `B:${riddle.b}` : '';
    this.labAnswer.visible = Boolean(c && riddle) && sta !== QuizState.answering;
    this.labAnswer.text = i18n(Text.answerIs, ans === 1 ? riddle?.a : riddle?.b);
  }

  @observer protected updateTime(): void {
    const model = this.#quiz.getModel();
    void model.timeObs;
    const { sta = QuizState.waiting, rcd = 0 } = model.data ?? {};
    showTimeLeft(this.page, model);
    const left = Math.max(0, rcd);
    if (sta !== QuizState.waiting) this.labCounT.text = i18n(Text.left[sta], Math.trunc(left));
    else this.labTime.text = model.isClose ? i18n(Text.over) : i18n(Text.begins, DateUtils.formatByType(left * SECOND, CLOCK));
  }

  /** Each change lets one line fly. */
  @observer protected updateChat(): void {
    const lines = user.chat.getChatDatas(Channel.riddle).toReversed().slice(0, CHAT_LINES);
    this.#chat.setListData(lines);
    this.labQuiet.visible = !lines.length;
    if (!this.#lanes.length) return;
    const message = this.#quiz.showChatVoList.shift();
    if (!message) return;
    this.#lanes[this.#lane].push(message);
    this.#lane = (this.#lane + 1) % LANES;
  }

  @observer protected updateShowBarrage(): void {
    this.grpBarrage.visible = this.#quiz.showBarrage;
    this.imgDgd.updateSelect(this.#quiz.showBarrage);
  }
}
