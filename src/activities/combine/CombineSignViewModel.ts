import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { inOrder } from '../../core/kinds/RewardState.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { StepBox } from '../framework/stepBoxes.ts';
import type { CombineSignModel, SignRow } from './CombineSignModel.ts';

const Text = { tooEarly: 3862, claimed: 3863, box: 3864, points: 3865 } as const;
const BoxType = { small: 1, large: 2 } as const;

export class CombineSignViewModel extends ActViewModelBase<CombineSignModel> {
  /** The server was told that the event's level is reached. */
  isFirst = false;

  static getInst(): CombineSignViewModel {
    return singleton(CombineSignViewModel);
  }

  constructor() {
    super(10050);
  }

  get dailySignDataVo() {
    return this.getModel().data;
  }

  /** After each wave that was reported: tells once, and only as the level is reached. */
  isUnLock(): void {
    const level = this.dailySignDataVo?.actTemp?.ul;
    if (!this.isExist() || this.isFirst || Number(level) !== user.levels.passLevel) return;
    this.isFirst = true;
    void this.getModel().unLock();
  }

  isReached({ d }: SignRow): boolean {
    return (this.dailySignDataVo?.d ?? 0) >= d;
  }

  getHasGet(idx: number): boolean {
    return this.dailySignDataVo?.hg?.includes(idx) ?? false;
  }

  getRewardHasGet(point: number): boolean {
    return this.dailySignDataVo?.hgb?.includes(point) ?? false;
  }

  getItemShowList() {
    return inOrder(Object.values(this.dailySignDataVo?.cnf ?? {}).sort((a, b) => a.idx - b.idx)
      .map((row) => ({ ...row, state: claimState(this.isReached(row), this.getHasGet(row.idx)) })));
  }

  getReward(row: SignRow): unknown {
    if (!this.isReached(row)) return ToastUtils.show(Text.tooEarly);
    return this.getHasGet(row.idx) ? ToastUtils.show(Text.claimed) : this.getModel().getReward(row.idx);
  }

  /** A box that can't be taken shows what it holds. */
  getPointBox(point: number, rewards: AwardEntry[]): unknown {
    const points = this.dailySignDataVo?.p ?? 0;
    const hasGet = this.getRewardHasGet(point);
    if (point <= points && !hasGet) return this.getModel().getPointBox(point);
    const dataVo = { id: point, desc: i18n(Text.box, point), countDesc: i18n(Text.points, points), hasGet, rewards };
    return openView('RichStarRewardView', { dataVo });
  }

  get rewardShowList(): StepBox[] {
    const steps = this.getModel().op;
    return steps.map(([at, bgSoure, awards], i) => {
      const value = Number(at);
      return {
        id: value, value, bgSoure, type: i === steps.length - 1 ? BoxType.large : BoxType.small, hasGet: this.getRewardHasGet(value),
        canGet: value <= (this.dailySignDataVo?.p ?? 0), callBack: () => this.getPointBox(value, keyValues.str2kv(awards)),
      };
    });
  }

  get isShowRed(): boolean {
    return this.getItemShowList().some((row) => this.isReached(row) && !this.getHasGet(row.idx));
  }

  get isShowRewardRed(): boolean {
    return this.rewardShowList.some(({ canGet, hasGet }) => canGet && !hasGet);
  }

  get isRed(): number {
    return this.isExist() && (this.isShowRed || this.isShowRewardRed) ? 1 : 0;
  }
}
