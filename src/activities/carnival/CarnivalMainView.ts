import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { SingletonActivityBehavior } from '../framework/SingletonActivityBehavior.ts';
import type { CarnivalViewModel } from './CarnivalViewModel.ts';

const CarnivalPage = { CARNIVAL: 1, EXCHANGE: 2, CARNIVAL_GIFT: 3, FIGHT_RANK: 5 } as const;
const Text = { tasks: 1601, exchange: 1602, gifts: 1603, ranking: 1629 } as const;
const ALL = 4;

export interface CarnivalMainView extends Skins.SevencarnivalMainViewSkin {}

/** A carnival: its tasks, exchange, gifts and ranking. */
@UIDef('skins.SevencarnivalMainViewSkin', 'UI_Popup_Top')
export abstract class CarnivalMainView extends TabbedView {
  protected abstract readonly model: CarnivalViewModel;
  protected abstract readonly views: Record<'tasks' | 'exchange' | 'gifts' | 'ranking', FragmentClass>;

  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.addComponent(SingletonActivityBehavior);
    const { model, views } = this;
    const { reds } = model.getModel();
    this.setPages(this.tabButton, [
      { id: CarnivalPage.CARNIVAL, name: i18n(Text.tasks), page: views.tasks, isRed: () => reds.integralReddot || reds.allTaskReddot },
      { id: CarnivalPage.EXCHANGE, name: i18n(Text.exchange), page: views.exchange },
      { id: CarnivalPage.CARNIVAL_GIFT, name: i18n(Text.gifts), page: views.gifts, isRed: () => reds.dayWelfareReddot || reds.giftReddot },
      { id: CarnivalPage.FIGHT_RANK, name: i18n(Text.ranking), page: views.ranking },
    ], ALL);
  }

  override open(): void {
    super.open();
    this.setHelp(() => ({ desc: this.model.config?.rule ?? '' }));
    this.model.updateCurrTaskDay();
    this.pages.open(CarnivalPage.CARNIVAL);
  }
}
