import { action, observable, observableRef } from 'mobx';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { socket } from '../../../core/socket.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { VideoLotteryViewModel } from './VideoLotteryViewModel.ts';

interface LotteryRecord {
  /** Kept as the server sends it; nothing reads it. */
  cv?: number[];
  /** Whether awards are multiplied now. */
  mo?: 0 | 1;
  /** For how many turns. */
  mn?: number;
  /** Turns that are left. */
  tn?: number;
  /** Videos watched today. */
  vn?: number;
  /** Turns on the way to the next multiplied ones. */
  mon?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
  skip?: 0 | 1;
}

declare global {
  interface Protocol {
    4941: () => LotteryRecord;
    4942: () => LotteryRecord;
    4943: () => LotteryRecord;
    4944: () => LotteryRecord;
    4945: () => LotteryRecord;
    4946: () => LotteryRecord;
    4947: (asked: { skip: 0 | 1 }) => LotteryRecord;
  }
}

const MORE_TURNS = 7666;

/** A wheel whose turns are earned by videos or tickets. */
export class VideoLotteryModel {
  @observableRef accessor videoIds: readonly number[] = [];
  @observable accessor multiOpen = 0;
  @observable accessor multiNum = 0;
  @observable accessor totalNum = 0;
  @observable accessor videoNum = 0;
  @observable accessor monNum = 0;
  /** What the last turn has brought. */
  @observableRef accessor ob: readonly AwardEntry[] = [];
  @observable accessor isSkip = false;

  async loadData(): Promise<void> {
    this.#update(await socket.fetch(4942));
    socket.removeListener(4941);
    socket.addListener(4941, ({ body }) => this.#update(body));
  }

  async videoLotteryReq(): Promise<void> {
    const body = await socket.fetch(4946);
    this.#update(body);
    const lottery = VideoLotteryViewModel.getInst();
    lottery.startPalyAnima(lottery.getIndexGoods(this.ob[0]));
  }

  useVideoTicketReq(): Promise<void> {
    return this.#earn(4944);
  }

  useLotteryTicketReq(): Promise<void> {
    return this.#earn(4945);
  }

  finishWatchVideoReq(): Promise<void> {
    return this.#earn(4943);
  }

  async skipAnimationReq(skip: 0 | 1): Promise<void> {
    this.#update(await socket.fetch(4947, { skip }));
  }

  getReddot(): boolean {
    return VideoLotteryViewModel.getInst().Red;
  }

  async #earn(opcode: 4943 | 4944 | 4945) {
    this.#update(await socket.fetch(opcode));
    ToastUtils.show(MORE_TURNS);
  }

  @action #update({ cv, mo, mn, tn, vn, mon, ob, skip }: LotteryRecord) {
    this.videoIds = cv ?? this.videoIds;
    this.multiOpen = mo ?? this.multiOpen;
    this.multiNum = mn ?? this.multiNum;
    this.totalNum = tn ?? this.totalNum;
    this.videoNum = vn ?? this.videoNum;
    this.monNum = mon ?? this.monNum;
    this.ob = ob ?? this.ob;
    if (skip !== undefined) this.isSkip = skip === 1;
  }
}
