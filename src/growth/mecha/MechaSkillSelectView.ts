import { EventMgr } from '../../boot/EventMgr.ts';
import { observable } from 'mobx';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { BoxChooseWidget, type ChooseEntry } from '../../inventory/bag/BoxChooseWidget.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = { use: 407, held: 2031, none: 22901, known: 2033 } as const;

export interface MechaSkillSelectView extends Skins.MechaSkillSelectViewSkin {}

/** The skill books in the bag: each teaches its talent. */
@UIDef(['skins.MechaSkillSelectViewSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class MechaSkillSelectView extends PopupView {
  @observable accessor selectId: string | undefined;
  readonly #model = MechaViewModel.getInst();
  readonly #grid = new BoxChooseWidget();
  #mecha = 0;
  /** As they were when the window opened. */
  #books: ReturnType<MechaViewModel['getSkillChooseBox']> = [];

  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.use);
    this.btn.onclick = () => this.#use();
    this.itemGrp.addChild(this.#grid);
  }

  override open(mecha: number): void {
    super.open();
    this.#mecha = mecha;
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    const books = (this.#books = this.#model.getSkillChooseBox());
    this.#grid.setData(books.map(({ i, id, c }) => ({ i: String(i), id: String(id), c })));
    this.hasGrp.visible = books.length > 0;
    if (books.length) {
      this.noneGrp.hide();
      this.#select('0');
    } else this.noneGrp.show(i18n(Text.none));
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#select(undefined);
  }

  @observer protected drawBook(): void {
    const book = this.#book;
    if (!book) return;
    const { id, c } = book;
    const itemData = ItemConfig.getData(id)!;
    ColorUtils.setTextColorByQuality(this.labName, itemData.name, itemData.quality);
    this.labDes.text = itemData.desc ?? '';
    this.labCount.textFlow = tr1(Text.held, '#E3D8BC', BigNumUtils.format(c));
    this.grpIcon.show({ itemData, isBottom: false });
  }

  get #book() {
    return this.#books.find(({ i }) => String(i) === this.selectId);
  }

  #choose({ data }: { data?: unknown }) {
    this.#select((data as { totalData: ChooseEntry }).totalData.id);
  }

  #select(id: string | undefined) {
    this.selectId = id;
    this.#grid.setChooseId(id);
  }

  #use() {
    const book = this.#book;
    if (!book) return undefined;
    const baseVo = ItemConfig.getData(book.id)!;
    if (baseVo.param) {
      void openView('MechaSkillSelectBoxView', { mid: this.#mecha, baseVo });
      this.closeWidget();
    } else if (this.#model.canUseSkillBook(this.#mecha, book.id)) {
      return this.#model.teach(this.#mecha, book.id, () => this.#model.mechaUseSkillBook(this.#mecha, book.id));
    } else ToastUtils.show(Text.known);
    return undefined;
  }
}
