import { ListRow } from '../engine/components/ListRow.ts';
import type { MoreEntrance } from '../core/Feature.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { closeView } from '../core/views.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';

export interface BottomMoreItem extends Skins.BottomMoreItemSkin {}

export class BottomMoreItem extends ListRow<MoreEntrance | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.BottomMoreItemSkin';
    this.addComponent(Reddot).listener = () => this.data?.getModel().getReddot();
    this.btn.taps = 'tab';
    this.btn.addComponent(Click).trigger = () => {
      this.data?.clickCallBack();
      closeView('BottomMoreView');
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.btn.source = this.data?.icon;
    this.imgLock.visible = this.data !== undefined && !checkSystemOpenCondition(this.data.systemId, false);
    this.getComponent(Reddot)?.redUpdate();
  }
}
