import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionDungeonConfig } from './LegionDungeonConfig.ts';
import { LegionDungeonViewModel } from './LegionDungeonViewModel.ts';

const Text = { most: 1530, inspire: 1531, now: 1532, next: 1533, left: 1534, price: 1535 } as const;
const PRICE_SIZE = 20;

/** Exact: three times 0.15 are 45 percent. */
const bonusOf = (inspires: number) =>
  Math.floor(Number(BigNumUtils.mult(BigNumUtils.mult(inspires, LegionDungeonConfig.getInitValue('addition')), 100)));

export interface LegionDungeonInspirePopView extends Skins.LegionDungeonInspirePopSkin {}

/** Makes the player's army stronger for today's fights in the tower. */
@UIDef('skins.LegionDungeonInspirePopSkin', Layer.UI_Popup_Top)
export class LegionDungeonInspirePopView extends PopupView {
  readonly #dungeon = LegionDungeonViewModel.getInst();

  protected override init(): void {
    super.init();
    this.labMost.text = i18n(Text.most);
    Object.assign(this.btnInspire, { label: i18n(Text.inspire), onclick: () => this.#dungeon.inspire() });
  }

  @observer protected updateBonus(): void {
    const inspires = user.legionDungeon.in ?? 0;
    const isMost = this.#dungeon.inspiresLeft <= 0;
    this.labNow.textFlow = tr2(i18n(Text.now, bonusOf(inspires)));
    this.labMost.visible = isMost;
    this.labNext.visible = !isMost;
    this.labNext.textFlow = tr2(i18n(Text.next, bonusOf(inspires + 1)));
  }

  @observer protected updatePrice(): void {
    const { inspiresLeft, inspirePrice: { k, v }, isFightable } = this.#dungeon;
    // a tap still says why
    UIUtils.setGrayFilter(this.btnInspire, !isFightable);
    this.labLeft.text = i18n(Text.left, inspiresLeft);
    this.costItem.visible = this.btnInspire.visible = inspiresLeft > 0;
    this.costItem.setDes(i18n(Text.price), PRICE_SIZE, TextColor.YELLOW_LIGHT);
    this.costItem.icon = ItemConfig.getData(k)?.icon ?? '';
    this.costItem.setContent(String(v), PRICE_SIZE, TextColor.YELLOW_LIGHT);
  }
}
