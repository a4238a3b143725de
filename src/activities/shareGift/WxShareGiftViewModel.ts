import { RewardState } from '../../core/kinds/RewardState.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { ShareBox, WxShareGiftModel } from './WxShareGiftModel.ts';

export class WxShareGiftViewModel extends ActViewModelBase<WxShareGiftModel> {
  static getInst(): WxShareGiftViewModel {
    return singleton(WxShareGiftViewModel);
  }

  constructor() {
    super(10022);
  }

  get shareBoxDatas(): ShareBox[] {
    return this.getModel().boxItemDatas;
  }

  get ultimaBoxDatas(): ShareBox | undefined {
    return this.getModel().ultimaBoxData;
  }

  get shareBtnRed(): boolean {
    return this.getModel().shareBtnRed;
  }

  get isRed(): number {
    const boxes = [this.ultimaBoxDatas, ...this.shareBoxDatas];
    return boxes.some((box) => box?.state === RewardState.NOTGET) || this.shareBtnRed ? 1 : 0;
  }

  reqShare(): Promise<void> {
    return this.getModel().reqShare();
  }

  reqOpenBox(box: number): Promise<void> {
    return this.getModel().reqOpenBox(box);
  }
}
