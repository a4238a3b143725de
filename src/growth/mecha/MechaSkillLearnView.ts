import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { pressedAt } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { now } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { holdsUp, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { coinsFirst } from '../../ui/events/coinsFirst.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { heldOf } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaLearnKind, MechaSkillOpt } from './mechaKinds.ts';
import { MechaSkillItem } from './MechaSkillItem.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = {
  about: 3151, save: 4, cancel: 3158, nothing: 1999, undecided: 1998, feeLacks: 1997, costLacks: 741, confirm: 3159,
  kinds: [3152, 3153, 3154], kindsDo: [3155, 3156, 3157],
} as const;
const Colour = { enough: 0xe4e4e4, lacking: 0xf43839, cost: 0xffefb6 } as const;
const SLOT = { gap: 10, step: 123, inView: 3 };
const NAME_SIZE = 22;

const feeOf = () => GameUtils.str2kv1(MechaConfig.getInitValue('cancelCost'));

export interface MechaSkillLearnView extends Skins.MechaSkillLearnViewSkin {}

/** Lessons: each brings one talent, which the player keeps or pays to forget. */
@UIDef([
  'skins.MechaSkillLearnViewSkin', 'skins.MechaSkillLearnItemSkin', 'skins.MechaSkillItemSkin', 'skins.MechaSkillShowItemSkin',
], 'UI_Popup_Top')
export class MechaSkillLearnView extends PopupView {
  readonly #model = MechaViewModel.getInst();
  readonly #old = new MechaSkillShowItem();
  readonly #new = new MechaSkillShowItem();
  #id = 0;
  #shownAt = Infinity;
  #talents!: ListBind<MechaSkillItem>;
  #lessons!: ListBind<MechaSkillLearnItem>;

