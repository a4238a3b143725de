import { ListRow } from '../../../engine/components/ListRow.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { CampHeroIconConst } from '../../CampHeroIconConst.ts';
import { HeroEmbattleViewModel } from '../../HeroEmbattleViewModel.ts';

/** The buttons over the recommended line-ups. */
export const RECOMMENDED = 91;

export interface HeroEmbattleBtnItem extends Skins.HeroEmbattleBtnSkin {}

/** Shows the heroes, or the line-ups, of one camp. */
export class HeroEmbattleBtnItem extends ListRow<{ ischecked: boolean; index: number } | undefined> {
  constructor(mode?: number) {
    super();
    this.skinName = 'skins.HeroEmbattleBtnSkin';
    const model = HeroEmbattleViewModel.getInst();
    this.addComponent(Click).trigger = () => {
      const { index } = this.data!;
      if (mode === RECOMMENDED) model.setRecommendSelectIndex(index);
      else model.setSelectIndex(index);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { index = 0, ischecked = false } = this.data ?? {};
    this.checkBg.source = CampHeroIconConst.imgHeroEmbattle[index];
    this.checkSelectBg.visible = ischecked;
  }
}
