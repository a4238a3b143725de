/*
 * Lists applicants and lets an officer answer them one by one or together, recruit, and switch
 * automatic acceptance. Answers go to LegionViewModel; when its applicants change, the list is
 * built again from those already shown plus the new ones. An answered row therefore stays, grey
 * and without buttons, until the window closes.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionApplyDecision } from '../LegionDefine.ts';
import type { LegionApplyRecord } from '../LegionRecord.ts';
import { LegionViewModel } from '../LegionViewModel.ts';
import { showPerson } from './showPerson.ts';

const Text = {
  auto: 1338, recruit: 1339, refuseAll: 1340, acceptAll: 1341, empty: 1342, accept: 1345, refuse: 1346, power: 1347,
} as const;
const GAP = 6;
const { ACCEPT, REFUSE } = LegionApplyDecision;

export interface LegionApplyPopView extends Skins.LegionApplyPopSkin {}

/** Who would like to join. */
@UIDef(['skins.LegionApplyPopSkin', 'skins.LegionApplyItemRendererSkin'], Layer.UI_Popup_Top)
export class LegionApplyPopView extends PopupView {
  readonly #legion = LegionViewModel.getInst();
  #list!: ListBind<LegionApplyItemRenderer>;
  /** Who has been answered stays until the window closes: nobody else moves under the finger. */
  #shown: readonly LegionApplyRecord[] = [];

  protected override init(): void {
    // The applicants are read at the time of the tap and from the view model, not from the rows
    // shown, which may include some who have been answered.
    const answerAll = (opt: number) => () => this.#legion.approvalJoinApply(opt, undefined, this.#legion.applyItemDatas);
    Object.assign(this.btnRefuse, { label: i18n(Text.refuseAll), onclick: answerAll(REFUSE) });
    Object.assign(this.btnAccept, { label: i18n(Text.acceptAll), onclick: answerAll(ACCEPT) });
    takeTurns(this.btnRefuse, this.btnAccept);
    this.labEmpty.text = i18n(Text.empty);
    this.labRecruit.textFlow = tr2(i18n(Text.recruit));
    this.labRecruit.addComponent(Click).trigger = () => this.#legion.recruit();
    this.tick.updateName(i18n(Text.auto));
    // Asks for the opposite of what is ticked: 0 if selected, otherwise 1. The tick is not changed
    // here but follows lvo.auto in updateAuto.
    this.tick.addComponent(Click).trigger = () => this.#legion.autoAgreeApply(this.tick.selected ? 0 : 1);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionApplyItemRenderer, renderSkin: 'skins.LegionApplyItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }),
    });
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    // Forgets those who were answered, so the next opening starts with the applicants still
    // waiting.
    this.#shown = [];
  }

  @observer protected updateList(): void {
    const rows = this.#legion.applyItemDatas;
    // Keeps the shown rows in their places and appends unknown ids. With 5 and 6 shown and 6 and 7
    // waiting, the result is 5, 6, 7. An id already shown keeps the record it came with.
    this.#shown = [...this.#shown, ...rows.filter(({ id }) => !this.#shown.some((one) => one.id === id))];
    // copies: each row is drawn anew, and tells whether it was answered
    this.#list.setListData(this.#shown.map((one) => ({ ...one })));
    this.grpList.visible = this.#shown.length > 0;
    this.grpEmpty.visible = !this.#shown.length;
  }

  @observer protected updateAuto(): void {
    this.tick.updateSelect(Boolean(user.legion.lvo?.auto));
  }
}

interface LegionApplyItemRenderer extends Skins.LegionApplyItemRendererSkin {}

class LegionApplyItemRenderer extends ListRow<LegionApplyRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Passes the id along with a list of just this record. Both are read when tapped, so they
    // belong to the applicant the row shows then.
    const answer = (opt: number) => () => LegionViewModel.getInst().approvalJoinApply(opt, this.data.id, [this.data]);
    Object.assign(this.btnRefuse, { label: i18n(Text.refuse), onclick: answer(REFUSE) });
    Object.assign(this.btnAccept, { label: i18n(Text.accept), onclick: answer(ACCEPT) });
    takeTurns(this.btnRefuse, this.btnAccept);
  }

  protected override dataChanged(): void {
    const { id, s, so } = this.data;
    showPerson(this, this.data, so[AppearanceKind.HEAD_PORTRAIT]);
    this.labPower.text = i18n(Text.power, BigNumUtils.format(s));
    // An applicant who is no longer in the view model's list has been dealt with: both buttons go
    // and the whole row turns grey. This is checked whenever the row gets data, which is why the
    // list is given fresh copies.
    this.btnRefuse.visible = this.btnAccept.visible = LegionViewModel.getInst().applyItemDatas.some((one) => one.id === id);
    UIUtils.setGrayFilter(this, !this.btnAccept.visible);
  }
}
