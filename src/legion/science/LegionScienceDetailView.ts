import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import './LegionScienceItemRenderer.ts';
import type { LegionScienceVo } from './LegionScienceVo.ts';
import { itemDataOf, LegionScienceViewModel } from './LegionScienceViewModel.ts';
import { freeSpeedUp, goOnWithStudy, showStudy, showStudyButton } from './studyProgress.ts';

const Text = {
  highest: 216, cost: 506, toOpen: 1391, toRise: 1392, level: 1393, effect: 1394, next: 1395, time: 1398, study: 1399, levels: 1403,
  busy: 1433,
} as const;
/** 01:02:05 */
const CLOCK = 1;

export interface LegionScienceDetailView extends Skins.LegionScienceItemDetaSkin {}

/** One piece of research: what it brings, what its next level needs, and the way there. */
@UIDef(['skins.LegionScienceItemDetaSkin', 'skins.LegionScienceRendererSkin'], Layer.UI_Popup_Top)
export class LegionScienceDetailView extends PopupView {
  #id = 0;

  protected override init(): void {
    super.init();
    this.item.setClick(false);
    Object.assign(this.btnStudy, { label: i18n(Text.study), onclick: () => this.#study() });
    this.btnSpeed.onclick = goOnWithStudy;
    Object.assign(this.btnLevels, { label: i18n(Text.levels), onclick: () => this.#science && openView('LegionScienceLvPreView', this.#science.id) });
  }

  override open(id = 0): void {
    super.open();
    this.#id = id;
    if (this.#science) this.setTitle(this.#science.confiData.name);
  }

  get #science(): LegionScienceVo | undefined {
    return user.legionScience.scienceVoMap.get(this.#id);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.grpConditions.removeChildren();
  }

  @observer protected updateContent(): void {
    const science = this.#science;
    if (!science) return;
    const { scienLv, confiData: { techplus, lvlimit } } = science;
    const { k, v } = keyValues.str2kv1(techplus);
    const effectAt = (level: number, colour?: string) => HeroUtils.getAttrStrT(k, Number(BigNumUtils.mult(v, level)), colour);
    this.item.setData({ ...itemDataOf(science), redFlag: false });
    this.labLv.textFlow = tr2(i18n(Text.level, scienLv));
    this.labEffect.textFlow = tr2(i18n(Text.effect, effectAt(scienLv)));
    const isHighest = scienLv >= lvlimit;
    this.labMax.text = isHighest ? i18n(Text.highest) : '';
    this.grpAction.visible = !isHighest;
    this.labNext.textFlow = isHighest ? [] : tr2(i18n(Text.next, effectAt(scienLv + 1, TextColor._GREEN)));
    if (!isHighest) this.#showNextLevel(science);
  }

  #showNextLevel(science: LegionScienceVo) {
    const { svo } = user.legionScience;
    const [isMet, needed] = LegionConfig.judeCanUpScience(science.id, science.scienLv + 1);
    const conditions = science.isOpenScien ? needed : LegionConfig.getScienceLockCondt(science.id);
    const isReady = science.isOpenScien && isMet;
    this.grpConditions.removeChildren();
    this.grpUnlock.visible = !isReady;
    if (!isReady) LegionScienceViewModel.getInst().getUpScienceDes(this.grpConditions, conditions);
    this.labUnlock.text = isReady ? '' : i18n(science.isOpenScien ? Text.toRise : Text.toOpen);
    const isStudied = svo?.id === science.id;
    this.grpSpeed.visible = isReady && isStudied;
    this.grpStudy.visible = this.btnStudy.visible = isReady && !svo;
    this.labOther.text = isReady && svo && !isStudied ? i18n(Text.busy) : '';
    if (this.grpStudy.visible) this.#showCost(science);
  }

  #showCost({ scienLv, confiData: { costitemplus, costtimeplus } }: LegionScienceVo) {
    const { k, v } = keyValues.str2kv1(costitemplus);
    const need = v * (scienLv + 1);
    const isEnough = ItemUtils.isEnough(k, need);
    this.btnStudy.isOff = v > 0 && !isEnough;
    this.costItem.visible = v > 0;
    if (v > 0) {
      const colour = isEnough ? TextColor._GREEN : TextColor._RED;
      this.costItem.setDes(i18n(Text.cost));
      this.costItem.icon = ItemConfig.getData(k)?.icon ?? '';
      this.costItem.setContent(`<font color='${colour}'>${BigNumUtils.format(user.bag.getCount(k))}</font>/${need}`);
    }
    this.labTime.textFlow = tr2(i18n(Text.time, DateUtils.formatByType(costtimeplus * (scienLv + 1) * 1000, CLOCK)));
  }

  @observer protected updateProgress(): void {
    if (!this.#science || user.legionScience.svo?.id !== this.#science.id) return;
    showStudy(this.bar);
    showStudyButton(this.btnSpeed);
    this.labFree.text = freeSpeedUp();
  }

  #study(): unknown {
    const science = this.#science;
    if (!science) return undefined;
    const { k, v } = keyValues.str2kv1(science.confiData.costitemplus);
    if (!CommonUtils.computedGoods(k, v * (science.scienLv + 1))) return undefined;
    return user.legionScience.reqStudyScience(science.id);
  }
}
