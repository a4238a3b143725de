import { action } from 'mobx';
import { ModelBase, Operation } from '../../framework/ModelBase.ts';
import { App } from '../../framework/App.ts';
import { GameSystemOpen } from '../gates/GameSystemOpen.ts';
import { TableReader } from '../tables/TableReader.ts';
import { user } from '../user.ts';
import { openView } from '../views.ts';

interface Vip {
  vipLevel: number;
  vipPoint?: number;
}

export class UserVipModel extends ModelBase<Vip> {
  static override defaultValue: Vip = { vipLevel: 1, vipPoint: 0 };

  get vipLevel() {
    return this.serverData.vipLevel;
  }

  get vipPoint() {
    return this.serverData.vipPoint;
  }

  get currentVipConfig() {
    return TableReader.row('vip_level', this.vipLevel);
  }

  /** Nothing at the top level. */
  get nextVipConfig() {
    return TableReader.row('vip_level', this.vipLevel + 1);
  }

  parseData({ v, vp }: { v: number; vp?: number }) {
    this.updateFromServer(Operation.cover, { vipLevel: v, vipPoint: vp });
  }

  override updateFromServer(operation: Operation, data?: Partial<Vip>) {
    const before = this.serverData.vipLevel;
    super.updateFromServer(operation, data);
    if (before && before !== this.vipLevel) GameSystemOpen.openSystemByVip();
  }

  @action pushUpdate({ v, vp }: { v?: number; vp?: number }) {
    if (!v) return;
    if (v > this.vipLevel && user.rechargeAvaiable) {
      void App.TimerMgr.nextFrame().then(() => openView('VipProtEffectView', v));
    }
    this.parseData({ v, vp });
  }
}
