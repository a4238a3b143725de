import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const FLOOR = 3510;

export interface MatrixRewardView extends Skins.MatrixRewardViewSkin {}

/** What each floor brings, and how far the player is. The map page is where it is claimed. */
@UIDef(['skins.MatrixRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class MatrixRewardView extends PopupView {
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    const model = MatrixViewModel.getInst();
    this.#list.itemList.scrollToTop();
    this.#list.setListData(model.rewardShowList.map(({ l, reward }) => {
      const con = model.getMatrixMapVoByFloor(l)?.con ?? 0;
      const value = l < model.curFloor ? con : l === model.curFloor ? model.curTimeCount : 0;
      return {
        title: i18n(FLOOR, l), awards: reward, progress: [value, con] as [number, number],
        state: value >= con ? RewardState.HASGET : RewardState.NOTATTAIN,
      };
    }));
  }
}
