import { tr2 } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CELEBRATION } from '../../ui/views/celebration.ts';
import { ArmsConfig } from './ArmsConfig.ts';
import { ArmsIcon } from './ArmsIcon.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

const ICON_SCALE = 2;
/** By what has happened: the arm is active, or has a star more. */
const TITLES = ['tj_fonts_jhcg_png', 'jb_fonts_sxcg_png'];
const STARRED = 1;

export interface ArmsShowView extends Skins.ArmsShowViewSkin {}

/** An arm that has just become active, or has won a star. */
@UIDef(['skins.ArmsShowViewSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Popup_Top')
export class ArmsShowView extends PopupView {
  readonly #model = ArmsViewModel.getInst();
  #icon!: ArmsIcon;

  override holds() {
    return 'moment' as const;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  protected override init(): void {
    super.init();
    this.#icon = new ArmsIcon(this, ICON_SCALE);
    this.closesBy(this.btn);
    turnRays(this.raysImg);
  }

  override open({ type, baseId }: { type: number; baseId: number }): void {
    super.open();
    const row = ArmsConfig.armsVo(baseId)!;
    const stars = this.#model.getArmsDataVo(baseId)?.sr ?? 0;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.descTxt.textFlow = tr2(row.desc, this.#model.getAttrDesc(row, stars));
    this.titleImg.source = TITLES[type];
    this.starGrp.visible = type === STARRED;
    this.#icon.show(row, stars, { count: 1 });
  }

  override close(): void {
    super.close();
    this.#icon.clear();
  }
}
