import { i18n, tr1 } from '../../../core/i18n.ts';
import { closing } from '../../../core/lostReplies.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroConfig } from '../../../heroes/HeroConfig.ts';
import type { HeroVo } from '../../../heroes/HeroVo.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { heroIcon } from './heroIcon.ts';

const Text = { place: 302, level: 300, power: 301, none: 24209 } as const;

export interface ForbidChangeBattleView extends Skins.HeroChangeSkin {}

/** Who can take the chosen place. */
@UIDef(['skins.HeroChangeSkin', 'skins.HeroChangeItemSkin'], 'UI_Popup_Top')
export class ForbidChangeBattleView extends PopupView {
  #list!: ListBind<ForbidChangeBattItem>;

  protected override init(): void {
    this.#list = this.grphero.addComponent(ListBind)
      .initialize({ render: ForbidChangeBattItem, renderSkin: 'skins.HeroChangeItemSkin', layout: new VerticalLayout({ gap: 2.5 }), arrowShow: true });
  }

  override open(): void {
    super.open();
  }

  @observer protected drawHeroes(): void {
    void user.forbidArea.battlePos;
    const heroes = ForbidAreaViewModel.getInst().canBattleHeros;
    this.#list.setListData(heroes);
    if (heroes.length) this.hint.hide();
    else this.hint.show(i18n(Text.none));
  }
}

interface ForbidChangeBattItem extends Skins.HeroChangeItemSkin {}

class ForbidChangeBattItem extends ListRow<HeroVo | undefined> {
  readonly #icon = new ItemIconView();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpIcon.addChild(this.#icon);
    this.battleBtn.label = i18n(Text.place);
    this.battleBtn.onclick = () => {
      const model = ForbidAreaViewModel.getInst();
      // until then the page below shows whom he replaces
      return closing('ForbidChangeBattleView', model.reqChangHeroPos(this.data!.id, model.resChangeHeroPos!));
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data: hero } = this;
    if (!hero) return;
    const { id, lv, awk, adv, quality } = hero;
    ColorUtils.setTextColorByQuality(this.labName, HeroConfig.getHeroBaseConfig(id).name, quality);
    this.labBreak.text = `+${awk}`;
    this.labLv.textFlow = tr1(Text.level, lv);
    this.labPower.textFlow = tr1(Text.power, BigNumUtils.format(Math.floor(hero.selfForbidPower)));
    this.#icon.data = heroIcon(hero, { adv });
  }
}
