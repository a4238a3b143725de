import { EventMgr } from '../boot/EventMgr.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { DateUtils } from '../core/values/DateUtils.ts';
import { socket } from '../core/socket.ts';
import { TableReader } from '../core/tables/TableReader.ts';

const SECOND = 1000;

/** Has the host share the game, and rewards it when the player was away long enough to have done it. */
export class SharedReward {
  #askedAt: number | undefined;

  constructor(private readonly reward: () => Promise<void>) {}

  /** While its screen is open. */
  listen(): void {
    EventMgr.inst.on(MainEvent.SHARE_CALLBACK, this.#shared, this);
  }

  ignore(): void {
    EventMgr.inst.remove(MainEvent.SHARE_CALLBACK, this.#shared, this);
    this.#askedAt = undefined;
  }

  ask(): void {
    this.#askedAt = DateUtils.getLoad();
    EventMgr.inst.event(MainEvent.SHARE, {});
  }

  #shared() {
    const away = Number(TableReader.getInit('weixin_init').outGame ?? 0) * SECOND;
    if (this.#askedAt === undefined || DateUtils.getLoad() - this.#askedAt < away) return;
    this.#askedAt = undefined;
    // phones close the line meanwhile; the player reads why it fails
    void socket.heard().then(this.reward);
  }
}
