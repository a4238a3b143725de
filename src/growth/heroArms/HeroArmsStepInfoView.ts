import { i18n, tr2 } from '../../core/i18n.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { type HeroArmsTalentStepData, HeroArmsViewModel } from './HeroArmsViewModel.ts';

const Text = { step: 7527, active: 140, inactive: 141 } as const;
const Colour = { active: 0x54c06e, locked: 0xb6b6b6 } as const;

export interface HeroArmsStepInfoView extends Skins.HeroArmsStepInfoViewSkin {}

/** All talents of an arm, with the steps that unlock them. */
@UIDef(['skins.HeroArmsStepInfoViewSkin', 'skins.HeroArmsStepInfoItemSkin'], 'UI_Popup_Top')
export class HeroArmsStepInfoView extends PopupView {
  #list!: ListBind<HeroArmsStepInfoItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: HeroArmsStepInfoItem, renderSkin: 'skins.HeroArmsStepInfoItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open({ tid, curStep }: { tid: number; curStep: number }): void {
    super.open();
    this.#list.setListData(HeroArmsViewModel.getInst().getHeroArmsTalentsShowList(tid, curStep)).itemList.scrollToTop();
  }
}

interface HeroArmsStepInfoItem extends Skins.HeroArmsStepInfoItemSkin {}

class HeroArmsStepInfoItem extends ListRow<HeroArmsTalentStepData | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { curStep, step, talentId } = this.data;
    const isActive = curStep >= step;
    this.descTxt.textFlow = tr2(HeroArmsConfig.heroArmsTalentVo(talentId)?.desc ?? '');
    this.descTxt.textColor = isActive ? TextColor.YELLOW_LIGHT : Colour.locked;
    this.stepTxt.text = `${i18n(Text.step)}+${step}`;
    this.stateTxt.text = i18n(isActive ? Text.active : Text.inactive);
    this.stateTxt.textColor = isActive ? Colour.active : TextColor.YELLOW_LIGHT;
  }
}
