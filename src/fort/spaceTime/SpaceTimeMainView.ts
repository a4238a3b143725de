import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { SpaceTimeChatView } from './SpaceTimeChatView.ts';
import { SpaceTimeConfig } from './SpaceTimeConfig.ts';
import { SpaceTimeAtkRankView, SpaceTimeHurtRankView } from './SpaceTimeHurtRankView.ts';
import { SpaceTimeView } from './SpaceTimeView.ts';

/** Until the window has grown over the whole screen. */
const STANDS_MS = 600;
/** How dark the pit is behind words. */
const DIM = 0.62;
const SYSTEM = 55;
const Text = { notOpen: 2543 } as const;
const Tab = { boss: 0, chat: 1, damage: 2, challenges: 3 } as const;
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [Tab.boss]: SpaceTimeView, [Tab.chat]: SpaceTimeChatView, [Tab.damage]: SpaceTimeHurtRankView, [Tab.challenges]: SpaceTimeAtkRankView,
};

export interface SpaceTimeMainView extends Skins.SpaceTimeMainViewSkin {}

/** The world boss, what is said of him, and who has done most to him. */
@UIDef('skins.SpaceTimeMainViewSkin', Layer.UI_Main_Top)
export class SpaceTimeMainView extends PopupView {
  override getContainer(): Group {
    return this.contentGrp;
  }

  getFragmentCtor = (id: number): FragmentClass => PAGES[id];

  protected override init(): void {
    super.init();
    this.setHelp({ desc: SpaceTimeConfig.getInitValue('rule') });
  }

  override open(): void {
    super.open();
    user.open.visit(SYSTEM);
    App.TimerMgr.doTimer(STANDS_MS, 1, this.#hideScene, this);
    const { btnTabDatas, curIndex } = services.spaceTime;
    this.getTransaction().setStackSize(1);
    this.getTransaction().push(btnTabDatas.map(({ id }) => id), this.getFragmentCtor);
    this.tabView.checkSuccess = (index) => this.checkChangeView(index);
    openTabs(this, this.tabView, btnTabDatas, this.tabView.width, curIndex);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.#showScene();
    this.getTransaction().hide(this.tabView.currentId ?? Tab.boss);
    this.tabView.dispose();
    services.spaceTime.clearData();
  }

  /** A fight's report takes it off without closing it, and plays in the scene. */
  protected override leftStage(): void {
    super.leftStage();
    this.#showScene();
  }

  /** The battle below goes on, but nobody sees it: weak phones have enough to draw here. */
  #hideScene() {
    drawScene(false);
  }

  #showScene() {
    App.TimerMgr.remove(this.#hideScene, this);
    drawScene(true);
  }

  selectView(index: number): void {
    this.tabView.onButtonClick(index);
  }

  /** Before the event one can talk, after it one can see who has done what. */
  checkChangeView(index: number): boolean {
    const { isStateOpen, isStatePrepare } = services.spaceTime;
    const isOpen = index === Tab.boss || isStateOpen || (index === Tab.chat) === isStatePrepare;
    if (!isOpen) ToastUtils.show(Text.notOpen);
    return isOpen;
  }

  @observer protected changeView(): void {
    const { currentId } = this.tabView;
    if (currentId === undefined) return;
    this.rectDim.fillAlpha = currentId === Tab.boss ? 0 : DIM;
    services.spaceTime.setTargetIndex(currentId);
    this.getTransaction().show(currentId);
  }
}

function drawScene(isSeen: boolean) {
  const scene = LayerMgr.getLayer(Layer.Fight);
  if (scene) scene.visible = isSeen;
}
