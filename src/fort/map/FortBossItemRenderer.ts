/*
 * Draws the giant on a fort's map and opens its fight when it is tapped. FortMapView hands over
 * the data and sets it to undefined while there is no giant to show, so the methods here have to
 * cope with missing data. The remaining time comes another way: an observer reads it straight from
 * user.fort.
 */
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import '../../heroes/LivingFigure.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { clock } from '../clock.ts';
import { FortConfig } from '../FortConfig.ts';

export interface FortBossData {
  isMe: boolean;
  /**
   * ath is the share of the giant's life already taken: 0 is unhurt, 1 or more is beaten.
   */
  vo: { bid: number; ath: number };
}


export interface FortBossItemRenderer extends Skins.FortBossItemRendererSkin {}

/** The giant that has come out of its cave. */
export class FortBossItemRenderer extends ListRow<FortBossData | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.barHp.labelVis = false;
    this.grpClick.addComponent(Click).trigger = () => this.#visit();
    this.addComponent(ObserverBehavior);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { bid, ath } = this.data.vo;
    const { bossname = '', bossskin } = FortConfig.getKillBossData(bid) ?? {};
    const isBeaten = ath >= 1;
    this.labName.text = isBeaten ? '' : bossname;
    this.grpAnimator.show(bossskin);
    UIUtils.setGrayFilter(this.grpAnimator, isBeaten);
    // The bar shows what is left: an ath of 0.25 gives 75 of 100.
    this.barHp.setProgressValue(100 * (1 - ath), 100);
    this.imgKill.visible = isBeaten;
  }

  @observer protected updateTime(): void {
    const { ffBossTime, mgBossTime } = user.fort;
    // Compares with false on purpose: while data is undefined, the own fort's time is taken.
    const time = this.data?.isMe === false ? mgBossTime : ffBossTime;
    this.labTime.text = time > 0 ? clock(time) : '';
  }

  #visit() {
    if (!this.data) return;
    const { isMe, vo: { bid } } = this.data;
    // 0 means the own fort, but also a visited one whose record has no aid yet.
    const owner = isMe ? 0 : user.fort.mg?.aid ?? 0;
    // the next fort is on its way: this one is about to leave
    if (!isMe && services.fort.curFortFriendId && services.fort.curFortFriendId !== owner) return;
    if (services.fortFight.isOpenBossView(bid, owner, isMe)) void openView('FortFightBossView', { isMe });
  }
}
