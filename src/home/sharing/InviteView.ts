import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { clock } from '../../core/Clock.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { wallTime } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { showClaim } from './ClaimingView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const INVITE = 814;
const REACHED = '#53DC74';
const SECOND = 1000;
const CLOCK = 1;

type Milestone = Tables['weixin_yaoqing'];
const invited = () => user.wechat.cnt ?? 0;

export interface InviteView extends Skins.InviteViewSkin {}

/** Rewards for who invites friends. */
@UIDef(['skins.InviteViewSkin', 'skins.InviteItemSkin'], 'UI_Popup_Top')
export class InviteView extends PopupView {
  #list!: ListBind<InviteItem>;
  #sharedAt: number | undefined;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: InviteItem, renderSkin: 'skins.InviteItemSkin', layout: new VerticalLayout({ gap: 10 }) });
    this.btnInvite.addComponent(Click).trigger = () => this.#invite();
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(MainEvent.SHARE_CALLBACK, this.#shared, this);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(MainEvent.SHARE_CALLBACK, this.#shared, this);
  }

  @observer protected drawMilestones(): void {
    const rows = services.sharing.inviteViewShowList;
    this.#list.setListData(rows);
    const [first, second] = rows;
    const goal = (second && invited() >= first.count ? second : first)?.count ?? 0;
    const value = Math.min(invited(), goal);
    this.labProgress.text = `${value}/${goal}`;
    this.barProgress.setProgressValue(value, goal);
  }

  @observer protected drawInvite(): void {
    void clock().passSecond;
    const seconds = Math.ceil(services.sharing.inviteCd / SECOND);
    this.btnInvite.label = seconds ? DateUtils.formatByType(seconds * SECOND, CLOCK) : i18n(INVITE);
    UIUtils.setBtnTouchEnable(this.btnInvite, !seconds);
  }

  #invite() {
    if (!platform.checkFuncON(FunctionID.SHIELD_SHARE)) return services.sharing.weChatInviteFri();
    this.#sharedAt = wallTime();
    EventMgr.inst.event(MainEvent.SHARE, {});
    return undefined;
  }

  /** Who comes back at once has shared nothing. */
  #shared() {
    const least = SECOND * Number(WeChatConfig.getInitValue('outGame'));
    if (this.#sharedAt === undefined || wallTime() - this.#sharedAt < least) return;
    this.#sharedAt = undefined;
    // phones close the line meanwhile; the player reads why it fails
    void socket.heard().then(() => services.sharing.weChatInviteFri());
  }
}

interface InviteItem extends Skins.InviteItemSkin {}

class InviteItem extends ListRow<Milestone> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnClaim.taps = 'claim';
    this.btnClaim.addComponent(Click).trigger = () => (this.#canClaim ? services.sharing.weChatInviteGet(this.data.id) : undefined);
    this.btnClaim.addComponent(Reddot).listener = () => this.#canClaim;
  }

  protected override dataChanged(): void {
    this.awards.showAwards(keyValues.toPairList(this.data.gift));
    const { count, nameid } = this.data;
    this.labName.textFlow = tr1(nameid, count, this.#isReached ? REACHED : TextColor._RED, Math.min(invited(), count), count);
    showClaim(this.btnClaim, this.#isReached, this.#isClaimed);
    this.btnClaim.getComponent(Reddot)?.redUpdate();
  }

  get #isReached() {
    return invited() >= this.data.count;
  }

  get #isClaimed() {
    return Boolean(user.wechat.inviteHg?.includes(this.data.id));
  }

  get #canClaim() {
    return Boolean(this.data) && this.#isReached && !this.#isClaimed;
  }
}
