/*
 * Shows the figure of the current event and lets a tap accept his surrender. Whether he can be
 * seen and tapped is asked of the view model and the event each time, so nothing is remembered
 * here.
 */
import { i18n } from '../../../core/i18n.ts';
import { AppearanceKind } from '../../../core/kinds/AppearanceKind.ts';
import { user } from '../../../core/user.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { MapFigure } from '../../../heroes/commander/MapFigure.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarUtils, type Obstacle } from './LegionWarUtils.ts';

const HAS_SURRENDERED = 2956;

export interface LegionWarSceneNpcItem extends Skins.LegionWarSceneNpcItemSkin {}

/** Somebody who hides on the land until a member walks into him. */
export class LegionWarSceneNpcItem extends MapFigure implements Obstacle {
  readonly isHidden = true;

  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneNpcItemSkin';
    this.heroGrp.addComponent(Click).trigger = () => {
      const war = LegionWarViewModel.getInst();
      // The request goes out only while the event is to be shown and its ac is not set; any later
      // tap just gets the message.
      if (war.hasShowEventVo && !user.legionWar.eventVo?.ac) return war.legionWarSuppender();
      return ToastUtils.showTipsDownToUp(i18n(HAS_SURRENDERED));
    };
  }

  protected override dataChanged(): void {
    const { eventVo } = user.legionWar;
    // Without an event to show he is left as he is.
    if (!eventVo || !LegionWarViewModel.getInst().hasShowEventVo) return;
    const model = LegionWarConfig.getLegionWarEventVo(eventVo.eid ?? 0)?.model;
    this.dress({ [AppearanceKind.SKIN]: model ?? 0 }, LegionWarUtils.playerConfig.scale);
  }

  protected override leftStage(): void {
    super.leftStage();
    // Leaving the stage takes the clothes off, and only dataChanged() puts them on again.
    this.undress();
  }
}
