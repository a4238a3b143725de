/*
 * Fills a popup with one talent: the hero's name in the colour of his quality, then the talent's
 * frame, icon, name and description. All of this happens in open(), which works on the node it is
 * handed or on the one selected in the service; the view keeps nothing of its own from one opening
 * to the next.
 */
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { type TalentNode, tierLook } from './MercenaryTransformationViewModel.ts';

const Text = { value: 8285 } as const;

/**
 * Merges with the class below, which gives it the skin's parts such as labName as typed members.
 */
export interface SkillChnageSussessView extends Skins.ChangeSkillSkin {}

/** A hero has taken the first talent of a tier. */
@UIDef('skins.ChangeSkillSkin', 'UI_Popup_Top')
export class SkillChnageSussessView extends UIView {
  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere();
  }

  /**
   * The default is evaluated at each call, so an opening without a node shows what is selected at
   * that moment.
   */
  override open({ hid, count, skillId, icon, name }: TalentNode = services.mercenaryTransformation.selected): void {
    super.open();
    const base = HeroConfig.getHeroBaseConfig(hid);
    // The quality of the player's own hero comes first; the table's serves when he has no such
    // hero.
    ColorUtils.setTextColorByQualityAndType(this.labName, base.name, user.hero.getHero(hid)?.quality ?? base.quality);
    const { frame, colour } = tierLook(count);
    this.imgFrame.source = frame;
    this.imgIcon.source = icon;
    Object.assign(this.labTalent, { text: i18n(Text.value, name), textColor: colour });
    this.labDesc.text = i18n(Text.value, HeroConfig.getHeroTalentConfig(Number(skillId))?.desc ?? '');
  }
}
