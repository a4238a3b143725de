/*
 * Presents a composed mecha with its name, figure and skill, and hands what was gained to the
 * award display on closing. init sets up what stays the same for every mecha, and open fills in
 * the one it is given. close depends on what open has kept.
 */
import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { MechaConfig } from './MechaConfig.ts';
import type { MechaComposeShowData } from './MechaModel.ts';

const Text = { confirm: 4, skill: 212 } as const;

export interface MechaComposeShowView extends Skins.MechaComposeShowViewSkin {}

/** A new mecha presents itself. What was gained shows when it has gone. */
@UIDef('skins.MechaComposeShowViewSkin', 'UI_Popup_Top')
export class MechaComposeShowView extends PopupView {
  readonly #figure = new HeroFigure();
  /**
   * Lives from open to close, because the gained items in it are needed only at the end.
   */
  #shown: MechaComposeShowData | undefined;

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.confirm);
    this.closesBy(this.btn);
    this.grpAnimator.addChild(this.#figure);
    turnRays(this.raysImg);
  }

  override open(shown?: MechaComposeShowData): void {
    super.open();
    this.#shown = shown;
    if (!shown) return;
    // The tid needs a row in mecha_base, and the skill named there needs one in skill_base; both
    // are taken as given.
    const { name, quality, skin, interfacesc, skill } = MechaConfig.getMechaBaseVo(shown.tid)!;
    ColorUtils.setTextColorByQualityAndType(this.labName, name, quality);
    this.#figure.show(skin);
    this.#figure.fit(this.grpAnimator, interfacesc);
    const { name: title, desc } = TableReader.row('skill_base', skill)!;
    this.labSkill.textFlow = StringUtils.formatTextFlow(i18n(Text.skill, title, '#E4E4E4', desc));
  }

  /**
   * The popup closes first and the award follows. Forgetting the data afterwards keeps a later
   * close from showing the same award again.
   */
  override close(): void {
    super.close();
    ItemUtils.showAward(this.#shown?.ob);
    this.#shown = undefined;
  }
}
