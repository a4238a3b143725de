import { action, observable, set } from 'mobx';
import { whenHere } from '../../engine/state.ts';
import { GameUtils } from '../GameUtils.ts';
import { updateObservableObject } from '../merge.ts';
import { user } from '../user.ts';

/** What the server tells about the role's strength, among all else that it sends. */
interface AvatarInfo {
  /** The fight score. */
  s?: number;
  ms?: number;
  /** The server's label. */
  sa?: string;
  olds?: number;
}

/** The role's fight score and what belongs to it. */
export class UserPropertyModel {
  readonly avatarInfo: AvatarInfo = observable({});
  @observable accessor _updateObserver = 0;
  @observable accessor _upUpdateObserver = 0;

  get upUpdateObserver() {
    return this._upUpdateObserver;
  }

  get fightScore(): number {
    return this.#read('s')!;
  }

  /** The highest score that the server has recorded. */
  get fightMaxScore(): number {
    return this.#read('ms')!;
  }

  get realFightMaxScore(): number {
    const { fightScore, fightMaxScore } = this;
    return fightMaxScore >= fightScore ? fightMaxScore : fightScore;
  }

  /** The score that was shown last: from it the pop-up rolls to the new one. */
  get oldShiver(): number {
    return this.#read('olds')!;
  }

  /** The server's label. */
  get sa(): string {
    return this.#read('sa')!;
  }

  @action notify() {
    this._updateObserver++;
  }

  @action upNotify() {
    this._upUpdateObserver++;
  }

  @action parseData(body: AvatarInfo) {
    this.updateAvatarData(body);
  }

  @action updateAvatarData(data: AvatarInfo) {
    updateObservableObject(this.avatarInfo, data);
    if (this.avatarInfo.olds === undefined) set(this.avatarInfo, 'olds', this.avatarInfo.s);
    this.notify();
  }

  @action updateAvatarPush(body: AvatarInfo) {
    // asked for before the score changes; it reads it when it shows
    if (body.s && body.s !== this.fightScore) GameUtils.doFlyScore();
    this.updateAvatarData(body);
    if (this.realFightMaxScore >= this.fightScore) {
      void whenHere(() => user.luxuryFund.updateLuxuDatas());
      this.upNotify();
    }
  }

  @action setOldShiver(score: number) {
    set(this.avatarInfo, 'olds', score);
  }

  #read<Name extends keyof AvatarInfo>(name: Name): AvatarInfo[Name] {
    void this._updateObserver;
    return this.avatarInfo[name];
  }
}
