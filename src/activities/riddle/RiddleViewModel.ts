import { action, computed, observable } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { keepNewest } from '../../social/chat/ChatConfig.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { Riddle, RiddleAward, RiddleModel } from './RiddleModel.ts';

const ACTIVITY = 10041;

/** What the pages of the quiz show, and the player's answer. */
export class RiddleViewModel extends ActViewModelBase<RiddleModel> {
  /** To the present question: 1 or 2. */
  curSelAnswer: number | undefined;
  /** The state has been asked for once. */
  reqFlag = false;
  @observable accessor showBarrage = true;
  /** Lines that wait to fly over the quiz. */
  showChatVoList: ChatMessage[] = [];

  static getInst(): RiddleViewModel {
    return singleton(RiddleViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  override init(): void {
    this.showChatVoList = [];
    this.showBarrage = true;
  }

  get record() {
    return this.getModel().data;
  }

  addWorldBossBullet(message: ChatMessage): void {
    this.showChatVoList = keepNewest(this.showChatVoList, message);
  }

  @action setShowBarrage(): void {
    this.showBarrage = !this.showBarrage;
  }

  get rankAwardDatas(): RiddleAward[] {
    const { confVo, ot } = this.record ?? {};
    return Object.values(confVo?.rVo ?? {}).filter((row) => row.ot === ot);
  }

  /** The same for a list. */
  get prizeRows(): RankRewardRow[] {
    return this.rankAwardDatas.map(({ r: { k, v }, rw }) => ({ firstRank: k, rearRank: v, awards: rw }));
  }

  get curQuestionDatas(): Riddle | undefined {
    const { confVo, qid = 0 } = this.record ?? {};
    return confVo?.qVo[qid];
  }

  get curScore(): number {
    return this.record?.sco ?? 0;
  }

  @computed get isRed(): boolean {
    return Boolean(this.record?.sta);
  }

  reqEnter(): Promise<void> {
    return this.getModel().reqEnter();
  }

  reqState(): Promise<void> {
    return this.getModel().reqState();
  }

  reqAnswer(answer: number): Promise<void> {
    return this.getModel().reqAnswer(answer);
  }
}
