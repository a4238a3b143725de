import { i18n, tr1 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { byTheWay } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import type { EmailData } from './EmailModel.ts';
import { EmailViewModel, wordsOf } from './EmailViewModel.ts';

const Text = { kept: 351, deleteAll: 352, takeAll: 353, read: 354, unread: 355, empty: 421, count: 424, open: 1865, taken: 10 } as const;
const DAY = 86_400;
const ALL = -1;
/** Number of mails that leave room below them. */
const FEW = 3;
/** The first award stands before the title, others behind it: the width that they share with it. */
const OTHERS = { most: 2, each: 68, width: 386 };

export interface EmailListView extends Skins.EmailListViewSkin {}

/** The player's mails. */
@UIDef(['skins.EmailListViewSkin', 'skins.EmailListItemRendererSkin'], Layer.UI_Popup_Top)
export class EmailListView extends UIView {
  #list!: ListBind<EmailListItemRenderer>;
  /** Mails keep their places while the window is open; new ones come first. */
  #places: readonly number[] = [];

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    this.#list = this.grpEmail.addComponent(ListBind).initialize({
      render: EmailListItemRenderer, renderSkin: 'skins.EmailListItemRendererSkin', arrowShow: true, layout: new VerticalLayout({ gap: 5 }),
      waits: true, nothing: [this.grpEmpty],
    });
    const { autodelete, mailtotal } = TableReader.getInit('mail_init');
    this.labTips.text = i18n(Text.kept, Number(autodelete) / DAY, mailtotal);
    this.labEmpty.text = i18n(Text.empty);
    this.btnAllDelete.label = i18n(Text.deleteAll);
    claimsAll(this.btnAllDelete, { waits: () => user.email.emailList.some(isDone), claim: () => user.email.reqAllDelete() }, 'once');
    this.btnAllReceive.label = i18n(Text.takeAll);
    claimsAll(this.btnAllReceive, { waits: () => user.email.isAllReceive === 1, claim: () => user.email.reqReceive(ALL) });
  }

  override open(): void {
    super.open();
    // asked again at the next opening if it fails
    void user.email.loadFirstEmailData();
    user.email.isOpenEmail = true;
  }

  override close(): void {
    super.close();
    this.#places = [];
  }

  @observer protected updateList(): void {
    const mails = EmailViewModel.getInstance().emailDatas.toSorted((a, b) => this.#places.indexOf(a.id) - this.#places.indexOf(b.id));
    if (user.email.isLoadFirst) this.#places = mails.map(({ id }) => id);
    this.#list.setListData(mails);
    // most players have many
    const isKnown = mails.length > 0 || user.email.isLoadFirst;
    this.grpRoom.visible = isKnown && mails.length <= FEW;
    this.imgClerk.visible = this.grpFloor.visible = !this.grpRoom.visible;
    const waiting = mails.filter(({ enclosure, isObtain }) => enclosure.length && !isObtain);
    this.labDesc.text = isKnown ? i18n(Text.count, mails.length, waiting.length) : '';
  }
}

/** Read, and nothing is left in it. */
const isDone = ({ isRead, isObtain, enclosure }: EmailData) => Boolean(isRead && (isObtain || !enclosure.length));

interface EmailListItemRenderer extends Skins.EmailListItemRendererSkin {}

class EmailListItemRenderer extends ListRow<EmailData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnOpenEmail.onclick = this.#open;
    this.panelRow.imgGround.addComponent(Click).trigger = this.#open;
  }

  protected override dataChanged(): void {
    const { data } = this;
    const { isRead, isObtain, startTime, enclosure } = data;
    const [first, ...others] = enclosure;
    const title = escapeMarkup(wordsOf(data).title.replace('{', ''));
    this.labEmailTitle.textFlow = tr1(isRead ? Text.read : Text.unread, `${title}  `);
    this.labTime.text = DateUtils.formatByType(startTime, 2);
    this.imgNew.visible = !isRead;
    this.imgEnailIcon.visible = !first;
    this.grpEnclosure.visible = first !== undefined && !isObtain;
    // a long title leaves room for one, or for the mark alone that there are more
    const room = Math.floor((OTHERS.width - this.labEmailTitle.width) / OTHERS.each);
    const shown = others.slice(0, Math.max(0, Math.min(OTHERS.most, room)));
    this.award.showAwards(first && [first]);
    this.awards.showAwards(shown);
    this.imgMore.visible = this.imgMore.inLayout = others.length > 0 && !shown.length;
    const isTaken = first !== undefined && Boolean(isObtain);
    Object.assign(this.btnOpenEmail, { label: i18n(isTaken ? Text.taken : Text.open), isDone: isTaken });
    this.panelRow.showState(first && !isObtain ? RewardState.NOTGET : RewardState.NOTATTAIN);
  }

  readonly #open = () => {
    const { data } = this;
    // the mail opens at once, whatever becomes of the request
    if (!data.isRead) byTheWay(() => user.email.reqReadEmail(data.id));
    void openView('EmailContentView', data);
  };
}
