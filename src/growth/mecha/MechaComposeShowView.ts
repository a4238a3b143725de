import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { MechaConfig } from './MechaConfig.ts';
import type { MechaComposeShowData } from './MechaModel.ts';

const Text = { confirm: 4, skill: 212 } as const;

export interface MechaComposeShowView extends Skins.MechaComposeShowViewSkin {}

/** A new mecha presents itself. What was gained shows when it has gone. */
@UIDef('skins.MechaComposeShowViewSkin', 'UI_Popup_Top')
export class MechaComposeShowView extends PopupView {
  #model: ReturnType<typeof HeroUtils.addHeroAnimator>;
  #shown: MechaComposeShowData | undefined;

  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.confirm);
    this.btn.onclick = this.closeWidget;
    turnRays(this.raysImg);
  }

  override open(shown?: MechaComposeShowData): void {
    super.open();
    this.#shown = shown;
    if (!shown) return;
    const { name, quality, skin, interfacesc, skill } = MechaConfig.getMechaBaseVo(shown.tid)!;
    ColorUtils.setTextColorByQualityAndType(this.labName, name, quality);
    this.#model = HeroUtils.addHeroAnimator(this.grpAnimator, this.#model, skin, interfacesc);
    const { name: title, desc } = TableReader.row('skill_base', skill)!;
    this.labSkill.textFlow = StringUtils.formatTextFlow(i18n(Text.skill, title, '#E4E4E4', desc));
  }

  override close(): void {
    super.close();
    HeroUtils.removeHeroAnimator(this.#model);
    this.#model = undefined;
    ItemUtils.showAward(this.#shown?.ob);
    this.#shown = undefined;
  }
}
