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

const PLACES = [{ x: 273, y: 176 }, { x: 445, y: 176 }, { x: 322, y: 322 }, { x: 483, y: 322 }];

/** On the edge of the round picture. */
const DOT = { top: 2, right: 22 };

export interface PromoteMainView extends Skins.PromoteMainViewSkin {}

/** The menu of the promotion. */
@UIDef(['skins.PromoteMainViewSkin', 'skins.PromoteItemSkin'], 'UI_Popup_Top')
export class PromoteMainView extends PopupView {
  override open(): void {
    super.open();
    const entries = PromoteViewModel.getInst().iconShowList.slice(0, PLACES.length);
    this.grpItems.removeChildren();
    entries.forEach((entry, place) => this.grpItems.addChild(Object.assign(new PromoteItem(entry), PLACES[place])));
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
