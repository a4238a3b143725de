import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { GridChoiceView, TargetGrid } from '../../bag/GridChoiceView.ts';

const Text = { choose: 899, confirm: 4 } as const;

export interface EquipChooseView extends Skins.EquipChooseSkin {}

/** What a piece is to be turned into. */
@UIDef(['skins.EquipChooseSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class EquipChooseView extends GridChoiceView {
  protected readonly grid = new TargetGrid();

  protected override init(): void {
    super.init();
    this.labDes.text = i18n(Text.choose);
    this.btnConfirm.label = i18n(Text.confirm);
    this.btnConfirm.onclick = () => this.confirm();
    this.grpChoose.addChild(this.grid);
  }

  override open({ currEquipId }: { currEquipId: number } = { currEquipId: 0 }): void {
    super.open();
    this.showChoices(services.equipView.getReplaceAfterEquipment(currEquipId));
  }

  protected override take(id: number): void {
    EventMgr.inst.event(GameEvent.EQUIP_REPLACE_CALLBACK, { id });
  }
}
