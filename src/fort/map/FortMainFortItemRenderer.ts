/*
 * Shows the keep in the middle of a fort and wires its shop, friends and training buttons. Owner
 * names arrive as data from FortMapView, whereas the shop's visibility and the training lock
 * follow observed state through updateBtns. The red dots depend on both, on flags of the fort
 * service and on whether the fort is the player's own, so they are asked again when the data
 * changes.
 */
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { showOwner } from './showOwner.ts';

/**
 * The shop is reached by this route, with the system number passed along as sysId.
 */
export const FORT_SHOP = { route: 20008, system: 5001 } as const;
const OPENS_AT = 1936;
/** At the corners of their signs. */
const DOTS = { friend: { top: 80, right: 11 }, camp: { top: 124, right: 50 } };

/**
 * For the own fort, name is a fixed caption and legionName is empty. For a visited fort both come
 * from its owner's record and are empty until that arrives.
 */
export interface FortMainFortData {
  isMe: boolean;
  name: string;
  legionName: string;
}

export interface FortMainFortItemRenderer extends Skins.FortMainFortItemRendererSkin {}

/** Opens the training camp, or tells from which level on. */
export function openTraining(): void {
  // The lock is checked at the time of the tap, so callers need not know whether the camp is open.
  const { isCampOpen, isCampOpenNeed } = services.fort;
  if (isCampOpen) void openView('FortTrainPopView');
  else ToastUtils.showTipsDownToUp(i18n(OPENS_AT, isCampOpenNeed));
}

/** The keep with what belongs to it: the shop, the radio that calls friends, and the yard where heroes train. */
export class FortMainFortItemRenderer extends ListRow<FortMainFortData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnShop.addComponent(Click).trigger = () => route(FORT_SHOP.route, { sysId: FORT_SHOP.system });
    this.btnFriend.addComponent(Click).trigger = () => openView('FortFriendMainPopView');
    // The lock's cover gets the same handler as the button, so a tap that lands on it still tells
    // the player from which level on the camp opens.
    for (const button of [this.btnTrainCamp, this.rectTrainLock]) button.addComponent(Click).trigger = openTraining;
    this.rectTrainLock.mask = this.imgTrainCampMask;
    // The listener may be asked before the row has data, hence the optional access; without data
    // there is no dot.
    Object.assign(this.btnFriend.addComponent(Reddot), DOTS.friend, { listener: () => services.fort.helpFriendRed && this.data?.isMe });
    Object.assign(this.btnTrainCamp.addComponent(Reddot), DOTS.camp, { listener: () => services.fort.isTrainRed && this.data?.isMe });
    this.addComponent(ObserverBehavior);
  }

  protected override dataChanged(): void {
    const { isMe, name, legionName } = this.data;
    this.touchEnabled = this.touchChildren = isMe;
    // Names are escaped because players choose them, and markup in them must show as plain
    // characters.
    showOwner(this, escapeMarkup(name), escapeMarkup(legionName));
    for (const button of [this.btnFriend, this.btnTrainCamp]) button.getComponent(Reddot)?.redUpdate();
  }

  @observer protected updateBtns(): void {
    this.btnShop.visible = platform.checkFuncON(FunctionID.FORT_SHOP);
    this.rectTrainLock.visible = this.imgTrainLock.visible = !services.fort.isCampOpen;
  }
}