  protected override init(): void {
    super.init();
    this.#talents = this.oldGrp.addComponent(ListBind).initialize({
      render: MechaSkillItem, renderSkin: 'skins.MechaSkillItemSkin', layout: new HorizontalLayout({ gap: SLOT.gap }), arrowShow: true,
    });
    this.#lessons = this.itemGrp.addComponent(ListBind).initialize({
      render: MechaSkillLearnItem, renderSkin: 'skins.MechaSkillLearnItemSkin', layout: new HorizontalLayout({ gap: 16 }),
    });
    this.grpOld.addChild(this.#old);
    this.grpNew.addChild(this.#new);
    this.labTip.text = i18n(Text.about);
    this.saveBtn.label = i18n(Text.save);
    this.saveBtn.onclick = () => this.#keep();
    this.cancelBtn.label = i18n(Text.cancel);
    this.cancelBtn.onclick = () => this.#forget();
    takeTurns(this.saveBtn, this.cancelBtn);
  }

  override open(id: number): void {
    super.open();
    this.#id = id;
    const model = this.#model;
    EventMgr.inst.on(GameEvent.MECHA_SKILL_CHANGE, this.#mark, this);
    model.readLearnState(id);
    this.#listTalents();
    this.#talents.itemList.scrollToTop();
    if (model.learnState) App.TimerMgr.doFrame(1, 1, this.#mark, this);
  }

  /** What was learnt stays. What players haven't seen yet waits for them, and so does an old skill that would go for it. */
  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.MECHA_SKILL_CHANGE, this.#mark, this);
    App.TimerMgr.removeAll(this);
    const isSeen = pressedAt() > this.#shownAt;
    if (isSeen && !this.cancelBtn.visible && this.#model.isUndecided(this.#id)) void this.#model.mechaSkillChange(this.#id, MechaSkillOpt.MECHA_SKILLOPT1);
  }

  /** To close is to choose while an old talent is about to go: a finger beside the window has chosen nothing. */
  override onShadowTouchClose(event: FingerEvent): void {
    if (!this.cancelBtn.visible) super.onShadowTouchClose(event);
  }

  @observer protected drawCosts(): void {
    this.#lessons.setListData(Object.values(MechaLearnKind));
    const { k, v } = feeOf();
    this.fee.icon = ItemConfig.getData(k)?.icon ?? '';
    this.fee.setContent(String(v), 18, ItemUtils.isEnough(k, v) ? Colour.enough : Colour.lacking);
  }

  @observer protected drawResult(): void {
    const mecha = this.#mecha;
    if (!mecha) return;
    this.#old.showUnknown();
    this.#new.showUnknown();
    this.oldDescTxt.text = this.newDescTxt.text = '';
    // also after a lesson that nobody answered
    this.saveBtn.visible = this.#model.learnState === 1;
    this.cancelBtn.visible = this.fee.visible = false;
    this.comTop.btnBack.visible = true;
    this.skinState = 'free';
    if (!mecha.rts?.length) {
      this.#shownAt = Infinity;
      this.#listTalents();
      return;
    }
    // from now on, to close is to choose
    this.standsIn(0);
    this.#shownAt = now();
    const { oldSkillId, newSkillId, index } = this.#model.getNewSkillId(mecha);
    if (oldSkillId) {
      this.#old.showTalent(oldSkillId, mecha.sr ?? 0, true, NAME_SIZE);
      this.oldDescTxt.textFlow = tr2(MechaConfig.getMechaTalentVo(oldSkillId)!.desc);
    } else this.#old.showSlot(index + 1, NAME_SIZE);
    if (newSkillId) {
      this.#new.showTalent(newSkillId, mecha.sr ?? 0, true, NAME_SIZE);
      this.newDescTxt.textFlow = tr2(MechaConfig.getMechaTalentVo(newSkillId)!.desc);
    }
    if (!oldSkillId) return;
    // nobody means to choose by an X
    this.skinState = 'replaces';
    this.cancelBtn.visible = this.fee.visible = true;
    this.comTop.btnBack.visible = false;
  }

  get #mecha() {
    return this.#model.getMsDataVo(this.#id);
  }

  #listTalents() {
    const mecha = this.#mecha;
    if (!mecha) return;
    const slots = this.#model.mechaSkillShowList({ ...mecha }, false, 1, true);
    this.#talents.setListData(slots.map((slot) => ({ ...slot, isShowName: true })));
  }

  /** Rings the slot that the lesson has changed, once it is in view. */
  #mark() {
    const mecha = this.#mecha;
    if (!mecha) return;
    if (mecha.rts?.length) this.#model.skillLearnIndex = this.#model.getNewSkillId(mecha).index;
    const index = this.#model.skillLearnIndex;
    const ring = () => EventMgr.inst.event(GameEvent.MECHA_SKILL_PLAYTWEEN);
    if (Number(MechaConfig.getMechaBaseVo(mecha.tid)!.number) <= SLOT.inView) ring();
    else if (index >= 0) {
      this.#talents.itemList.setScrollH(SLOT.step * index);
      App.TimerMgr.doFrame(2, 1, ring, this);
    }
  }

  #keep() {
    const model = this.#model;
    if (!model.learnState) {
      ToastUtils.show(Text.nothing);
      return undefined;
    }
    const { oldSkillId, newSkillId } = model.getNewSkillId(this.#mecha!);
    const keep = () => model.mechaSkillChange(this.#id, MechaSkillOpt.MECHA_SKILLOPT1);
    return oldSkillId && newSkillId ? model.replace([oldSkillId], newSkillId, keep) : keep();
  }

  #forget() {
    const { k, v } = feeOf();
    if (!this.#model.learnState) ToastUtils.show(Text.nothing);
    else if (!CommonUtils.computedGoods(k, v)) ToastUtils.show(Text.feeLacks);
    else {
      CommonUtils.showCommonTipView({
        tipStr: i18n(Text.confirm, `${v}${ItemConfig.getData(k)?.name}`), tipAlign: 'center', tipStrLineH: 20,
        okCallBack: () => this.#model.mechaSkillChange(this.#id, MechaSkillOpt.MECHA_SKILLOPT2),
      });
    }
  }
}

interface MechaSkillLearnItem extends Skins.MechaSkillLearnItemSkin {}

/** A lesson: the dearer, the better. */
class MechaSkillLearnItem extends ListRow<number> {
  readonly #ask = coinsFirst(() => MechaViewModel.getInst().getLearnCostShow(this.data));

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.onclick = () => this.#learn();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const cost = MechaViewModel.getInst().getLearnCostShow(this.data);
    this.btn.label = i18n(Text.kinds[this.data - 1]);
    // one lesson at a time
    holdsUp(this.btn, this.parent!);
    this.labDes.textFlow = tr1(Text.kindsDo[this.data - 1]);
    this.cost.icon = ItemConfig.getData(cost.k)?.icon ?? '';
    this.cost.setContent(heldOf(cost), 18, Colour.cost);
  }

  #learn() {
    const model = MechaViewModel.getInst();
    const { k, v } = model.getLearnCostShow(this.data);
    if (model.learnState) ToastUtils.show(Text.undecided);
    else if (CommonUtils.computedGoods(k, v)) return this.#ask(() => model.mechaLearnSkill(model.uid, this.data));
    else ToastUtils.show(Text.costLacks);
    return undefined;
  }
}
