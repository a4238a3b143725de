import { action, observable, runInAction } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateArray } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

/** A player in one of the lists. */
export interface FriendRecord {
  id: number;
  /** Name. */
  n: string;
  /** Row of "skin_base" whose head stands for them. */
  h: number;
  /** Level. */
  lv: number;
  /** Their legion. */
  ln?: string;
  /** Their power. */
  s: number | string;
  /** For how many ms they have been offline; 0 while they play. */
  lo?: number;
  /** Among those found: 1 can be asked, 2 was asked, 3 is a friend. */
  k?: number;
}

/** The lists and flags of the model, and what has changed in them. */
interface FriendBody {
  /** Friends. */
  f?: FriendRecord[];
  /** Who asks to become one. */
  a?: FriendRecord[];
  /** The black list. */
  b?: FriendRecord[];
  /** Who was suggested or found. */
  se?: FriendRecord[];
  /** Gifts by friend: 0 waits, 1 was taken today. */
  g?: Record<number, number>;
  /** Who was given one today. */
  s?: number[];
  /** 1: requests wait. */
  ha?: number;
  /** 1: gifts wait. */
  hg?: number;
  /** 1: gifts can be given. */
  hs?: number;
  /** Friends who are gone. */
  rf?: number[];
  /** New states of those found. */
  as?: Record<number, number>;
  /** New friends. */
  nf?: FriendRecord[];
  /** Requests that are gone. */
  ra?: number[];
  /** A new request. */
  na?: FriendRecord;
}

declare global {
  interface Protocol {
    3921: () => FriendBody;
    3922: () => FriendBody;
    3923: (asked: { tid: number; ac: number }) => FriendBody & { mg?: unknown };
    3924: (asked: { tids: string }) => FriendBody;
    3925: (asked: { tid: number }) => FriendBody;
    3926: () => FriendBody;
    3927: (asked: { name: string }) => FriendBody;
    3928: (asked: { tid: number }) => FriendBody;
    3929: (asked: { tid: number }) => FriendBody & { ob?: AwardEntry[] };
    3930: () => FriendBody;
    3931: (asked: { tid: number }) => FriendBody;
    3932: (asked: { tid: number }) => FriendBody;
    3933: () => FriendBody;
  }
}

const Text = { taken: 1131, given: 1132, nobody: 1139, asked: 7144, removed: 7146 } as const;
/** What a reply leaves out stays as it was. */
type Sent<Name extends keyof FriendBody> = FriendBody[Name] | null;

const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));

/** Friends, requests, the black list, and the gifts of the day. */
export class FriendModel {
  /** Friends. */
  @observable accessor f: FriendRecord[] | undefined = undefined;
  /** Who asks to become a friend. */
  @observable accessor a: FriendRecord[] | undefined = undefined;
  /** The black list. */
  @observable accessor b: FriendRecord[] | undefined = undefined;
  /** The last ones that were suggested or found. */
  @observable accessor se: FriendRecord[] | undefined = undefined;
  /** Gifts by friend: 0 waits, 1 was taken today. */
  @observable accessor g: Record<number, number> | undefined = undefined;
  /** Who was given one today. */
  @observable accessor s: number[] | undefined = undefined;
  /** 1: requests wait. */
  @observable accessor ha: number | undefined = undefined;
  /** 1: gifts wait. */
  @observable accessor hg: number | undefined = undefined;
  /** 1: gifts can be given. */
  @observable accessor hs: number | undefined = undefined;

  async loadData(): Promise<void> {
    const message = await socket.request(3933);
    this.unRegisterPushMsg();
    this.registerPushMsg();
    runInAction(() => this.updateData(message));
  }

  registerPushMsg(): void {
    socket.addListener(3921, this.updateData);
  }

  unRegisterPushMsg(): void {
    socket.removeListener(3921);
  }

  // --- requests; a tid of -1 means all ---

  async loadFriend(): Promise<void> {
    this.updateData(await socket.request(3922));
  }

  async loadApply(): Promise<void> {
    const { a, ra, ha } = (await socket.request(3930)).body;
    this.updateA(a);
    this.updateAByRa(ra);
    this.updateHa(ha);
  }

  async dealApply(tid: number, ac: number): Promise<FriendBody & { mg?: unknown }> {
    const body = await socket.fetch(3923, { tid, ac });
    this.updateA(body.a);
    this.updateAByRa(body.ra);
    this.updateFByNf(body.nf);
    this.updateHa(body.ha);
    this.updateHs(body.hs);
    return body;
  }

