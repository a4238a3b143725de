import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { MechaConfig } from './MechaConfig.ts';
import './MechaHeader.ts';
import { MechaSkillItem } from './MechaSkillItem.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = { learn: 2009, lock: 2010, unlock: 2020, level: 27, score: 2019, allLocked: 2030 } as const;
/** Where the button for learning stands, from the middle: alone, or beside the one that locks. */
const LEARN_AT = { alone: 0, beside: 130 };
const SLOTS = { gap: 10, paddingLeft: 8, paddingTop: 8 };

export interface MechaSkillView extends Skins.MechaSkillViewSkin {}

/** What a mecha has learnt, and the ways to learn more. */
@UIDef(['skins.MechaSkillViewSkin', 'skins.MechaHeaderSkin', 'skins.MechaSkillItemSkin', 'skins.MechaSkillShowItemSkin'])
export class MechaSkillView extends Fragment {
  readonly #model = MechaViewModel.getInst();
  readonly #badge = new MechaSkillShowItem();
  #slots!: ListBind<MechaSkillItem>;

  override onCreateView(): void {
    this.#slots = this.grpSlots.addComponent(ListBind).initialize({
      render: MechaSkillItem, renderSkin: 'skins.MechaSkillItemSkin', layout: new HorizontalLayout(SLOTS), arrowShow: true,
    });
    this.grpBadge.addChild(this.#badge);
    this.learnBtn.label = i18n(Text.learn);
    this.learnBtn.onclick = () => this.#openLesson('MechaSkillLearnView');
    this.lockBtn.onclick = () => {
      const [mecha, talent] = [this.#mecha, this.#chosen];
      if (mecha && talent) this.#model.mechaLockSkill(mecha, talent);
    };
    this.skillBtn.addComponent(Click).trigger = () => this.#openLesson('MechaSkillSelectView');
    this.skillBtn.addComponent(Reddot).listener = () => this.#model.canLearn;
    this.bookBtn.addComponent(Click).trigger = () => openView('MechaSkillBookView');
    super.onCreateView();
  }

  override open(): void {
    this.#model.setSelectMechaSkillId(this.#model.uid);
  }

  override close(): void {
    this.#model.clearSkillData();
  }

  @observer protected drawMecha(): void {
    const mecha = this.#mecha;
    if (mecha) this.header.show({ ...mecha });
  }

  @observer protected drawTalents(): void {
    const mecha = this.#mecha;
    if (!mecha) return;
    this.#slots.setListData(this.#model.mechaSkillShowList({ ...mecha }).map((slot) => ({ ...slot, isShowName: true }))).startAt(0, mecha.id);

    const talent = this.#chosen;
    this.descGrp.visible = this.lockBtn.visible = talent !== undefined;
    this.learnBtn.horizontalCenter = talent ? LEARN_AT.beside : LEARN_AT.alone;
    this.lockCost.visible = false;
    if (!talent) return;
    const { name, quality, desc, score } = MechaConfig.getMechaTalentVo(talent)!;
    this.#badge.showTalent(talent);
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.labLv.text = i18n(Text.level, mecha.sr ?? 0);
    this.labDes.text = desc;
    this.labScore.textFlow = tr1(Text.score, '#E3D7BB', score);
    const isLocked = this.#model.isSkillLock(mecha, talent);
    this.lockBtn.label = i18n(isLocked ? Text.unlock : Text.lock);
    const cost = isLocked ? undefined : this.#model.getSkillLockNeed(mecha.ls?.length ?? 0);
    this.lockBtn.isOff = cost !== undefined && !ItemUtils.isEnough(cost.k, cost.v);
    if (!cost) return;
    this.lockCost.visible = true;
    this.lockCost.icon = ItemConfig.getData(cost.k)?.icon ?? '';
    this.lockCost.setContent(BigNumUtils.format(cost.v), 20);
  }

  get #mecha() {
    return this.#model.getMsDataVo(this.#model.uid);
  }

  /** The chosen talent, unless another has taken its place. */
  get #chosen() {
    const [mecha, talent] = this.#model.mechaSkillId.split('_').map(Number);
    return mecha === this.#model.uid && this.#mecha?.ts?.includes(talent) ? talent : undefined;
  }

  #openLesson(view: 'MechaSkillLearnView' | 'MechaSkillSelectView') {
    const mecha = this.#mecha;
    if (!mecha) return;
    if (this.#model.isSkillAllLock(mecha)) ToastUtils.show(Text.allLocked);
    else void openView(view, mecha.id);
  }
}
