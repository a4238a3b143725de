import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { HeroItemRenderer } from '../../ui/hero/HeroItemRenderer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { AvatarViewModel } from './AvatarViewModel.ts';

const Text = {
  detail: 7131, battle: 7132, chat: 7133, addFriend: 7134, deleteFriend: 7135, passed: 7136, power: 7137, legion: 7138,
  server: 7139, alone: 7142, copied: 7143,
} as const;
const FIGURE_SCALE = 2;

export interface AvatarInfoPopView extends Skins.AvatarInfoPopSkin {}

/** Another player: who they are, whom they lead, and what can be done with them. */
@UIDef(['skins.AvatarInfoPopSkin', 'skins.HeroItemRendererSkin'], Layer.UI_Popup_Top)
export class AvatarInfoPopView extends UIView {
  readonly #card = AvatarViewModel.getInst();
  #heroes!: ListBind<HeroItemRenderer>;
  #figure: SpineAnimator | undefined;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    const card = this.#card;
    this.#heroes = this.grpHeros.addComponent(ListBind)
      .initialize({ render: HeroItemRenderer, arrowShow: false, layout: new HorizontalLayout({ gap: 26 }) });
    this.labDetail.textFlow = tr1(Text.detail);
    this.btnCopy.onclick = () => {
      platform.copyToClipboard(user.avatar.avatarVo!.n);
      ToastUtils.showTipsDownToUp(i18n(Text.copied));
    };
    Object.assign(this.btnBattle, { label: i18n(Text.battle), onclick: () => card.battle() });
    Object.assign(this.btnChat, { label: i18n(Text.chat), onclick: () => card.chat() });
    Object.assign(this.btnAddFriend, { label: i18n(Text.addFriend), onclick: () => card.addFriend() });
    Object.assign(this.btnDeleteFriend, { label: i18n(Text.deleteFriend), onclick: () => card.deleteFriend() });
    this.btnJoinBlack.onclick = () => card.joinBlack();
    this.btnCancelBlack.onclick = () => card.cancelBlack();
  }

  override open(): void {
    super.open();
    this.updateButtons();
  }

  override destroy(): void {
    super.destroy();
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }

  @observer protected updateInfo(): void {
    const player = user.avatar.avatarVo;
    if (!player) return;
    const { n, oid = 0, s, ln, sn, h, mg, ap } = player;
    this.labName.text = n;
    this.labPass.textFlow = tr1(Text.passed, oid);
    this.labPower.text = i18n(Text.power, BigNumUtils.format(Math.floor(s)));
    this.labLegion.text = i18n(Text.legion, ln || i18n(Text.alone));
    this.labServer.text = i18n(Text.server, sn);
    this.avatar.init(AvatarUtils.getAvatarHead(h));
    this.#figure = HeroUtils.addHeroAnimator(this.grpAnimator, this.#figure, mg, FIGURE_SCALE, false);
    arm(this.#figure, ap?.[AppearanceKind.WEAPON]);
  }

  @observer protected updateHeros(): void {
    this.#heroes.setListData(this.#card.heros);
  }

  @observer protected updateButtons(): void {
    const { f, b, bf } = user.avatar.avatarVo ?? {};
    const show = (button: typeof this.btnChat, isShown: boolean) => Object.assign(button, { visible: isShown, inLayout: isShown });
    show(this.btnAddFriend, !f);
    show(this.btnDeleteFriend, Boolean(f));
    show(this.btnJoinBlack, !b);
    show(this.btnCancelBlack, Boolean(b));
    const { btnBattle, btnChat, btnAddFriend, btnDeleteFriend, btnJoinBlack, btnCancelBlack } = this;
    // grey ones answer why
    for (const button of [btnBattle, btnChat, btnAddFriend, btnDeleteFriend, btnJoinBlack, btnCancelBlack]) {
      UIUtils.setGrayFilter(button, !bf);
    }
  }
}
