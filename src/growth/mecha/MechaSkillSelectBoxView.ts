import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { BoxChooseWidget, type ChooseEntry } from '../../inventory/bag/BoxChooseWidget.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = { use: 2027, none: 2032, known: 2033 } as const;

interface Opening {
  mid: number;
  baseVo: ItemRow;
}

export interface MechaSkillSelectBoxView extends Skins.MechaSkillSelectBoxViewSkin {}

/** A box of skill books, one of which the mecha learns at once. */
@UIDef(['skins.MechaSkillSelectBoxViewSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class MechaSkillSelectBoxView extends PopupView {
  readonly #grid = new BoxChooseWidget();

  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.use);
    this.itemGrp.addChild(this.#grid);
  }

  override open(opening: Opening): void {
    super.open();
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#grid.setData(MechaViewModel.getInst().parseMultChooseBox(opening.baseVo));
    this.btn.onclick = () => this.#use(opening);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#grid.setChooseId(undefined);
  }

  #choose({ data }: { data?: unknown }) {
    this.#grid.setChooseId((data as { totalData: ChooseEntry }).totalData.id);
  }

  #use({ mid, baseVo }: Opening) {
    const model = MechaViewModel.getInst();
    const choice = this.#grid.theChooseId;
    const book = Number(model.parseMultChooseBox(baseVo).find(({ i }) => i === choice)?.id);
    if (!book) ToastUtils.show(Text.none);
    else if (!model.canUseSkillBook(mid, book)) ToastUtils.show(Text.known);
    else return model.teach(mid, book, () => Promise.all([user.bag.useItemRequest(baseVo.id, 1, choice), model.mechaUseSkillBook(mid, book)]));
    return undefined;
  }
}
