import { action, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';

/** Before the quiz; a question waits for answers; the right answer shows, and after the last question. */
export const QuizState = { waiting: 0, revealed: 1, answering: 2, ending: 3 } as const;

export interface Riddle {
  /** The question. */
  q: string;
  /** A hint. */
  t: string;
  /** The first answer. */
  a: string;
  /** The second answer. */
  b: string;
}

export interface RiddleAward {
  /** Rows with that of the record apply. */
  ot: number;
  /** First and last rank; -1: down to the last. */
  r: { k: number; v: number };
  /** What they win. */
  rw: AwardEntry[];
}

/** Where the quiz stands, for this player. */
export interface QuizStanding {
  sta: number;
  /** Seconds that are left of the state. */
  rcd: number;
  /** 1: the player takes part. */
  c: number;
  qid: number;
  num: number;
  /** The right answer, 1 or 2, once it is revealed. */
  ans?: number;
  /** The player's own answer, while the question waits for answers. */
  ma?: number;
  sco: number;
  /** Place in the ranking; 0: none. */
  r: number;
}

export interface RiddleRecord extends QuizStanding {
  /** Which awards apply. */
  ot: number;
  confVo: { iiVo: { n: number; r: string }; qVo: Record<string, Riddle>; rVo: Record<string, RiddleAward> };
}

declare global {
  interface Protocol {
    2194: () => QuizStanding;
    2195: () => QuizStanding;
    /** Answers what the server has recorded: the first answer holds. */
    2196: (asked: { ans: number }) => { ma: number };
  }
}

const Text = { right: 8408, wrong: 8409 } as const;
const SECOND = 1000;

/** A quiz that all players play at the same time. */
export class RiddleModel extends ActModelBase<RiddleRecord> {
  /** Which question `curSelAnswer` answers. */
  #question = 0;
  /** Counts the changes of the time left. */
  @observable accessor timeObs = 0;

  override get reddotNum(): number {
    return RiddleViewModel.getInst().isRed ? 1 : 0;
  }

  override customUpdate({ ans, ma, qid }: Partial<RiddleRecord>): void {
    const quiz = RiddleViewModel.getInst();
    if (ans && quiz.curSelAnswer) ToastUtils.showTipsDownToUp(i18n(ans === quiz.curSelAnswer ? Text.right : Text.wrong));
    this.#follow({ ma, qid });
    if (quiz.reqFlag) return;
    quiz.reqFlag = true;
    void this.reqState();
  }

  override onFixedUpdateMillSecond(ms: number): boolean {
    const { data } = this;
    if (!super.onFixedUpdateMillSecond(ms) || !data) return false;
    if (data.rcd > 0) {
      data.rcd -= ms / SECOND;
      this.addTimeObs();
    }
    return true;
  }

  @action addTimeObs(): void {
    this.timeObs++;
  }

  async reqEnter(): Promise<void> {
    this.#merge(await socket.fetch(2195));
  }

  async reqState(): Promise<void> {
    this.#merge(await socket.fetch(2194));
  }

  /** The first answer counts. */
  @UIUtils.oneAtATime async reqAnswer(ans: number): Promise<void> {
    const { ma } = await socket.fetch(2196, { ans });
    RiddleViewModel.getInst().curSelAnswer = ma;
    this.notify();
  }

  /** Only pushes judge the player's answer: what they have asked for doesn't. */
  #merge(standing: QuizStanding) {
    if (this.data) updateObject(this.data, standing);
    this.#follow(standing);
    this.notify();
  }

  /** An answer is for one question. The server tells of one whose reply got lost. */
  #follow({ ma, qid = this.#question }: Partial<QuizStanding>) {
    const quiz = RiddleViewModel.getInst();
    if (qid !== this.#question) quiz.curSelAnswer = undefined;
    this.#question = qid;
    if (ma) quiz.curSelAnswer = ma;
  }
}

export const RiddleConf = activityConf(10041, RiddleModel, 'RiddleMainView');
