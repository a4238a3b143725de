/*
 * Shows one command with its skill text and the fragments it costs, and composes it on demand.
 * Opening fixes the base id; the row looked up from it feeds the drawing and the button, so an id
 * without a row leaves the popup undrawn and the button idle. With too few fragments, a tap leads
 * to item boxes instead of a request.
 */
import { observable } from 'mobx';
import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeploySkillItem } from './DeploySkillItem.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { compose: 408, fragments: 1660, lacks: 1661, boxes: 1650 } as const;
const Colour = { enough: '#53DC74', lacking: '#F43839' } as const;

export interface DeployInfoView extends Skins.DeployInfoViewSkin {}

/** Composes a command. */
@UIDef(['skins.DeployInfoViewSkin', 'skins.DeploySkillItemSkin'], 'UI_Popup_Top')
export class DeployInfoView extends PopupView {
  @observable accessor baseId: number | undefined;
  readonly #model = DeployViewModel.getInst();
  readonly #icon = new DeploySkillItem();

  protected override init(): void {
    super.init();
    this.itemGrp.addChild(this.#icon);
    this.btn.label = i18n(Text.compose);
    this.btn.onclick = () => this.#compose();
    // The id is undefined until open has run, hence the first test.
    this.btn.addComponent(Reddot).listener = () => this.baseId !== undefined && this.#model.getCanComposeByOne(this.baseId);
  }

  override open(base?: number): void {
    super.open();
    // The argument wins; without one, the id kept in the model is used. Setting the observable
    // makes updateView draw.
    this.baseId = base ?? this.#model.baseId;
    this.setTitle(this.#row?.name ?? '');
  }

  @observer protected updateView(): void {
    const row = this.#row;
    if (!row) return;
    const { id, patchid, fragment } = row;
    const owned = user.bag.getCount(patchid);
    // Two different questions: the button follows isInReach, the cost colour below follows
    // isEnough.
    this.btn.isOff = !ItemUtils.isInReach(patchid, fragment);
    this.#icon.data = { itemData: row };
    this.descTxt.text = this.#model.getCurSkillDesc(id);
    this.costTxt.textFlow = tr2(i18n(Text.fragments, this.enough ? Colour.enough : Colour.lacking, BigNumUtils.format(owned), fragment));
  }

  get #row() {
    return this.baseId === undefined ? undefined : DeployConfig.getDeployBaseVo(this.baseId);
  }

  /** The fragments suffice now: some may have come since they were drawn. */
  get enough(): boolean {
    const { patchid = 0, fragment = 0 } = this.#row ?? {};
    return ItemUtils.isEnough(patchid, fragment);
  }

  get needCount(): number {
    const { patchid = 0, fragment = 0 } = this.#row ?? {};
    // Handed to the box picker as the amount to aim for, at least 1: with 50 needed and 20 owned
    // it is 30, with 60 owned it is 1 rather than -10.
    return Math.max(fragment - Number(user.bag.getCount(patchid)), 1);
  }

  #compose() {
    const row = this.#row;
    if (!row) return undefined;
    if (this.enough) return this.#model.commandActive(row.id);
    ToastUtils.show(Text.lacks);
    ItemUtils.useItemBox(row.patchid, row.fragment, this.needCount, true, { titleStr: i18n(Text.boxes) });
    return undefined;
  }
}
