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

/** On tall phones the officer and the plates grow into the sky, up to so many times their size. His coat ends before the plates. */
const OFFICER = { x: -96, width: 580, height: 689, coat: 440, most: 1.15 };
const PLATE = { height: 124, gap: 14, most: 152, mostGap: 34 };
const SCREEN = { least: 1280, most: 1560 };

/** On the corner of the plate. */
const DOT = { top: -6, right: -4 };

export interface PromoteMainView extends Skins.PromoteMainViewSkin {}

/** The menu of the promotion. */
@UIDef(['skins.PromoteMainViewSkin', 'skins.PromoteItemSkin'], 'UI_Popup_Top')
export class PromoteMainView extends PopupView {
  override open(): void {
    super.open();
    const spare = Math.min(1, Math.max(0, (this.height - SCREEN.least) / (SCREEN.most - SCREEN.least)));
    const scale = 1 + spare * (OFFICER.most - 1);
    Object.assign(this.imgOfficer, { width: OFFICER.width * scale, height: OFFICER.height * scale, x: OFFICER.x - OFFICER.coat * (scale - 1) });
    Object.assign(this.grpItems.layout!, { gap: PLATE.gap + spare * (PLATE.mostGap - PLATE.gap) });
    this.grpItems.removeChildren();
    for (const entry of PromoteViewModel.getInst().iconShowList.slice(0, PLACES)) {
      this.grpItems.addChild(Object.assign(new PromoteItem(entry), { height: PLATE.height + spare * (PLATE.most - PLATE.height) }));
    }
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
