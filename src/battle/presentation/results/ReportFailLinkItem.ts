import { route } from '../../../core/route.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { services } from '../../../core/services.ts';
import { goesOnFromFight } from '../../../core/wayBack.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { canRaise } from './canRaise.ts';
import type { FailLinkVo } from './ReportViewModel.ts';

export interface ReportFailLinkItem extends Skins.ReportFailLinkItemSkin {}

/** A tap leads to where the player grows stronger. */
export class ReportFailLinkItem extends ListRow<FailLinkVo> {
  comeBack: (() => unknown) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ReportFailLinkItemSkin';
  }

  protected override childrenCreated() {
    super.childrenCreated();
    // whoever shoots on in a lost fight hasn't read what lies there now
    this.taps = 'aside';
    this.addComponent(Click).trigger = () => this.onGo();
    this.addComponent(Reddot).listener = () => canRaise(this.data?.linkId);
  }

  protected override dataChanged() {
    this.imgLink.source = this.data?.imgStr;
  }

  private onGo() {
    if (App.SceneMgr.getCurrScene() !== SceneId.IDLE) services.reportPlayer.playComplete();
    const { comeBack } = this;
    const isAllowed = route(this.data.linkId);
    if (isAllowed && comeBack) goesOnFromFight(comeBack);
    return isAllowed;
  }
}
