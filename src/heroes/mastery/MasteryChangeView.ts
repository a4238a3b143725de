/*
 * Lets the player spend an item to change the skill of the chosen mastery slot, and shows the old
 * skill, the new one and the target. The request goes through services.mastery, while the drawing
 * methods read the results back from the service and user.mastery rather than from the request.
 * The slot in mastery.pos must be chosen before the view opens. Opening creates an icon that
 * closing gives back.
 */
import { tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { MasteryConfig } from './MasteryConfig.ts';
import './SkillCard.ts';

const Text = { held: 7475, heldShort: 7474, changesLeft: 7502 } as const;
const ICON_SCALE = 0.34;

/** What a cost such as "1093:1" asks, and what the player has of it. */
export function costLine(cost: string) {
  // "1093:1" gives k = 1093 and v = 1: one piece of item 1093.
  const { k, v } = keyValues.str2kv1(cost);
  const isEnough = ItemUtils.isEnough(k, v);
  return tr1(isEnough ? Text.held : Text.heldShort, ItemConfig.getData(k)?.name, v, BigNumUtils.format(user.bag.getCount(k)));
}

/** Changes until the target is certain. */
export const changesLeft = () => Number(MasteryConfig.getInitValue('mustNum')) - user.mastery.changeNum;

export interface MasteryChangeView extends Skins.MasteryChangeViewSkin {}

/** Changes a slot's skill by chance, towards a target. */
@UIDef('skins.MasteryChangeViewSkin', 'UI_Popup_Top')
export class MasteryChangeView extends PopupView {
  #icon: CommIcon | undefined;

  protected override init(): void {
    super.init();
    this.btnTarget.addComponent(Click).trigger = () => openView('MasteryChooseView');
    // The cost is read at the tap and is the same entry that the icon and the cost line show.
    this.btnChange.addComponent(Click).trigger = () => services.mastery.changeMasteySkill(MasteryConfig.getInitValue('changeItem'));
  }

  override open(): void {
    super.open();
    const { k } = keyValues.str2kv1(MasteryConfig.getInitValue('changeItem'));
    // Made on each opening and released in close(), so the two must stay paired.
    this.#icon = this.grpIcon.addChild(CommIcon.create({ itemData: ItemConfig.getData(k) }));
    Object.assign(this.#icon, { scaleX: ICON_SCALE, scaleY: ICON_SCALE });
    this.drawSkills();
    this.drawTarget();
    // a change needs a target first
    if (services.mastery.islock() && user.mastery.animSkill <= 0) void openView('MasteryChooseView');
  }

  override close(): void {
    super.close();
    CommIcon.release(this.#icon);
    // Resets the service's skills, which outlive this view.
    services.mastery.setSkill(0, 0);
  }

  @observer protected drawSkills(): void {
    const { mastery } = services;
    const slot = mastery.getMasteryData(mastery.pos);
    if (!slot) return;
    // oldSkill is 0 as long as none has been noted; the slot's present skill stands in its place.
    this.cardOld.show(mastery.oldSkill || slot.s);
    this.cardNew.show(mastery.newSkill);
    // The hint fills the right side until there is a new skill to show.
    this.imgHint.visible = !mastery.newSkill;
    this.labCost.textFlow = costLine(MasteryConfig.getInitValue('changeItem'));
  }

  @observer protected drawTarget(): void {
    const { animSkill } = user.mastery;
    // A chosen skill counts as target only while islock() holds as well; otherwise the card gets 0
    // and the label is emptied.
    const hasTarget = services.mastery.islock() && animSkill > 0;
    this.cardTarget.show(hasTarget ? animSkill : 0);
    // With a mustNum of 30 and 12 changes made, 18 are left.
    this.labTarget.textFlow = hasTarget ? tr1(Text.changesLeft, '#E4E4E4', changesLeft()) : tr2('');
  }
}