  async addFriend(tids?: string): Promise<void> {
    if (!tids) {
      tell(Text.nobody);
      return;
    }
    const { body } = await socket.request(3924, { tids });
    this.updateSeByAs(body.as);
    tell(Text.asked);
  }

  async removeFriend(tid: number): Promise<void> {
    const { rf, hg, hs } = (await socket.request(3925, { tid })).body;
    this.updateFByRf(rf);
    this.updateHg(hg);
    this.updateHs(hs);
    user.avatar.updateAvatarVo({ id: tid, f: 0 }, true);
    tell(Text.removed);
  }

  async recommend(): Promise<void> {
    this.updateSe((await socket.request(3926)).body.se);
  }

  async search(name: string): Promise<void> {
    this.updateSe((await socket.request(3927, { name })).body.se);
  }

  async giveGift(tid: number): Promise<void> {
    const { s, hs } = (await socket.request(3928, { tid })).body;
    this.updateS(s);
    this.updateHs(hs);
    tell(Text.given);
  }

  async getGift(tid: number): Promise<void> {
    const { g, hg, ob = [] } = (await socket.request(3929, { tid })).body;
    this.updateG(g);
    this.updateHg(hg);
    ItemUtils.showAward(ob);
    tell(Text.taken);
  }

  async addBlack(tid: number): Promise<void> {
    const { b, f, hg, hs } = (await socket.request(3931, { tid })).body;
    this.updateB(b);
    this.updateF(f);
    this.updateHg(hg);
    this.updateHs(hs);
    user.avatar.updateAvatarVo({ id: tid, b: 1, f: 0 }, true);
  }

  async removeBlack(tid: number): Promise<void> {
    this.updateB((await socket.request(3932, { tid })).body.b);
    user.avatar.updateAvatarVo({ id: tid, b: 0 }, true);
  }

  // --- what has changed ---

  /** A whole reply: first the fields that it brings, then the changes to them. */
  readonly updateData = ({ body }: Pick<Message<FriendBody>, 'body'>): void => {
    this.updateF(body.f);
    this.updateG(body.g);
    this.updateB(body.b);
    this.updateS(body.s);
    this.updateSe(body.se);
    this.updateA(body.a);
    this.updateHa(body.ha);
    this.updateHg(body.hg);
    this.updateHs(body.hs);
    this.updateFByRf(body.rf);
    this.updateSeByAs(body.as);
    this.updateFByNf(body.nf);
    this.updateAByRa(body.ra);
    this.updateFByNa(body.na);
  };

  @action updateF(f: Sent<'f'>): void {
    this.f = f ?? this.f;
  }

  @action updateG(g: Sent<'g'>): void {
    this.g = g ?? this.g;
  }

  @action updateB(b: Sent<'b'>): void {
    this.b = b ?? this.b;
  }

  @action updateS(s: Sent<'s'>): void {
    this.s = s ?? this.s;
  }

  @action updateSe(se: Sent<'se'>): void {
    this.se = se ?? this.se;
  }

  @action updateA(a: Sent<'a'>): void {
    this.a = a ?? this.a;
  }

  @action updateHa(ha: Sent<'ha'>): void {
    this.ha = ha ?? this.ha;
  }

  @action updateHg(hg: Sent<'hg'>): void {
    this.hg = hg ?? this.hg;
  }

  @action updateHs(hs: Sent<'hs'>): void {
    this.hs = hs ?? this.hs;
  }

  @action updateFByRf(gone: readonly number[] | undefined): void {
    if (gone && this.f?.length) this.f = this.f.filter(({ id }) => !gone.includes(id));
  }

  @action updateFByNf(friends: readonly FriendRecord[] | undefined): void {
    if (!friends) return;
    this.f = [...(this.f ?? []), ...friends];
    for (const { id } of friends) user.avatar.updateAvatarVo({ id, f: 1 }, true);
  }

  @action updateSeByAs(states: Readonly<Record<number, number>> | undefined): void {
    if (states) this.se = this.se?.map((one) => (one.id in states ? { ...one, k: states[one.id] } : one));
  }

  @action updateAByRa(gone: readonly number[] | undefined): void {
    if (gone) this.a = this.a?.filter(({ id }) => !gone.includes(id));
  }

  @action updateFByNa(request: FriendRecord | undefined): void {
    if (!request) return;
    this.a ??= [];
    updateArray(this.a, [request]);
  }
}
