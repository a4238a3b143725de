/*
 * Fills a popup with one skill's name, picture, worked-out effect and uses left, then follows its
 * cooldown. Opening stores the id and forgets the last cooldown before anything is shown, because
 * the cooldown step reads both. The popup closes by itself once a cooldown it has seen running is
 * over and uses remain; a touch outside closes it too and is handed on to the battle view.
 */
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { format, i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { viewOf } from '../../core/views.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { host } from '../simulation/BattleHost.ts';
import { CharacterSkill } from '../simulation/lead/CharacterSkill.ts';

const COOLING_DOWN = 191;
const USES_LEFT = 192;
const OPENS_AT = 198;

export interface SkillDetailView extends Skins.SkillDetailViewSkin {}

/** One skill of the lead character: what it does, and when it may be cast. */
@UIDef('skins.SkillDetailViewSkin', Layer.UI_Popup_Top)
export class SkillDetailView extends PopupView {
  private skillId = 0;
  private wasCooling = false;

  protected override init() {
  }

  override open(skillId: number) {
    this.skillId = skillId;
    // A true left from an earlier opening would close the popup at once for a skill that is ready
    // and has uses left.
    this.wasCooling = false;
    super.open(skillId);
    const { levels } = host;
    const row = TableReader.row('avatar_skill', skillId)!;
    this.labSkillName.text = row.name;
    this.imgSkill.source = row.icon;
    this.labSkillDes.text = format(row.desc, [BigNumUtils.format(CharacterSkill.getInst().getSkillAddValue(row))]);
    const isOpen = levels.getSkillIsOpen(skillId);
    this.labRemaN.visible = isOpen;
    this.labRemaN.text = i18n(USES_LEFT, levels.getSkillRemaUseNum(skillId));
    this.labOpenDes.text = isOpen ? '' : i18n(OPENS_AT, levels.getSkillOpenLv(skillId));
    this.showCooldown();
  }

  /** Whoever goes along the skills fires the next one. */
  override onShadowTouchClose(event: FingerEvent) {
    this.closeWidget();
    viewOf('BattleView')?.tapThrough(event);
  }

  @observer protected showCooldown() {
    const { levels } = host;
    // Without a cooldown this is -1, which does not count as cooling; 0 still does.
    const seconds = levels.getSkillCd(this.skillId) ?? -1;
    const isCooling = seconds >= 0 && levels.getSkillIsOpen(this.skillId);
    // whoever has waited for it wants to cast it
    if (this.wasCooling && !isCooling && levels.getSkillRemaUseNum(this.skillId) > 0) this.closeWidget();
    // Set only after the check above, which needs the value of the previous call. A skill that was
    // ready from the start thus leaves the popup open.
    this.wasCooling = isCooling;
    this.labCd.text = isCooling ? i18n(COOLING_DOWN, BigNumUtils.format(Math.floor(seconds))) : '';
  }
}
