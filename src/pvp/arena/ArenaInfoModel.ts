import { computed } from 'mobx';
import { ModelBase } from '../../framework/ModelBase.ts';
import { ArenaInfo, type ArenaRes, type ArenaView } from './ArenaInfo.ts';

const TOP_PLACES = 3;

/** The record of the arena, and what is read off it. */
export class ArenaInfoModel extends ModelBase<ArenaInfo> {
  override create(record?: Partial<ArenaRes>): ArenaInfo {
    return new ArenaInfo(record);
  }

  /** 0 without a place. */
  @computed get selfRank(): number {
    return this.serverData?.r ?? 0;
  }

  /** Fights left. */
  @computed get challengeCount(): number {
    return this.serverData?.hn ?? 0;
  }

  @computed get seconds(): number {
    return this.serverData?.rcd ?? 0;
  }

  @computed get buyCount(): number {
    return this.serverData?.bn ?? 0;
  }

  @computed get topRank(): number {
    return this.serverData?.hr ?? 0;
  }

  get rankList() {
    return this.serverData?.avl ?? [];
  }

  get top() {
    return this.serverData?.tvl ?? [];
  }

  /** All whom the player sees, the best on top: the first ones of all stand above the player's neighbours unless these are near them. */
  get ladder(): ArenaView[] {
    const { rankList, top } = this;
    const isNearTop = rankList.length > 0 && rankList[0].r <= TOP_PLACES;
    return isNearTop ? [...rankList] : [...top, ...rankList];
  }
}
