import { action, computed, observable } from 'mobx';
import { GameUtils } from '../core/GameUtils.ts';
import { HeroAttrId } from '../core/kinds/heroKinds.ts';
import { updateObject } from '../core/merge.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { getHeroSpecialValue } from './heroMaths.ts';

export interface AvatarRecord {
  /** Level. */
  lv?: number;
  adv?: number;
}

/** The commander, the player's own figure: its level is the player's. */
export class AvatarHeroVo {
  /** Level. */
  @observable accessor lv = 1;
  @observable accessor adv = 0;
  readonly isMax = false;

  constructor(record: AvatarRecord) {
    this.updateData(record);
  }

  @action updateData(record: AvatarRecord): void {
    updateObject(this, record);
    if (record.lv) user.level.parseData({ l: record.lv });
  }

  @computed get name(): string {
    return user.userInfo.name;
  }

  @computed get attrs(): Record<number, number> {
    return this.#attributesAt(this.lv);
  }

  @computed get nextAttrs(): Record<number, number> {
    return this.#attributesAt(this.lv + 1);
  }

  #attributesAt(level: number) {
    const config = services.avatarConfig;
    const parts = GameUtils.kv2map(GameUtils.mergekvs(config.getLvPlusMap(level), config.getDegreePlusMap(this.adv)));
    const totals = [HeroAttrId.Attack, HeroAttrId.Defense, HeroAttrId.Hp];
    return Object.fromEntries(totals.map((id) => [id, getHeroSpecialValue(id, parts)]));
  }
}
