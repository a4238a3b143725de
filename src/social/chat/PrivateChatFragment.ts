import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { FriendListKind } from '../friends/FriendConfig.ts';
import { Channel, type ChatActor } from './ChatMessage.ts';
import './MessageList.ts';

const FRIENDS = 3801;
const PRIVATE_CHAT = 20017;
const Text = { sayHello: 1861, chooseSomebody: 1862 } as const;
const EVENTS = ['CHAT_PRIVATE_DEL_RES', 'CHAT_PRIVATE_STATUS'];

export interface PrivateChatFragment extends Skins.PrivateChatFragmentSkin {}

/** Private talks: the partners, and what was said with the one who is chosen. */
@UIDef(['skins.PrivateChatFragmentSkin', 'skins.PrivateChatHeadSkin'])
export class PrivateChatFragment extends Fragment {
  #contacts!: ListBind<PrivateChatHead>;
  /** Whose talks were asked for and have not come, with the marks of that connection. */
  readonly #asked = new Map<number, object>();
  /** Whose talk is on show. */
  #shown: number | undefined;

  override onCreateView(): void {
    super.onCreateView();
    this.#contacts = this.grpContacts.addComponent(ListBind).initialize({
      render: PrivateChatHead, renderSkin: 'skins.PrivateChatHeadSkin', layout: new HorizontalLayout({ gap: 0 }),
    }, (card?: ChatActor) => this.onSelect(card));
    for (const event of EVENTS) EventMgr.inst.on(event, this.updateContact, this);
  }

  override onDestroyView(): void {
    super.onDestroyView();
    for (const event of EVENTS) EventMgr.inst.remove(event, this.updateContact, this);
  }

  override open(): void {
    user.chat.setRecordNewByChannel(Channel.private);
    this.onResume();
  }

  override onResume(): void {
    // without an answer the last known marks stay
    void user.chat.privateLoadStatus();
  }

  override close(): void {
    this.messages.clear();
  }

  /** The free place leads to where partners are found. */
  onSelect(card: ChatActor | undefined): void {
    if (!card) route(FRIENDS, { type: FriendListKind.ADD, backId: PRIVATE_CHAT });
    else if (card.aid !== user.chat.targetId) user.chat.setTargetId(card);
  }

  @observer protected updateContact(): void {
    const { chat } = user;
    const partners = chat.getPcs();
    this.#contacts.setListData(partners).startAt(partners.findIndex((card) => card?.aid === chat.targetId));
  }

  @observer protected updateContent(): void {
    const { chat } = user;
    const partner = chat.getPcByAid(chat.targetId);
    if (partner) this.#prepare(partner.aid);
    if (partner?.aid !== this.#shown) this.messages.clear();
    this.#shown = partner?.aid;
    const messages = partner ? chat.getPrivateByAid(partner.aid) : [];
    this.messages.showMessages(messages);
    if (messages.length) this.hint.hide();
    else this.hint.show(i18n(partner ? Text.sayHello : Text.chooseSomebody));
  }

  /** What is shown is read; what was said before is asked for once, and again when the store has forgotten it. */
  #prepare(aid: number) {
    const { chat } = user;
    const { recordLoadPrivate: marks } = chat;
    chat.readMsgForTarget(aid);
    if (chat.hasLoadPM(aid)) this.#asked.delete(aid);
    else if (this.#asked.get(aid) !== marks) {
      this.#asked.set(aid, marks);
      void chat.privateLoad(aid);
    }
  }
}

interface PrivateChatHead extends Skins.PrivateChatHeadSkin {}

/** A partner, or the free place at the end. */
class PrivateChatHead extends ListRow<ChatActor | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnClose.addComponent(Click).trigger = (event: FingerEvent) => {
      // the card itself isn't chosen
      event.stopPropagation();
      return user.chat.privateDel(this.data!.aid);
    };
  }

  protected override dataChanged(): void {
    const { data: card } = this;
    this.grpAdd.visible = !card;
    this.grpCard.visible = card !== undefined;
    if (!card) return;
    this.imgChosen.visible = card.aid === user.chat.targetId;
    this.imgOnline.source = card.ol === 1 ? 'lt_img_zx_png' : 'lt_img_lx_png';
    this.head.init(AvatarUtils.getAvatarHead(card.i ?? 0), card.lv);
    this.head.appearance(card.h);
    this.labName.text = card.n;
  }
}
