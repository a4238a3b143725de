import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { BoxChooseWidget } from '../../bag/BoxChooseWidget.ts';
import type { ItemTap } from '../../BagRoute.ts';

const Text = { equipment: 879, replace: 897, choose: 899, confirm: 4 } as const;

class TargetGrid extends BoxChooseWidget {
  override createListParam() {
    return { ...super.createListParam(), height: 480 };
  }
}

export interface EquipChooseView extends Skins.EquipChooseSkin {}

/** What a piece is to be turned into. */
@UIDef(['skins.EquipChooseSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class EquipChooseView extends PopupView {
  readonly #grid = new TargetGrid();

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.equipment) + i18n(Text.replace));
    this.labDes.text = i18n(Text.choose);
    this.btnConfirm.label = i18n(Text.confirm);
    this.btnConfirm.onclick = () => this.#confirm();
    this.grpChoose.addChild(this.#grid);
  }

  override open({ currEquipId }: { currEquipId: number } = { currEquipId: 0 }): void {
    super.open();
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#grid.setData(services.equipView.getReplaceAfterEquipment(currEquipId).map((id) => ({ i: String(id), id: String(id), c: '1' })));
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#grid.setChooseId(undefined);
  }

  #choose({ data }: { data?: unknown }) {
    this.#grid.setChooseId(String((data as ItemTap).data.id));
  }

  #confirm() {
    const { theChooseId } = this.#grid;
    if (theChooseId) EventMgr.inst.event(GameEvent.EQUIP_REPLACE_CALLBACK, { id: Number(theChooseId) });
    this.closeWidget();
  }
}
