import { i18n, tr1 } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';

const Text = {
  about: 2569, now: 2570, fatigue: 2571, attack: 2572, hp: 2573, hurt: 2574, from: 2575, percent: 1909,
} as const;

interface Row extends Pick<Tables['bravetrial_fatigue'], 'region' | 'attack' | 'hp' | 'beardamage'> {
  isBottom: boolean;
}

export interface BraveTrialsFatigueView extends Skins.BraveTrialsFatigueSkin {}

/** What fatigue does to the army. */
@UIDef(['skins.BraveTrialsFatigueSkin', 'skins.BraveTrialsFatigueRendererSkin'], 'UI_Popup_Top')
export class BraveTrialsFatigueView extends PopupView {
  #list!: ListBind<BraveTrialsFatigueRenderer>;

  protected override init(): void {
    super.init();
    this.labFatigue.text = i18n(Text.fatigue);
    this.labAttack.text = i18n(Text.attack);
    this.labHp.text = i18n(Text.hp);
    this.labHurt.text = i18n(Text.hurt);
    this.labTips.textFlow = tr1(Text.about);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: BraveTrialsFatigueRenderer, renderSkin: 'skins.BraveTrialsFatigueRendererSkin', layout: new VerticalLayout({ gap: 6 }),
    });
  }

  override open(): void {
    super.open();
    const rows = BraveTrialsConfig.fatigueData;
    this.#list.setListData(rows.map((row, place): Row => ({ ...row, isBottom: place === rows.length - 1 })));
  }

  @observer protected updateAttribute(): void {
    const { f } = BraveTrialsModel.getInstance().data;
    const { a, h, b } = BraveTrialsViewModel.getInstance().getFatiguePercentage(f);
    this.labCurr.textFlow = tr1(Text.now, f, a, h, b);
  }
}

interface BraveTrialsFatigueRenderer extends Skins.BraveTrialsFatigueRendererSkin {}

class BraveTrialsFatigueRenderer extends ListRow<Row | undefined> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { region, attack, hp, beardamage, isBottom } = this.data;
    this.labRegion.text = isBottom ? i18n(Text.from, region.split(',')[0]) : region.replace(',', '-');
    const columns = [[this.labAttack, attack], [this.labHp, hp], [this.labHurt, beardamage]] as const;
    for (const [label, factor] of columns) label.text = i18n(Text.percent, BraveTrialsViewModel.getInstance().getValuePercentage(factor));
  }
}
