/*
 * Fills a popup with one piece of equipment: its base attributes, its growth and the bonuses of
 * its suit. `init` makes the member icons and wires the buttons once; the handlers read the piece
 * that `open` has stored, so a piece must be there before a click. `open` settles the mode, then
 * draws buttons, piece and suit in that order. The drawing methods run from `open` alone, so
 * growth that changes meanwhile is not redrawn by this class until the popup is opened again with
 * the piece.
 */
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { Attribute } from '../../core/values/Attribute.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconBehavior } from '../../ui/icons/CommIconBehavior.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { EquipConfig } from './EquipConfig.ts';
import { EquipSuit, membersOf } from './EquipSuit.ts';
import { _YELLOW_LIGHT, INACTIVE, SPACER, valueStyle } from './EquipViewModel.ts';
import type { EquipVo } from './EquipVo.ts';

const WEAR = 20011;
const REPLACE = 20013;
/**
 * Both the number of icons that `init` makes and the cut applied to a suit's members, so that
 * `getIcon` is never asked for a place beyond the last icon.
 */
const MEMBERS = 4;
/**
 * Each count is also the end of a column name, `suitattr2` to `suitattr4`, so a further count
 * needs a column to match.
 */
const COUNTS = [2, 3, 4] as const;
const Text = {
  show: 881, buttons: 892, replace: 897, attribute: 212, members: 890, stars: 891, smelt: 907, ofStars: 937, noStars: 927, ofSmelt: 889, noSmelt: 928,
} as const;

/**
 * Merges with the class below, which gives the skin's parts their types without declaring them as
 * fields that would start out undefined.
 */
export interface EquipmentDetailView extends Skins.EquipDetailSkin {}

/** All about one piece. Opened from where it is worn, it is also changed here. */
@UIDef('skins.EquipDetailSkin', 'UI_Popup_Top')
export class EquipmentDetailView extends PopupView {
  mode: 'opt' | 'watch' = 'watch';
  #piece!: EquipVo;
  #members!: CommIconBehavior;

  protected override init(): void {
    super.init();
    this.#members = this.addComponent(CommIconBehavior).init(MEMBERS);
    for (const icon of this.#members.icons) this.grpMembers.addChild(icon);
    // One text carries both labels, parted by a bar: the first goes to the change button, the
    // second to the take-off button. Translations must keep that order.
    [this.btnChange.label, this.btnOff.label] = i18n(Text.buttons).split('|');
    this.btnReplace.label = i18n(Text.replace);
    this.btnShow.label = i18n(Text.show);
    // The handlers look up `#piece` when clicked, not when wired, so one wiring serves whichever
    // piece was opened last.
    this.btnChange.onclick = () => this.#leave(() => route(WEAR, { hid: this.#piece.hid, epos: this.#piece.epos }));
    this.btnOff.onclick = () => this.#leave(() => user.equip.takeOff(this.#piece.uid));
    this.btnReplace.onclick = () => this.#leave(() => route(REPLACE, { equip: this.#piece }));
    this.btnShow.onclick = () => this.#leave(() => user.equip.show(this.#piece.uid));
  }

  override open({ from, equipVo }: { from?: string; equipVo?: EquipVo } = {}): void {
    super.open();
    if (!equipVo) return;
    this.#piece = equipVo;
    this.mode = from === GameEvent.FROM_EQUIP_BUILD ? 'opt' : 'watch';
    // Stopped before the position is set to 0, so that a scroll still running does not carry the
    // new piece away from the top.
    this.scroller.stopAnimation();
    this.grpContent.scrollV = 0;
    this.#drawButtons(equipVo);
    this.#drawPiece(equipVo);
    this.#drawSuit(equipVo);
  }

  #leave(action: () => unknown) {
    // The action runs before the popup closes, and its result is not awaited: a request may still
    // be under way when the popup is gone. If the action throws at once, the popup stays open.
    const result = action();
    this.closeWidget();
    return result;
  }

