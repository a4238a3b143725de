import { route } from '../../core/route.ts';
import { closeView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const PLACES = 4;

/** On the corner of the plate. */
const DOT = { top: -6, right: -4 };

export interface PromoteMainView extends Skins.PromoteMainViewSkin {}

/** The menu of the promotion. */
@UIDef(['skins.PromoteMainViewSkin', 'skins.PromoteItemSkin'], 'UI_Popup_Top')
export class PromoteMainView extends PopupView {
  override open(): void {
    super.open();
    this.grpItems.removeChildren();
    for (const entry of PromoteViewModel.getInst().iconShowList.slice(0, PLACES)) this.grpItems.addChild(new PromoteItem(entry));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, PromoteViewModel.getInst().getModel());
  }
}

interface PromoteItem extends Skins.PromoteItemSkin {}

/** Leads to a page. */
class PromoteItem extends Component {
  constructor({ icon, font, linkId }: PromoteViewModel['iconShowList'][number]) {
    super();
    this.skinName = 'skins.PromoteItemSkin';
    this.icon.source = icon;
    this.font.source = font;
    this.addComponent(Click).trigger = () => {
      route(linkId);
      closeView('PromoteMainView');
    };
    Object.assign(this.addComponent(Reddot), DOT, { listener: () => REDS[linkId]?.(PromoteViewModel.getInst()) });
  }
}

/** By the route of the page. */
const REDS: Readonly<Record<number, (model: PromoteViewModel) => boolean>> = {
  8001: (model) => model.isShowSignRed,
  8002: (model) => model.isShowRechargeRed,
  8003: (model) => model.isShowSineleRed,
  8004: (model) => model.isShowDrawRed,
};
