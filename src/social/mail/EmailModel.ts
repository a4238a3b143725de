import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** A mail as the server sends it. */
export interface MailRecord {
  id: number;
  /** Row of "mail_mail". */
  tid?: number;
  /** Its own title, without such a row. */
  t?: string;
  /** Its own text. */
  c?: string;
  /** When it was sent, in milliseconds since 1970. */
  st: number;
  /** For how many ms it stays once it was read and emptied. */
  ep?: number;
  /** 1: read. */
  ir?: number;
  /** 1: its attachments were taken. */
  io?: number;
  /** 1: by a template, 2: with a title of its own. */
  ty?: number;
  /** What fills the places of title and text. */
  fi?: (string | number)[];
  att?: AwardEntry[];
}

export class EmailData {
  readonly id: number;
  readonly tid: number | undefined;
  readonly title: string | undefined;
  readonly content: string;
  readonly startTime: number;
  readonly endTime: number;
  isRead: number;
  isObtain: number;
  readonly type: number | undefined;
  readonly arrContent: (string | number)[];
  readonly enclosure: AwardEntry[];
  /** The model's clock when it came, or was read or emptied. */
  cd = 0;

  constructor({ id, tid, t, c = '', st, ep = 0, ir = 0, io = 0, ty, fi = [], att = [] }: MailRecord) {
    this.id = id;
    this.tid = tid;
    this.title = t;
    this.content = c;
    this.startTime = st;
    this.endTime = ep;
    this.isRead = ir;
    this.isObtain = io;
    this.type = ty;
    this.arrContent = fi;
    this.enclosure = att;
  }

  setCd(clock: number): void {
    this.cd = clock;
  }

  updateRead(): void {
    this.isRead = 1;
  }

  updateObtain(): void {
    this.isObtain = 1;
  }
}

interface Flags {
  /** 1: something is unread. */
  ur?: number;
  /** 1: attachments wait. */
  uo?: number;
}

declare global {
  interface Protocol {
    3101: () => Flags & { msgs?: MailRecord[]; rm?: number[] };
    3102: (asked: { count: number }) => { msgs?: MailRecord[] };
    3103: (asked: { mid: number }) => Flags & { ids?: number[] };
    3104: (asked: { mid: number }) => Flags & { ids?: number[]; ob?: AwardEntry[] };
    3105: () => Flags;
    3106: () => Flags & { rm?: number[] };
  }
}

const EVERY = -1;

/**
 * The player's mails. The list is fetched when it is first opened, and the server tells of new ones. What it told while
 * the line was gone comes with the next login.
 */
export class EmailModel {
  @noted('emailObserver') accessor emailList: EmailData[] = [];
  @observable accessor emailObserver = 0;
  @observable accessor isAllRead = 0;
  @observable accessor isAllReceive = 0;
  /** The player has opened the list since the last mail came. */
  @observable accessor isOpenEmail = false;
  isLoadFirst = false;
  private _cdTime = 0;

  /** Seconds that the model has counted. */
  get cd(): number {
    return this._cdTime;
  }

  async loadData(): Promise<void> {
    const flags = await socket.fetch(3105);
    socket.removeListener(3101);
    socket.addListener(3101, ({ body }) => this.#onPush(body));
    this.#setFlags(flags);
    if (this.isLoadFirst) this.#renew((await socket.fetch(3102, { count: EVERY })).msgs);
  }

  async loadFirstEmailData(): Promise<void> {
    if (this.isLoadFirst) return;
    const { msgs } = await socket.fetch(3102, { count: EVERY });
    this.isLoadFirst = true;
    this.addEmailData(msgs);
  }

  async reqReadEmail(mid: number): Promise<void> {
    const reply = await socket.fetch(3103, { mid });
    this.updateReadEmail(reply.ids);
    this.#setFlags(reply);
  }

  /** Takes the attachments of a mail, or with -1 of all. */
  async reqReceive(mid: number): Promise<void> {
    const reply = await socket.fetch(3104, { mid });
    this.updateReceiveEmail(reply.ids);
    this.#setFlags(reply);
    ItemUtils.showAward(reply.ob);
  }

  async reqAllDelete(): Promise<void> {
    const reply = await socket.fetch(3106);
    this.removeEmailID(reply.rm);
    this.#setFlags(reply);
  }

  update(seconds: number): void {
    this._cdTime += seconds;
  }

  @action notify(): void {
    this.emailObserver++;
  }

  createEmail(record: MailRecord): EmailData {
    const mail = new EmailData(record);
    mail.setCd(this.cd);
    return mail;
  }

  addEmailData(records: readonly MailRecord[] = []): void {
    for (const record of records) {
      if (!this.emailList.some(({ id }) => id === record.id)) this.emailList.unshift(this.createEmail(record));
    }
    this.notify();
  }

  removeEmailID(ids: readonly number[] = []): void {
    this.emailList = this.emailList.filter(({ id }) => !ids.includes(id));
    this.notify();
  }

  updateReadEmail(ids: readonly number[] = []): void {
    for (const mail of this.#listed(ids)) {
      mail.updateRead();
      if (mail.isObtain) mail.setCd(this.cd);
    }
    this.notify();
  }

  updateReceiveEmail(ids: readonly number[] = []): void {
    for (const mail of this.#listed(ids)) {
      mail.updateObtain();
      mail.updateRead();
      mail.setCd(this.cd);
    }
    this.notify();
  }

  @action updateAllReadState(state: number): void {
    this.isAllRead = state;
  }

  @action updateAllReceiveState(state: number): void {
    this.isAllReceive = state;
  }

  /** Mails that didn't change keep the time since they were read or emptied. A reply without mails tells nothing. */
  #renew(records: readonly MailRecord[] | undefined) {
    if (!records) return;
    const known = new Map(this.emailList.map((mail) => [mail.id, mail]));
    if (records.some(({ id }) => !known.has(id))) this.isOpenEmail = false;
    this.emailList = records.map((record) => {
      const mail = this.createEmail(record);
      const before = known.get(mail.id);
      if (before && before.isRead === mail.isRead && before.isObtain === mail.isObtain) mail.setCd(before.cd);
      return mail;
    });
    this.notify();
  }

  #listed(ids: readonly number[]) {
    return this.emailList.filter(({ id }) => ids.includes(id));
  }

  #setFlags({ ur, uo }: Flags) {
    if (ur !== undefined) this.updateAllReadState(ur);
    if (uo !== undefined) this.updateAllReceiveState(uo);
  }

  @action #onPush({ msgs, rm, ...flags }: Flags & { msgs?: MailRecord[]; rm?: number[] }) {
    this.isOpenEmail = false;
    this.#setFlags(flags);
    this.addEmailData(msgs);
    this.removeEmailID(rm);
  }
}
