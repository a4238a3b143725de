import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { Component } from '../../../engine/components/Component.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Click } from '../../../framework/behaviors/Click.ts';

export interface LuxuryRewardCell extends Skins.LuxuryRewardCellSkin {}

/** A reward of a fund: a tap on it claims it, or tells what it waits for. One that is taken tells what it was. */
export class LuxuryRewardCell extends Component {
  onTap: (() => unknown) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.LuxuryRewardCellSkin';
  }

  show({ k, v }: AwardEntry, state: number, isLocked: boolean): void {
    const isTaken = state === RewardState.HASGET;
    this.icon.show({ itemData: ItemConfig.getData(k), count: v });
    this.icon.alpha = isTaken ? 0.5 : 1;
    this.imgZZ.visible = state === RewardState.NOTATTAIN;
    this.imgLock.visible = isLocked;
    this.imgRece.visible = isTaken;
    this.imgRed.visible = state === RewardState.NOTGET;
    this.grpTouch.visible = !isTaken;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpTouch.addComponent(Click).trigger = () => this.onTap?.();
  }
}

registerSkinClass('LuxuryRewardCell', LuxuryRewardCell);
