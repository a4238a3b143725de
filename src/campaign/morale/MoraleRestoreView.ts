import { i18n, tr1 } from '../../core/i18n.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { IconRows } from '../income/IconRows.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';

const Text = { title: 1693, about: 799, spoils: 794, cancel: 3, price: 170, current: 171, tooLittle: 102, after: 829 } as const;
const HIGHLIGHT = '#f7c65a';

export interface MoraleRestoreView extends Skins.MoraleRestoreSkin {}

/** Spends morale for spoils of the level being fought. */
@UIDef(['skins.MoraleRestoreSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class MoraleRestoreView extends PopupView {
  readonly #model = IdleViewModel.getInst();
  #awards: IconRows | undefined;

  protected override init(): void {
    super.init();
    this.labT3.text = i18n(Text.about);
    this.labT2.text = i18n(Text.spoils);
    this.btnSure.label = i18n(Text.title);
    this.btnCancel.label = i18n(Text.cancel);
    this.closesBy(this.btnCancel);
    this.btnSure.addComponent(Click).trigger = () => this.#confirm();
    takeTurns(this.btnSure, this.btnCancel);
    this.maxMin.onChange = (count) => this.#tell(count);
    this.#awards = new IconRows(this.grpAward);
  }

  override open(): void {
    super.open();
    this.#awards!.show((this.#model.getRestoreAward() ?? []).map(({ id, c }) => ({ k: id, v: c })));
    this.maxMin.max = this.#most;
    this.maxMin.changeNum(1);
  }

  override destroy(): void {
    this.#awards?.clear();
    super.destroy();
  }

  get #most() {
    return Math.max(1, this.#model.getMaxRestoreTimes());
  }

  /** What it costs: the army fights the worse for it. */
  #tell(count: number) {
    const { curMorale, getMoraleAdd, retrieveReward } = this.#model;
    const price = this.#model.computedMoraleRestorePrice(count);
    this.labT1.textFlow = tr1(Text.price, count, price);
    const isEnough = count <= this.#model.getMaxRestoreTimes();
    this.labT4.textFlow = tr1(Text.current, curMorale, isEnough ? HIGHLIGHT : TextColor._RED);
    // what holds morale helps
    this.btnSure.isOff = !isEnough && !ItemUtils.isEnough(retrieveReward.k, 1);
    const after = user.levels.getMoraleConfig(Math.max(0, curMorale - price)) ?? getMoraleAdd;
    // a weak army isn't well when it gets no weaker
    const usual = { attack: Math.max(1, Number(getMoraleAdd.attack)), life: Math.max(1, Number(getMoraleAdd.life)) };
    this.labT5.textFlow = tr1(Text.after, ...this.#model.moraleWords(after, usual), ...this.#model.moraleWords(getMoraleAdd));
  }

  @observer protected drawMorale(): void {
    this.maxMin.max = this.#most;
    this.#tell(this.maxMin.getInput());
  }

  #confirm() {
    const count = this.maxMin.getInput();
    if (count <= this.#model.getMaxRestoreTimes()) {
      return user.levels.requestRestore(count, () => this.maxMin.changeNum(1));
    }
    if (ItemUtils.isEnough(this.#model.retrieveReward.k, 1)) this.#model.useMorale();
    else ToastUtils.showTipsDownToUp(i18n(Text.tooLittle));
    return undefined;
  }
}
