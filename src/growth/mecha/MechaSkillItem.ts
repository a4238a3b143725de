import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaViewModel, type MechaSkillSlotData } from './MechaViewModel.ts';

const RING = 'rktx_mc_raoquan';

export interface MechaSkillItem extends Skins.MechaSkillItemSkin {}

/** A slot for a talent. A ring marks the one that a lesson has changed. */
export class MechaSkillItem extends ListRow<MechaSkillSlotData | undefined> {
  readonly #model = MechaViewModel.getInst();
  readonly #badge = new MechaSkillShowItem();
  #ring: MCComponent | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpBadge.addChild(this.#badge);
    this.addComponent(Click).trigger = () => this.#tapped();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    EventMgr.inst.on(GameEvent.MECHA_SKILL_PLAYTWEEN, this.#mark, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    EventMgr.inst.remove(GameEvent.MECHA_SKILL_PLAYTWEEN, this.#mark, this);
    this.#endRing();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.#endRing();
    const { data } = this;
    if (!data) return;
    const { dataVo, ts, star, canClick, isShowName } = data;
    this.imgLock.visible = ts !== undefined && this.#model.isSkillLock(dataVo, ts);
    this.imgSel.visible = canClick === true && this.#model.mechaSkillId === `${dataVo.id}_${ts}`;
    if (ts) this.#badge.showTalent(ts, star, isShowName);
    else this.#badge.showSlot(this.itemIndex + 1);
  }

  #tapped() {
    if (!this.data?.ts) return;
    const { dataVo, ts, canClick, canLock } = this.data;
    if (canClick) this.#model.setMechaSkillId(dataVo.id, ts);
    if (canLock) void openView('MechaSkillLearnTipsView', { skillId: ts });
  }

  #mark() {
    if (this.#model.skillLearnIndex !== this.itemIndex) return;
    this.#endRing();
    this.#ring = MCComponent.obtain(RING, -1);
    this.grpEff.addChild(this.#ring.movieClip);
  }

  #endRing() {
    this.grpEff.removeChildren();
    MCComponent.release(this.#ring);
    this.#ring = undefined;
  }
}
