import { i18n } from '../../core/i18n.ts';
import { BraveTrialsInfoKind } from '../../core/kinds/featureKinds.ts';
import { byTheWay } from '../../core/socket.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsFight } from './BraveTrialsFight.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';
import { getFragmentCtor } from './pages.ts';

const { STAGE, RANK } = BraveTrialsInfoKind;

export interface BraveTrialsMainView extends Skins.BraveTrialsMainSkin {}

/** The climb: the road with what it brings, and the milestones of the whole server. */
@UIDef(
  ['skins.BraveTrialsMainSkin', 'skins.BraveTrialsRankSkin', 'skins.BraveTrialsStageSkin', 'skins.BraveLevelIconItemSkin', 'skins.BraveWarReportItemSkin'],
  'UI_Main_Top',
)
export class BraveTrialsMainView extends TabbedView {
  readonly #model = BraveTrialsModel.getInstance();

  override getContainer() {
    return this.grpView;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(BraveTrialsConfig.getInit().rule) });
    const isRed = { [RANK]: () => this.#model.passReddot };
    this.setPages(this.tabView, BraveTrialsViewModel.getInstance().tabViewDatas.map(({ id, name }) => (
      { id, name, page: getFragmentCtor(id)!, isRed: (isRed as Record<number, () => boolean>)[id] }
    )));
  }

  override open(): void {
    super.open();
    // what fails is told by the line itself; the last record stands
    void this.#model.openViewData();
    // before the road opens: its skirmish goes by these settings
    BraveTrialsFight.getInstance().init();
    this.pages.open(STAGE);
  }

  /** Asked at each second of idle time. */
  @observer protected updateProfit(): void {
    if (this.#model.data.isUpdateProfit) byTheWay(() => this.#model.profitRefresh());
  }
}
