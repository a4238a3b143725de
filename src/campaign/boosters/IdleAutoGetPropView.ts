import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { isCloseShare } from '../../core/gates/edition.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { SharedReward } from '../SharedReward.ts';
import { AdManager } from './AdManager.ts';

const Text = {
  about: 115, each: 116, buy: 8, share: 117, held: 118, buysLeft: 1159, sharesLeft: 1158,
} as const;
const HEIGHT = { withShare: 470, withoutShare: 340 };

const countColour = (remaining: number) => (remaining >= 1 ? TextColor._YELLOW_LIGHT : TextColor._RED);

export interface IdleAutoGetPropView extends Skins.IdleAutoGetPropSkin {}

/** Energy for boosters, to be bought or to be had for sharing the game. */
@UIDef('skins.IdleAutoGetPropSkin', 'UI_Popup_Top')
export class IdleAutoGetPropView extends PopupView {
  readonly #ads = AdManager.getInstance();
  readonly #share = new SharedReward(() => this.#ads.share());

  protected override init(): void {
    super.init();
    this.labDes1.text = i18n(Text.about);
    this.labDes2.text = this.labDes3.text = i18n(Text.each);
    this.btnBuy.label = i18n(Text.buy);
    this.btnShare.label = i18n(Text.share);
    const icon = ItemConfig.getData(AdManager.costOf(AdManager.ENERGY).k)?.icon;
    for (const picture of [this.imgProp1, this.imgProp2, this.imgProp3]) picture.source = icon;
    this.imgPrice.source = ItemConfig.getData(ItemId.diamond)?.icon;
    this.labCount1.text = `X${AdManager.cost('costReward').v}`;
    this.labCount2.text = `X${AdManager.cost('shareReward').v}`;
    this.btnBuy.addComponent(Click).trigger = () => this.#ads.purchase();
    this.btnShare.addComponent(Click).trigger = () => {
      return platform.checkFuncON(FunctionID.SHIELD_SHARE) ? this.#share.ask() : this.#ads.share();
    };
  }

  override open(): void {
    super.open();
    this.#share.listen();
    this.grpShare.visible = !isCloseShare();
    this.grpPanel.height = this.grpShare.visible ? HEIGHT.withShare : HEIGHT.withoutShare;
  }

  override close(): void {
    super.close();
    this.#share.ignore();
  }

  @observer protected drawCounts(): void {
    const { remainOfBuy, remainOfShare } = this.#ads;
    const price = AdManager.setting('cost');
    this.labHas.text = i18n(Text.held, BigNumUtils.format(user.bag.getCount(AdManager.costOf(AdManager.ENERGY).k)));
    this.labRemain1.textFlow = tr1(Text.buysLeft, countColour(remainOfBuy), remainOfBuy);
    this.labRemain2.textFlow = tr1(Text.sharesLeft, countColour(remainOfShare), remainOfShare);
    this.labPrice.text = price;
    this.labPrice.textColor = ItemUtils.isEnough(ItemId.diamond, price) ? TextColor.WHITE : TextColor.RED;
  }
}
