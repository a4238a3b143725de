import { i18n, tr2 } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionConst } from '../LegionConst.ts';
import { LegionMemberOperation, LegionPost } from '../LegionDefine.ts';
import { type LegionMemberRowData, LegionViewModel } from '../LegionViewModel.ts';
import { showPerson } from './showPerson.ts';

const Text = { hint: 1353, kicks: 1354, power: 1347, contribution: 1355 } as const;
const GAP = 6;
const SECOND = 1000;
const { NULL, APPOINT, DISMISS, EXIT, IMPEACH, KICK } = LegionMemberOperation;

export interface LegionMemberPopView extends Skins.LegionMemberPopSkin {}

/** All members, with what the player may do with each. */
@UIDef(['skins.LegionMemberPopSkin', 'skins.LegionMemberItemRendererSkin'], Layer.UI_Popup_Top)
export class LegionMemberPopView extends PopupView {
  #list!: ListBind<LegionMemberItemRenderer>;

  protected override init(): void {
    this.labHint.textFlow = tr2(i18n(Text.hint, 0));
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionMemberItemRenderer, renderSkin: 'skins.LegionMemberItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }),
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateList(): void {
    this.#list.setListData(LegionViewModel.getInst().memberItemDatas);
  }

  @observer protected updateKicks(): void {
    this.labKick.textFlow = tr2(i18n(Text.kicks, user.legion.lvo?.lkn ?? 0, LegionConfig.getKickLimit()));
  }
}

interface LegionMemberItemRenderer extends Skins.LegionMemberItemRendererSkin {}

class LegionMemberItemRenderer extends ListRow<LegionMemberRowData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnFirst.onclick = () => this.#act(this.data.fisrtState);
    this.btnSecond.onclick = () => this.#act(this.data.secondState);
    for (const button of [this.btnAppointFirst, this.btnAppointSecond]) {
      button.addComponent(Click).trigger = () => this.#appoint(button === this.btnAppointFirst ? 'appointFirst' : 'appointSecond');
    }
  }

  protected override dataChanged(): void {
    const { vo, fisrtState, secondState, appointFirst, appointSecond } = this.data;
    showPerson(this, vo, vo.ic);
    this.player.setTitle(services.appearance.getTitlePictureById(vo.so?.[AppearanceKind.TITLE] ?? 0));
    this.labPower.text = i18n(Text.power, BigNumUtils.format(vo.s));
    this.labContribute.text = i18n(Text.contribution, vo.ct);
    this.imgJob.source = LegionConst.jobSources[vo.job - 1];
    this.grpJob.visible = false;
    const isLongGone = Math.floor(vo.t / SECOND) >= Number.parseInt(LegionConfig.getInitValue('antiLeader'), 10);
    const buttons = [[this.btnFirst, fisrtState], [this.btnSecond, secondState === IMPEACH && !isLongGone ? NULL : secondState]] as const;
    for (const [button, state] of buttons) {
      button.visible = button.inLayout = state !== NULL;
      if (button.visible) button.label = i18n(LegionConst.memberBtnLab[state]);
    }
    for (const [button, post] of [[this.btnAppointFirst, appointFirst], [this.btnAppointSecond, appointSecond]] as const) {
      button.visible = button.inLayout = post !== LegionPost.NULL;
      button.source = LegionConst.memberAppointBtnIcon[post];
    }
  }

  #act(operation: number) {
    const legion = LegionViewModel.getInst();
    if (operation === APPOINT) this.grpJob.visible = !this.grpJob.visible;
    else if (operation === DISMISS) legion.dismiss();
    else if (operation === EXIT) legion.exit();
    else if (operation === IMPEACH) legion.impeach();
    else if (operation === KICK) legion.kickOut(this.data.vo);
  }

  /** The values of posts are those of jobs. */
  #appoint(place: 'appointFirst' | 'appointSecond') {
    this.grpJob.visible = false;
    LegionViewModel.getInst().appoint(this.data.vo, this.data[place]);
  }
}
