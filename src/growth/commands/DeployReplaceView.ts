import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { EmptyItemVO } from '../../core/items/EmptyItemVO.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployChooseType } from './deployKinds.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { exchange: 897, from: 1668, to: 1669, about: 1670, cost: 506, boxes: 1650, done: 1672 } as const;
const COST_SIZE = 20;

/** What was chosen: a command of the player's, or the one wanted for it. */
export interface DeployChoice {
  uid: number;
  tid: number;
  type: number;
}

export interface DeployReplaceView extends Skins.DeployReplaceViewSkin {}

/** Turns a command into another one. */
@UIDef('skins.DeployReplaceViewSkin')
export class DeployReplaceView extends Fragment {
  _leftChoose: { uid: number; tid: number } | undefined;
  _rightChoose: number | undefined;
  _isEnough = false;
  readonly #model = DeployViewModel.getInst();
  #icons: CommIcon[] = [];

  override onCreateView(): void {
    this.btn.label = i18n(Text.exchange);
    this.leftTxt.text = i18n(Text.from);
    this.rightTxt.text = i18n(Text.to);
    this.descTxt.text = i18n(Text.about);
    this.btn.onclick = () => this.#exchange();
    this.cost.setDes(i18n(Text.cost), COST_SIZE);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.DEPLOY_REPLACE_CALLBACK, this.#chosen, this);
    EventMgr.inst.on(GameEvent.DEPLOY_REPLACE_SUCCESS_CALLBACK, this.#exchanged, this);
    this.#icons = [this.leftGrp, this.rightGrp].map((group) => group.addChild(CommIcon.create()));
    this.#icons[0].onClick = () => openView('DeployReShowView');
    this.#icons[1].onClick = () => {
      if (this._leftChoose) void openView('DeployReChooseView', { type: DeployChooseType.DEPLOY_CHOOSE2, tid: this._leftChoose.tid });
      else ToastUtils.show(Text.from);
    };
    this.#clear();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.DEPLOY_REPLACE_CALLBACK, this.#chosen, this);
    EventMgr.inst.remove(GameEvent.DEPLOY_REPLACE_SUCCESS_CALLBACK, this.#exchanged, this);
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#icons = [];
    this._leftChoose = this._rightChoose = undefined;
    this._isEnough = false;
  }

  @observer protected updateCost(): void {
    this._isEnough = showCost(this.cost, costOf());
  }

  #chosen({ data }: { data?: unknown }) {
    const { uid, tid, type } = data as DeployChoice;
    if (type === DeployChooseType.DEPLOY_CHOOSE1) this._leftChoose = { uid, tid };
    else this._rightChoose = tid;
    this.#draw();
  }

  #exchanged() {
    this.#clear();
    ToastUtils.show(Text.done);
  }

  #clear() {
    this._leftChoose = this._rightChoose = undefined;
    this.#draw();
  }

  #draw() {
    const from = this._leftChoose;
    const { lv, star } = (from && user.deploy.cm?.[from.uid]) ?? {};
    showCommand(this.#icons[0], from?.tid, { lv, star });
    showCommand(this.#icons[1], this._rightChoose);
    this.btn.isOff = !from || !this._rightChoose;
  }

  #exchange() {
    if (!this._leftChoose) return ToastUtils.show(Text.from);
    if (!this._rightChoose) return ToastUtils.show(Text.to);
    if (this._isEnough) return this.#model.commandReplace(this._leftChoose.uid, this._rightChoose);
    const { k, v } = costOf();
    return ItemUtils.useItemBox(k, v, Math.max(v - Number(user.bag.getCount(k)), 1), true, { titleStr: i18n(Text.boxes) });
  }
}

const costOf = () => keyValues.toPair(DeployConfig.getInitValue('commandSubstituteCost')!);

/** The command, or the place for one. */
function showCommand(icon: CommIcon, tid: number | undefined, extra = {}) {
  const row = tid === undefined ? undefined : DeployConfig.getDeployBaseVo(tid);
  if (row) icon.updatData({ itemData: row, showIcon: row.item, isBottom: true, extra });
  else icon.updatData({ itemData: EmptyItemVO.createEmptyEquip(1).config as ItemRow });
}
