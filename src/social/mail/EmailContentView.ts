import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { EmailData } from './EmailModel.ts';
import { EmailViewModel, wordsOf } from './EmailViewModel.ts';

const TAKE = 12;
/** Names reach beyond their icons. */
const ICON = { width: 110, gap: 24, beside: 8 };
/** Below the text: the awards and their button, or nothing. */
const BELOW = { goods: 288, none: 24, edge: 16 } as const;
/** Of the panel, and the least room beside the awards. */
const GOODS = { width: 640, side: 36 };

export interface EmailContentView extends Skins.EmailContentViewSkin {}

/** One mail: its text, and what came with it. */
@UIDef('skins.EmailContentViewSkin', Layer.UI_Popup_Top)
export class EmailContentView extends PopupView {
  #mail: EmailData | undefined;
  #icons!: CommIconContainer;

  protected override init(): void {
    this.#icons = CommIconContainer.addContainer(this.grpGoods);
    Object.assign(this.btnReceive, { label: i18n(TAKE), taps: 'claim', onclick: () => user.email.reqReceive(this.#mail!.id) });
  }

  override open(mail: EmailData): void {
    super.open();
    this.#mail = mail;
    const { title, text } = wordsOf(mail);
    this.setTitle(title);
    this.grpText.scrollV = 0;
    this.labContentText.textFlow = tr2(text);
    this.#showGoods(mail);
    this.#showState(mail);
  }

  override close(): void {
    super.close();
    this.#icons.clear();
  }

  /** A mail that is gone by now stays as it is. */
  @observer protected updateState(): void {
    const mail = this.#mail && EmailViewModel.getInstance().getOpenEmailData(this.#mail.id);
    if (mail) this.#showState(mail);
  }

  #showGoods({ enclosure }: EmailData) {
    this.#icons.clear();
    const { width, gap, beside } = ICON;
    const whole = enclosure.length * (width + gap) - gap + 2 * beside;
    this.grpGoods.width = whole;
    this.imgGoods.visible = enclosure.length > 0;
    this.imgText.bottom = enclosure.length ? BELOW.goods : BELOW.none;
    this.scroller.bottom = this.imgText.bottom + BELOW.edge;
    // few stand in the middle, many scroll
    const side = Math.max(GOODS.side, (GOODS.width - whole) / 2);
    Object.assign(this.scrGoods, { left: side, right: side });
    this.#icons.push(enclosure.map(({ k, v }) => CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom: true })));
    this.#icons.combineDrawCall(width, gap, beside);
  }

  #showState({ enclosure, isObtain }: EmailData) {
    const hasGoods = enclosure.length > 0;
    this.btnReceive.visible = hasGoods;
    this.imgReOk.visible = hasGoods && isObtain === 1;
    UIUtils.setBtnTouchEnable(this.btnReceive, !isObtain);
  }
}
