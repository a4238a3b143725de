import { i18n, tr1 } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';
import type { MoraleRow } from '../levels/tables.ts';

const Text = {
  tips: 163, morale: 164, attack: 188, life: 97, bonus: 167, current: 168, andMore: 2575,
} as const;

export interface MoraleView extends Skins.MoraleSkin {}

/** What morale does for the army. */
@UIDef(['skins.MoraleSkin', 'skins.MoraleItemSkin'], 'UI_Popup_Top')
export class MoraleView extends PopupView {
  readonly #model = IdleViewModel.getInst();

  protected override init(): void {
    super.init();
    this.labTips.textFlow = tr1(Text.tips);
    this.labT1.text = i18n(Text.morale);
    this.labT2.text = i18n(Text.attack);
    this.labT3.text = i18n(Text.life);
    this.grpList.addComponent(ListBind).initialize({
      render: MoraleItemRenderer, renderSkin: 'skins.MoraleItemSkin', layout: new VerticalLayout({ gap: 4 }),
    }).setListData(this.#model.moraleConfigs);
  }

  @observer protected drawMorale(): void {
    const { getMoraleAdd, curMorale, maxMorale } = this.#model;
    this.labT4.textFlow = tr1(Text.bonus, ...this.#model.moraleWords(getMoraleAdd));
    this.labT5.textFlow = tr1(Text.current, curMorale, maxMorale);
  }
}

interface MoraleItemRenderer extends Skins.MoraleItemSkin {}

class MoraleItemRenderer extends ListRow<MoraleRow> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { region, attack, life } = this.data;
    const band = String(region).split(',');
    const { getMoraleAdd, moraleRate } = IdleViewModel.getInst();
    this.imgNow.visible = getMoraleAdd === this.data;
    this.lab1.text = band.length > 1 ? band.join('-') : i18n(Text.andMore, region);
    this.lab2.text = moraleRate(attack);
    this.lab3.text = moraleRate(life);
  }
}
