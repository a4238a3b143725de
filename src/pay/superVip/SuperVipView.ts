import { platform } from '../../boot/PlatformAdapter.ts';
import { htmlParser, i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, openView } from '../../core/views.ts';
import { stepAside } from '../../core/wayBack.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';

const Text = { recharge: 2120, tips: 3800, value: 3801, link: 3802, copy: 3803, hidden: 3804 } as const;
const RECHARGE = 105;
const Contact = { hidden: 0, open: 1 } as const;

export interface SuperVipView extends Skins.SuperVipViewSkin {}

/** The page of the personal service. */
@UIDef('skins.SuperVipViewSkin')
export class SuperVipView extends Fragment {
  override onCreateView(): void {
    super.onCreateView();
    this.linkTxt.textFlow = tr1(Text.link);
    this.linkTxt.addComponent(Click).trigger = () => user.superVip.sv?.co && openView('SuperVipCodeView');
    this.starTxt.text = i18n(Text.hidden);
    this.copyBtn.label = i18n(Text.copy);
    this.copyBtn.addComponent(Click).trigger = () => {
      const { ct = '0', co = '' } = user.superVip.sv ?? {};
      platform.copyToClipboard(ct);
      this.linkTxt.visible = co !== '';
    };
    this.rechargeBtn.label = i18n(Text.recharge);
    this.rechargeBtn.addComponent(Click).trigger = () => {
      route(RECHARGE);
      // the shop takes its place, and leads back
      if (isOpenOrComing('RechargeMainView')) stepAside('SuperVipMainView');
    };
  }

  override open(): void {
    super.open();
    this.updateView();
    this.grpText.scrollV = 0;
  }

  @observer protected updateView(): void {
    const { sv, kfs } = user.superVip;
    const { p, kc = 0, ct = '0', txt = '', aw } = sv ?? {};
    Object.assign(this.page, { thing: p ?? '', words: `${i18n(Text.value, kc)}\n${i18n(Text.tips)}` }).arrange();
    this.linkTxt.visible = false;
    this.starTxt.visible = kfs === Contact.hidden;
    this.qqTxt.visible = kfs !== Contact.hidden;
    this.qqTxt.text = ct;
    this.descTxt.textFlow = htmlParser(txt);
    this.copyBtn.enabled = kfs === Contact.open;
    this.grpAwards.showAwards(aw);
  }
}
