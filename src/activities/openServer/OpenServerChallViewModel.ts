import { action, observable } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { OpenServerChallengeModel } from './OpenServerChallengeModel.ts';

/** Which boss of the ladder the player looks at. */
export class OpenServerChallViewModel extends ActViewModelBase<OpenServerChallengeModel> {
  @observable accessor curSelChapterId = 0;

  constructor() {
    super(10029);
  }

  static getInst(): OpenServerChallViewModel {
    return singleton(OpenServerChallViewModel);
  }

  @action setChapterId(id = 0): void {
    this.curSelChapterId = id;
  }

  /** The first one, unless another was chosen. */
  get curSelChapterData() {
    const { chapterBossDatas } = this.getModel();
    return chapterBossDatas.find(({ confData }) => confData.id === this.curSelChapterId) ?? chapterBossDatas[0];
  }

  /** It stands, and those before it are beaten. */
  get isChallengeable(): boolean {
    const { isPass = true, chapter = 0 } = this.curSelChapterData ?? {};
    return !isPass && chapter <= this.getModel().hadPassChapter + 1;
  }

  /** What all active buffs add, by attribute. */
  get getActivieBuffDatas(): ReadonlyMap<number, number> {
    const sums = new Map<number, number>();
    for (const { isActive, confData: { attr: { k, v } } } of this.getModel().buffDatas) {
      if (isActive) sums.set(k, (sums.get(k) ?? 0) + v);
    }
    return new Map([...sums].sort(([a], [b]) => a - b));
  }

  async reqChallenge(): Promise<void> {
    if (this.curSelChapterData && !this.isOver()) await this.getModel().reqChallenge(this.curSelChapterData.confData.id);
  }

  async reqRank(): Promise<void> {
    if (this.curSelChapterData) await this.getModel().reqRank(this.curSelChapterData.confData.id);
  }
}
