import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { ShadowConfig } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { OfferPages } from '../hub/OfferPages.ts';

const Text = { none: 814, left: 2450 } as const;
const SECOND = 1000;
const PAGE = 706;
/** A drag so far to the right turns the page; any drag to the left does. */
const TURNS_AT = PAGE / 4;
/** A pack each, in turn. */
const LANDS = ['parade', 'winter', 'harvest', 'vault'] as const;

export interface HookGfitView extends Skins.HookGfitViewSkin {}

/** The packs that the campaign offers now, a page each. */
@UIDef(['skins.HookGfitViewSkin', 'skins.DailyGiftPackCheckBoxSkin'], Layer.UI_Popup_Top)
export class HookGfitView extends UIView {
  #pages!: OfferPages;
  #wanted: number | undefined;
  #count = 0;
  /** Also those that have gone meanwhile: another pack in their place would have its button there, too. */
  #shown: number[] = [];

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig(): ShadowConfig {
    return { alpha: 0.6 };
  }

  override open({ targetId }: { targetId?: number } = {}): void {
    super.open();
    this.#wanted = targetId;
    App.TimerMgr.doTimer(SECOND, 0, this.#look, this);
  }

  override close(): void {
    App.TimerMgr.remove(this.#look, this);
    this.#shown = [];
    super.close();
  }

  protected override init(): void {
    this.#pages = new OfferPages(this.itemGrp, this.grpCheckBox, { render: HookGfitItem, width: PAGE, leadsOn: (offset) => offset > TURNS_AT && offset < PAGE });
  }

  /** Follows the offers: without any of them the view closes. */
  @observer protected updateList(): void {
    void user.levels.hookGifts.size;
    const offers = services.hookGift.hookGiftList;
    this.#count = offers.length;
    if (!offers.length) {
      this.closeWidget();
      return;
    }
    this.#shown = [...new Set([...this.#shown, ...offers])];
    this.#pages.show(this.#shown, this.#wanted);
    this.#wanted = undefined;
  }

  #look() {
    if (services.hookGift.hookGiftList.length !== this.#count) this.updateList();
  }
}

interface HookGfitItem extends Skins.HookGfitItemSkin {}

class HookGfitItem extends ListRow<number> {
  #icons: CommIcon[] = [];

  constructor() {
    super();
    this.skinName = 'skins.HookGfitItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.label = i18n(Text.none);
    this.btn.addComponent(Click).trigger = () => {
      const row = services.hookGift.getBaseVo(this.data);
      return row && services.recharge.rechargeReqId(row.pid);
    };
    this.closeBtn.taps = 'exit';
    this.closeBtn.addComponent(Click).trigger = () => App.ViewMgr.close(HookGfitView);
  }

  protected override dataChanged(): void {
    this.#clear();
    const row = services.hookGift.getBaseVo(this.data);
    if (!row) return;
    this.img.source = row.icon;
    this.page.land = LANDS[(this.data - 1) % LANDS.length];
    this.page.arrange();
    const isLeft = services.hookGift.getCdTimeById(this.data) > 0;
    this.btn.showPrice(isLeft ? { money: services.rechargeConfig.getRechargeByid(row.pid)?.price ?? 0 } : 'soldOut');
    this.#icons = keyValues.toPairList(row.gift).map(({ k, v: count }) =>
      this.grpIcons.addChild(CommIcon.create({ itemData: ItemConfig.getData(k), count, isBottom: true })));
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
    this.#tick();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#clear();
  }

  #tick() {
    const left = services.hookGift.getCdTimeById(this.data);
    this.timeTxt.textFlow = left > 0 ? tr1(Text.left, DateUtils.formatByType(left, 1)) : [];
  }

  #clear() {
    App.TimerMgr.remove(this.#tick, this);
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#icons = [];
  }
}
