import { computed } from 'mobx';
import { ModelBase } from '../../framework/ModelBase.ts';
import { ArenaInfo, type ArenaRes } from './ArenaInfo.ts';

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
}
