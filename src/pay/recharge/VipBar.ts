import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { user } from '../../core/user.ts';
import { RechargeConfig } from './RechargeConfig.ts';

const limitOf = (level: number) => RechargeConfig.getRechargeLimit(level)?.rechargelimit ?? 0;

export interface VipBar extends Skins.VipBarSkin {}

/** The player's VIP level and how far the next one is: the recharge window and the VIP book show it. */
export class VipBar extends Component {
  constructor() {
    super();
    this.skinName = 'skins.VipBarSkin';
  }

  /** `missing` is to be paid for the level `next`; without it only the level and the bar show. */
  showLevel(next: number, missing: number | undefined): void {
    const { vipLevel: level, vipPoint = 0 } = user.userVip;
    const isTop = !RechargeConfig.getRechargeLimit(level + 1);
    const isAway = !isTop && missing !== undefined;
    this.curVipLb.text = level;
    Object.assign(this.tipImg, { source: isTop ? 'vip_fonts_ydsx_png' : 'vip_fonts_zczjkdd_png', visible: isTop || isAway });
    for (const part of [this.reChargeLb, this.nextVipLvGrp]) part.visible = part.inLayout = isAway;
    this.vipLvImg.source = 'vip_vip_png';
    this.reChargeLb.text = missing;
    this.nextVipLvLb.text = next;
    if (isTop) {
      // where few levels are known the bar is simply full
      const last = Math.max(1, limitOf(level - 1) - limitOf(level - 2));
      this.bar.setProgressValue(last, last);
    } else {
      this.bar.setProgressValue(vipPoint, limitOf(level));
    }
  }
}

registerSkinClass('VipBar', VipBar);
