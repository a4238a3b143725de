import { untracked } from 'mobx';
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { clock } from '../clock.ts';
import type { FortFriendRow } from '../fortLists.ts';

const Text = {
  name: 1109, online: 1110, offline: 1111, legion: 1113, alone: 1114, power: 1115, help: 1927, visit: 1928, boss: 2173,
} as const;
const FORT_SYSTEM = 15;

export interface FortFriendItemRenderer extends Skins.FortFriendItemRendererSkin {}

/** A friend or legion member whose fort can be visited and whose pool can be helped. */
export class FortFriendItemRenderer extends ListRow<FortFriendRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnHelp.label = i18n(Text.help);
    this.btnVisit.label = i18n(Text.visit);
    this.btnHelp.onclick = () => services.fort.helpPlayerPray(this.data.vo.aid);
    this.btnVisit.onclick = () => openView('FortFriendView', this.data.vo.aid);
    this.addComponent(ObserverBehavior);
    this.grpTop.addComponent(Click).trigger = () => services.fort.topFriend(this.data.vo.aid, this.#isPinned ? 0 : 1);
  }

  protected override dataChanged(): void {
    const { vo: { aid, n, h, lv, tt, ln, s, lo = 0, ps }, isShowTop = false } = this.data;
    this.player.init(AvatarUtils.getAvatarHead(h), lv);
    if (tt) this.player.setTitle(services.appearance.getTitlePictureById(tt));
    AvatarUtils.setInfoEnabled(this.player, { tid: aid, tsid: user.server.serverId, sysId: FORT_SYSTEM });
    this.labName.textFlow = tr1(Text.name, escapeMarkup(n), i18n(lo <= 0 ? Text.online : Text.offline));
    this.labLegion.text = ln ? i18n(Text.legion, ln) : i18n(Text.alone);
    this.labPower.text = i18n(Text.power, BigNumUtils.format(s));
    this.grpTop.visible = isShowTop;
    this.imgTop.visible = this.#isPinned;
    this.imgHelp.visible = ps === 0;
    this.btnHelp.visible = Boolean(ps);
    // it follows the seconds by itself
    untracked(() => this.updateTime());
  }

  /** Each second, while their boss stays. */
  @observer protected updateTime(): void {
    void user.fort.fsBossTimeObserver;
    if (!this.data) return;
    const time = user.fort.fsBossTimeMap.get(`${this.data.type}_${this.data.vo.aid}`) ?? 0;
    this.grpBoss.visible = time !== 0;
    this.labBoss.text = time ? i18n(Text.boss, clock(time)) : '';
  }

  get #isPinned() {
    return (this.data.topIndex ?? -1) !== -1;
  }
}
