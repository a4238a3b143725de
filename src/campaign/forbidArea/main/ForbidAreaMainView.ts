import { tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { DateUtils } from '../../../core/values/DateUtils.ts';
import { observer } from '../../../engine/state.ts';
import { closeView } from '../../../core/views.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import '../../../ui/hero/HeroFigure.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { ForbidAreaConfig } from '../ForbidAreaConfig.ts';
import { ForbidMainTab } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { ForbidExchangeView } from './ForbidExchangeView.ts';
import { ForbidSupplyView } from './ForbidSupplyView.ts';
import { ForbidTaskView } from './ForbidTaskView.ts';
import { ForbidTrainView, stagesHeight } from './ForbidTrainView.ts';

const SYSTEM = 42;
const Text = { remaining: 2752 } as const;
/** Windows over this one, where nothing can be done any more once the area has closed. */
const ABOVE = [
  'ForBidEmyTroopView', 'ForbidBattleMainView', 'ForbidChangeBattleView', 'ForbidBossView', 'ForbidFullSeverChallView', 'ForbidHurtRankMainView',
] as const;
/** Pages that stay loaded. */
const KEPT = 4;
/** Where the scene ends above a full list, and its figure stands. */
const SCENE = { bottom: 860, foot: 14, scale: 0.45, growth: 0.0006 };
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [ForbidMainTab.TARIN]: ForbidTrainView, [ForbidMainTab.TASK]: ForbidTaskView,
  [ForbidMainTab.SUPPLY]: ForbidSupplyView, [ForbidMainTab.EXCHANGE]: ForbidExchangeView,
};
const getFragmentCtor = (tab: number) => PAGES[tab];

export interface ForbidAreaMainView extends Skins.ForbidAreaMainSkin {}

/** The forbidden area while it is open: stages, tasks, supplies, and what its medals buy. */
@UIDef('skins.ForbidAreaMainSkin', 'UI_Main_Top')
export class ForbidAreaMainView extends TabbedView {
  readonly #model = ForbidAreaViewModel.getInst();

  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: ForbidAreaConfig.getInitValue('rule') });
    this.setPages(this.tabView, this.#model.forbidAreaTabData.map((tab) => ({
      ...tab, page: getFragmentCtor(tab.id), isRed: () => this.#model.forbidAreaTabReds[tab.id],
    })), KEPT);
  }

  override open(): void {
    super.open();
    user.open.visit(SYSTEM);
    this.figure.show(user.forbidArea.serBossVo?.mr);
    this.pages.open();
  }

  /** When few stages are left, the wasteland takes their room and its master comes closer. */
  @observer protected drawScene(): void {
    const { length } = this.#model.customDatas;
    const free = length && this.tabView.currentId === ForbidMainTab.TARIN ? stagesHeight(Infinity) - stagesHeight(length) : 0;
    const bottom = SCENE.bottom - free;
    const scale = SCENE.scale + free * SCENE.growth;
    this.frame.endScene(bottom);
    this.imgFade.bottom = bottom;
    Object.assign(this.figure, { bottom: bottom - SCENE.foot, scaleX: scale, scaleY: scale });
  }

  @observer protected drawTime(): void {
    const { remaT } = user.forbidArea;
    if (remaT === undefined) return;
    this.labRemaT.textFlow = tr1(Text.remaining, DateUtils.formatByType(remaT, 7));
    if (remaT > 0) return;
    for (const name of ABOVE) closeView(name);
    this.closeWidget();
  }
}
