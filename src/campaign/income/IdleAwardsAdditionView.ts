import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { SharedReward } from '../SharedReward.ts';
import { IdleEngageItemRenderer, type Slot } from './IdleEngageItemRenderer.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';
import { parseCost, setting } from '../levels/tables.ts';

const Text = { bonus: 813, invite: 814, engage: 815, cost: 506, full: 821 } as const;

export interface IdleAwardsAdditionView extends Skins.IdleAwardsAdditionSkin {}

/** Employs friends who raise the idle income. It costs the same whether the game is shared for it or not. */
@UIDef(['skins.IdleAwardsAdditionSkin', 'skins.IdleEngageItemSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class IdleAwardsAdditionView extends PopupView {
  readonly #model = IdleViewModel.getInst();
  readonly #share = new SharedReward(() => this.#model.reqEmpolyAct());
  readonly #cost = new CostLabItemRenderer();
  #slots!: ListBind<IdleEngageItemRenderer>;

  protected override init(): void {
    super.init();
    this.btnInvite.label = i18n(Text.invite);
    this.btnEngage.label = i18n(Text.engage);
    this.btnEngage.addComponent(Click).trigger = () => this.#model.reqEmpolyAct();
    this.btnInvite.addComponent(Click).trigger = () => {
      return platform.checkFuncON(FunctionID.SHIELD_SHARE) ? this.#share.ask() : this.#model.reqEmpolyAct();
    };
    this.grpCost.addChild(this.#cost);
    this.#slots = this.grpList.addComponent(ListBind).initialize({
      width: 600, height: 140, render: IdleEngageItemRenderer, renderSkin: 'skins.IdleEngageItemSkin',
      layout: new HorizontalLayout({ gap: 0 }),
    });
    this.#arrange();
  }

  override open(): void {
    super.open();
    this.#share.listen();
    const [id, amount] = parseCost(setting('spend'));
    this.#cost.icon = ItemConfig.getData(id)?.icon ?? '';
    this.#cost.setDes(i18n(Text.cost));
    this.#cost.setText(amount);
    this.labMaxCount.text = i18n(Text.full);
  }

  override close(): void {
    super.close();
    this.#share.ignore();
  }

  @observer protected drawFriends(): void {
    const { employed, additions, idleAddition } = this.#model;
    const isFull = employed.length >= additions.length;
    this.labAddition.textFlow = tr1(Text.bonus, idleAddition);
    this.#cost.visible = !isFull;
    this.labMaxCount.visible = isFull;
    const slots = additions.map((addition, i): Slot => ({ bonus: Math.round(100 * addition), head: employed[i] }));
    this.#slots.setListData(slots);
  }

  /** Where nothing can be shared, employing takes the middle. */
  #arrange() {
    const isClosed = this.#model.closeShare;
    this.imgBg.source = isClosed ? 'gjsy_bg_dt3_png' : 'gjsy_bg_dt2_png';
    if (!isClosed && !versionDisable()) return;
    this.btnInvite.visible = false;
    this.btnEngage.horizontalCenter = 0;
  }
}
