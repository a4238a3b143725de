import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { costLine } from './MasteryChangeView.ts';
import { MasteryConfig } from './MasteryConfig.ts';
import { gainOf, type MasterySkill, slotValue } from './SkillCard.ts';

interface PromoteResult extends Skins.MasteryPromoteViewSkin {}

/** What promotions have brought, and whether to go on. */
abstract class PromoteResult extends PopupView {
  protected abstract readonly count: number;
  #gains!: ListBind<MasteryPromoteTipItem>;

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.#gains = this.grpGains.addComponent(ListBind).initialize({ render: MasteryPromoteTipItem, layout: new VerticalLayout({ gap: 6 }) });
    this.closesBy(this.btnOk);
    this.btnAgain.addComponent(Click).trigger = () => services.mastery.promoteSkillReq(this.count, this.#item);
    if (this.count === 1) this.btnAgain.taps = 'bigStep';
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(keyValues.str2kv1(this.#item).k);
  }

  override open(): void {
    super.open();
    this.drawResult();
  }

  @observer protected drawResult(): void {
    const { mastery } = services;
    const slot = mastery.getMasteryData(mastery.pos);
    const skill = slot && MasteryConfig.getMasterySkill(slot.s);
    if (!skill) return;
    const next = Math.min(slot.v + skill.addattrup, skill.addattr);
    UIUtils.setBtnTouchEnable(this.btnAgain, slot.v < skill.addattr);
    this.imgFrame.source = ItemUtils.getFrameByQuality(skill.color);
    this.imgIcon.source = skill.icon;
    ColorUtils.setTextColorByQuality(this.labName, skill.name, skill.color);
    this.labValueNow.text = slotValue(skill, slot.v);
    this.labValueNext.text = slotValue(skill, next);
    this.barNow.setProgressValue(Math.round((slot.v / skill.addattr) * 100), 100);
    this.barNext.setProgressValue(Math.round((next / skill.addattr) * 100), 100);
    this.#gains.setListData(user.mastery.skillVaule.slice(0, this.count).map((gain) => ({ gain, skill })));
    this.imgItem.source = ItemConfig.getData(keyValues.str2kv1(this.#item).k)?.icon;
    this.labCost.textFlow = costLine(this.#item);
  }

  /** What one promotion costs. */
  get #item() {
    const { mastery } = services;
    return mastery.promoteItemData()![mastery.chooesId].item;
  }
}

@UIDef('skins.MasteryPromoteViewSkin', 'UI_Popup_Top')
export class MasteryPromoteView extends PromoteResult {
  protected readonly count = 1;
}

@UIDef('skins.MasteryTenPromoteViewSkin', 'UI_Popup_Top')
export class MasteryTenPromoteView extends PromoteResult {
  protected readonly count = 10;
}

interface MasteryPromoteTipItem extends Skins.MasteryPromoteTipItemSkin {}

class MasteryPromoteTipItem extends ListRow<{ gain: KeyValue; skill: MasterySkill }> {
  constructor() {
    super();
    this.skinName = 'skins.MasteryPromoteTipItemSkin';
  }

  protected override dataChanged(): void {
    const { gain, skill } = this.data;
    [this.labTitle.text, this.labGain.text] = gainOf(skill, gain);
  }
}