  #drawButtons(piece: EquipVo) {
    // The mode alone is not enough: the buttons act on a piece by its uid, so the player must hold
    // it too.
    const isOwn = this.mode === 'opt' && user.equip.of(piece.uid) !== undefined;
    // what each piece has lies in the middle, at the same place for all
    this.btnReplace.visible = piece.isCanReplace;
    this.btnShow.visible = piece.isCanShow;
    this.grpButtons.visible = this.grpButtons.inLayout = isOwn;
    // With the buttons shown the scroller ends 116 above the bottom, without them 24, which gives
    // the text 92 more.
    this.scroller.bottom = isOwn ? 116 : 24;
  }

  #drawPiece(piece: EquipVo) {
    const { config } = piece;
    const { equipView } = services;
    ColorUtils.setTextItemColor(this.labName, config);
    this.labDes.text = config.description;
    this.grpIcon.show({ itemData: config, isClick: false, extra: piece.createItemIconExtra() });
    // These come from the table row alone. What the levels add is not in them, unlike in
    // `levelAttr` of the piece.
    const base = Attribute.attribute(config.attribute).map(([name, value]) => i18n(Text.attribute, name, _YELLOW_LIGHT, value));
    this.labBase.textFlow = StringUtils.formatTextFlow(base.join(SPACER));
    this.labStrong.textFlow = equipView.strongTextflow(piece);
    const star = equipView.starTextflow(piece);
    this.labStar.textFlow = star.flow;
    this.grpStar.visible = this.grpStar.inLayout = piece.isCanStar;
    const smelt = equipView.smeltTextflow(piece);
    this.labSmelt.textFlow = smelt.flow;
    this.grpSmelt.visible = this.grpSmelt.inLayout = piece.isCanSmelt;
  }

  #drawSuit({ config, hid }: EquipVo) {
    const suit = EquipSuit.getSuit(config.equipsuitid);
    // Set before the early return, or a piece without a suit would still show the suit of the
    // piece before it.
    this.grpSuit.visible = this.grpSuit.inLayout = suit !== undefined;
    if (!suit) return;
    ColorUtils.setTextItemColor(this.labSuitName, suit);
    membersOf(suit).slice(0, MEMBERS).forEach((id, place) => {
      const icon = this.#members.getIcon(place);
      icon.updatData({ itemData: EquipConfig.of(id), isClick: false });
      // A member is grey when nobody wears the shown piece, or when its wearer does not wear that
      // member. The first test also keeps `isWearSuit` from being asked without a hero.
      UIUtils.setGrayFilter(icon, !hid || !EquipSuit.isWearSuit(hid, id));
    });
    const worn = hid ? EquipSuit.countWorn(hid, suit.equipsuitid) : 0;
    // The bonuses add up by count: with 3 members worn, those for 2 and 3 are lit and the one for
    // 4 stays grey. Without a wearer the count is 0 and all are grey.
    this.labSuit.textFlow = lines(COUNTS.map((count) =>
      line(i18n(Text.members, count), attributes(suit[`suitattr${count}`]), worn >= count)));
    const stars = EquipSuit.getStarSuits(suit.equipsuitid) ?? [];
    this.labStarSuit.textFlow = stars.length
      ? lines(stars.map((row) => line(i18n(Text.stars, row.starlevel), row.starattrdesc, Boolean(hid) && EquipSuit.isActiveStarSuit(hid!, row.id))))
      : [{ text: i18n(Text.ofStars) + i18n(Text.noStars) }];
    const smelts = EquipSuit.getSmeltSuits(suit.equipsuitid);
    this.labSmeltSuit.textFlow = smelts.length
      ? lines(smelts.map((row) =>
        line(i18n(Text.smelt, `+${row.smeltlevel}`), attributes(row.smeltattr), Boolean(hid) && EquipSuit.isActiveSmetlSuit(hid!, row))))
      : [{ text: i18n(Text.ofSmelt) + i18n(Text.noSmelt) }];
  }
}

const attributes = (list: string) => Attribute.attribute(list).map(([name, value]) => `${name}+${value}`).join('  ');

/** A bonus of a suit: grey until it works. */
const line = (name: string, gain: string, isActive: boolean): TextFlow =>
  [{ text: `${name}:\t${gain}`, style: isActive ? valueStyle : INACTIVE }];

/**
 * The line break goes before each flow but the first, so there is none at the end: three flows of
 * one part each become five parts.
 */
const lines = (all: readonly TextFlow[]): TextFlow => all.flatMap((flow, place) => (place ? [{ text: '\n' }, ...flow] : flow));
