/*
 * Lets the player look through the kinds of rewards and settle on one. The view model owns the
 * choice: drawChoice reads it together with the settings and fills the choices, the button and the
 * list, while picking another kind refreshes the state text and the list through #showType.
 * Picking sends no request; that waits for the button, and the model drops it if a kind has been
 * chosen already.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const Text = { choose: 3736, state: 3738, open: 3739, chosen: 3740 } as const;
const COLOUR = { open: ColorUtils.hex2htm(ColorUtils._cc.lack), chosen: '#53DC74' };
/**
 * The record gives 0 as long as no kind is chosen; this kind is shown instead, so that the list
 * has something to look up.
 */
const FIRST = 1;

export interface RichStarSelectView extends Skins.RichStarSelectViewSkin {}

/** Which kind of rewards shall the treasury hold? */
@UIDef(['skins.RichStarSelectViewSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class RichStarSelectView extends PopupView {
  readonly #model = RichStarViewModel.getInst();
  #list!: ListBind<ItemIconView>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ItemIconView, renderSkin: 'skins.ItemRendererSkin', layout: new TileLayout({ columns: 4, gapH: 36, gapV: 34, paddingLeft: 12 }), tileDist: 1,
    });
    this.btn.onclick = () => this.#model.drawType(this.selectGrp.chosen ?? FIRST);
    holdsUp(this.btn, this.selectGrp);
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawChoice(): void {
    const { curRewardType, settings } = this.#model;
    // Object keys are strings, but getDrawRewards compares kinds with ===, so they have to become
    // numbers here.
    const types = Object.entries(settings?.dt ?? {}).map(([k, v]) => ({ k: Number(k), v }));
    this.selectGrp.showChoices(types, (type) => this.#showType(type), () => this.#model.mayChoose());
    this.selectGrp.chosen = curRewardType || FIRST;
    if (curRewardType) this.btn.showDone(i18n(Text.chosen));
    else this.btn.showLabel(i18n(Text.choose));
    this.#showType(curRewardType || FIRST);
  }

  #showType(type: number) {
    const { curRewardType, settings } = this.#model;
    // Follows whether a choice stands at all, not whether the kind in view is the chosen one.
    const [colour, state] = curRewardType ? [COLOUR.chosen, Text.chosen] : [COLOUR.open, Text.open];
    this.stateTxt.textFlow = tr1(Text.state, settings?.dt[type], colour, i18n(state));
    this.#list.setListData(this.#model.getDrawRewards(type).map(({ rw: { k, v } }) => ({ itemData: ItemConfig.getData(k), count: v, isBottom: true })));
  }
}
