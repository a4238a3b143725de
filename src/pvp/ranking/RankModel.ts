import { action, observable, observableRef } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { sureOf } from '../../core/lostReplies.ts';
import { socket } from '../../core/socket.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { RankData, type RankMsg } from './RankData.ts';

/** Rankings that the player may still like. */
interface Likeable {
  red?: number[];
}

declare global {
  interface Protocol {
    3351: (asked: { type: number; currPage: number; size: number }) => RankMsg;
    3352: () => Likeable;
    /** Likes the first one of a ranking. */
    3353: (asked: { type: number }) => Likeable & { like: number; ob: AwardEntry[] };
    3354: () => Likeable;
  }
}

const PAGE = 20;

/** All rankings of the game, by type. */
export class RankModel {
  readonly rankDataMap = new Map<number, RankData>();
  /** Entries a page, by type. */
  readonly #sizes = new Map<number, number>();
  /** Rankings that the player may still like: red dots. */
  @observableRef accessor rankReds: readonly number[] = [];
  @observable accessor likeObserver = 0;
  /** Moves with every ranking. */
  @observable accessor _observer = 0;

  /** What is held of a ranking. Whoever reads it follows it, whatever its type. */
  ranking(type: number): RankData | undefined {
    void this._observer;
    return this.rankDataMap.get(type);
  }

  async loadData(): Promise<void> {
    const { red } = await socket.fetch(3352);
    socket.removeListener(3354);
    socket.addListener(3354, this.#onLikeable);
    this.updateRed(red);
  }

  /** From its first page on; as it is, if the server says that it hasn't changed since. */
  async openViewRankData(type: number, size = PAGE): Promise<void> {
    if (this.rankDataMap.get(type)?.isFresh) this.notify();
    else {
      const page = await socket.fetch(3351, { type, currPage: 1, size });
      this.#sizes.set(type, size);
      this.updateRankData(page);
    }
  }

  /** The next page, if there is one: as long as those that are held, which another screen may have asked for. */
  async scrollBottomRankData(type: number, size = PAGE): Promise<void> {
    const currPage = this.getRankNextPage(type);
    if (currPage) this.updateRankData(await socket.fetch(3351, { type, currPage, size: this.#sizes.get(type) ?? size }));
  }

  async reqLike(type: number): Promise<void> {
    const body = await sureOf(socket.fetch(3353, { type }), () => !this.rankReds.includes(type));
    this.updateRed(body?.red);
    this.updateFirstLikeNum(type, body?.like ?? (this.rankDataMap.get(type)?.firstLikeNum ?? 0) + 1);
    ItemUtils.showItems(body?.ob);
  }

  /** 0: there are no more. */
  getRankNextPage(type: number): number {
    const ranking = this.rankDataMap.get(type);
    if (!ranking) return 1;
    return ranking.currPage < ranking.allPage ? ranking.currPage + 1 : 0;
  }

  updateRankData(page: RankMsg): void {
    if (page.currPage === 1) this.clearRankType(page.tp);
    const ranking = this.rankDataMap.get(page.tp);
    if (!ranking) this.rankDataMap.set(page.tp, new RankData(page));
    // asked for twice, a page comes twice
    else if (page.currPage === ranking.currPage + 1) ranking.updateData(page);
    this.notify();
  }

  /** Something has changed it: who opens it next asks again. */
  expire(type: number): void {
    this.rankDataMap.get(type)?.expire();
  }

  clearRankType(type: number): void {
    this.rankDataMap.delete(type);
  }

  updateRed(red: readonly number[] | undefined): void {
    if (red) this.rankReds = red;
  }

  @action updateFirstLikeNum(type: number, like: number): void {
    const ranking = this.rankDataMap.get(type);
    if (!ranking) return;
    ranking.firstLikeNum = like;
    // a further page reckons from the entry
    if (ranking.as[0]) ranking.as[0].like = like;
    this.likeObserver++;
  }

  @action notify(): void {
    this._observer++;
  }

  readonly #onLikeable = ({ body }: Message<Likeable>) => this.updateRed(body.red);
}
