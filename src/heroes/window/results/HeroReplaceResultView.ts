import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import type { HeroRecord } from '../../HeroVo.ts';
import { ResultView } from './ResultView.ts';

const GROWTH = 3991;

const describe = ({ lv = 0, star = 0, awk = 0, adv = 0 }: Partial<HeroRecord>, transformation: number) =>
  i18n(GROWTH, lv, star, awk, adv, transformation);

export interface HeroReplaceResultView extends Skins.HeroReplaceResultSkin {}

/** The hero who has taken over the growth of another. */
@UIDef('skins.HeroReplaceResultSkin', 'UI_Popup_Top')
export class HeroReplaceResultView extends ResultView {
  protected override get parts() {
    const { nameTxt: name, heroGrp: figure, bgImg: background, effectGrp: effect, btn: button } = this;
    return { name, figure, background, effect, button };
  }

  override open({ data, transLv }: { data: HeroRecord; transLv: number }): void {
    super.open();
    const hero = user.hero.getHero(data.id)!;
    this.celebrate(hero);
    this.leftAttrTxt.text = describe(data, transLv);
    this.rightAttrTxt.text = describe(hero, services.mercenaryTransformation.getTransFormationLv(hero.id));
  }
}
