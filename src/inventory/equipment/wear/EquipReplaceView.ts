import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { EmptyItemVO } from '../../../core/items/EmptyItemVO.ts';
import type { ItemRow } from '../../../core/items/Item.ts';
import { user } from '../../../core/user.ts';
import { openView } from '../../../core/views.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { showCost } from '../../../ui/items/showCost.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { EquipConfig } from '../EquipConfig.ts';
import { EquipVo, type Uid } from '../EquipVo.ts';

const Text = { replace: 897, from: 898, to: 899, about: 900, cost: 506 } as const;

export interface EquipReplaceView extends Skins.EquipReplaceSkin {}

/** Turns a piece into another one that keeps its growth. */
@UIDef('skins.EquipReplaceSkin', 'UI_Popup_Top')
export class EquipReplaceView extends PopupView {
  #from: EquipVo | undefined;
  #to: number | undefined;
  readonly #icons: CommIcon[] = [];

  protected override init(): void {
    super.init();
    this.labFrom.text = i18n(Text.from);
    this.labTo.text = i18n(Text.to);
    this.labDes.text = i18n(Text.about);
    this.btnUse.label = i18n(Text.replace);
    this.btnUse.onclick = () => this.#use();
    for (const group of [this.grpFrom, this.grpTo]) this.#icons.push(group.addChild(CommIcon.create()));
    this.#icons[0].onClick = () => openView('EquipWearPanelView', { replaceMode: true });
    this.#icons[1].onClick = () => this.#from && void openView('EquipChooseView', { currEquipId: this.#from.id });
  }

  override open({ equip }: { equip?: EquipVo } = {}): void {
    super.open();
    this.#from = equip;
    this.#to = undefined;
    EventMgr.inst.on(GameEvent.EQUIP_REPLACE_CALLBACK, this.#chosen, this);
    this.cost.setDes(i18n(Text.cost));
    showCost(this.cost, costOf());
    this.#draw();
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.EQUIP_REPLACE_CALLBACK, this.#chosen, this);
    this.#from = this.#to = undefined;
  }

  override destroy(): void {
    for (const icon of this.#icons) CommIcon.release(icon);
    super.destroy();
  }

  #chosen({ data }: { data?: unknown }) {
    const { uid, id } = data as { uid?: Uid; id?: number };
    if (uid !== undefined) {
      this.#from = user.equip.of(uid);
      // a piece can't become what it is
      if (this.#to === this.#from?.id) this.#to = undefined;
    } else if (this.#from) this.#to = id;
    this.#draw();
  }

  #draw() {
    const [from, to] = this.#icons;
    const piece = this.#from;
    const empty = { itemData: EmptyItemVO.createEmptyEquip(1).config as ItemRow };
    from.updatData(piece ? { itemData: piece.config, isBottom: true, extra: piece.createItemIconExtra() } : empty);
    const target = piece && this.#to ? EquipVo.createItemClone(piece, EquipConfig.of(this.#to)!) : undefined;
    to.updatData(target ? { itemData: target.config, isBottom: true, extra: target.createItemIconExtra() } : empty);
  }

  #use() {
    const { k, v } = costOf();
    if (!this.#from) return undefined;
    if (!this.#to) {
      ToastUtils.show(Text.to);
      return undefined;
    }
    if (!ItemUtils.isEnough(k, v)) {
      ItemUtils.useItemBox(k);
      return undefined;
    }
    const request = user.equip.replace(this.#from.uid, this.#to);
    this.closeWidget();
    return request;
  }
}

function costOf() {
  const [k, v] = EquipConfig.getSubstituteConfig().cost.map(Number);
  return { k, v };
}
