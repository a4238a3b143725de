import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** Nothing of a reply may be there: what is missing stays as it was. */
interface Invites {
  dcnt?: number | null;
  cnt?: number | null;
  /** Invitations whose reward was claimed. */
  hg?: number[] | null;
}
type Flag = number | boolean;
interface Claimed {
  /** 1: the reward was claimed. */
  hg?: Flag | null;
  /** What it has brought. */
  ob?: AwardEntry[];
}
interface Added {
  ihg?: Flag | null;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4631: () => Invites;
    4632: () => Invites & { ob?: AwardEntry[] };
    4633: (asked: { id: number }) => Invites & { ob?: AwardEntry[] };
    4634: () => Added;
    4635: (asked: { id: number }) => Added;
    4636: () => Claimed;
    4637: (asked: { id: number }) => Claimed;
    4638: () => Claimed;
    4639: (asked: { id: number }) => Claimed;
    4640: () => Claimed;
    4641: (asked: { id: number }) => Claimed;
  }
}

/** What the host's players have done to spread the game, and what they got for it. */
export class WeChatModel {
  /** Invites of a day, and all; the day, by the age of the server. */
  @observable accessor dcnt: number | undefined;
  countedOn = 0;
  @observable accessor cnt: number | undefined;
  /** Milestones whose reward was claimed. */
  @observable accessor inviteHg: number[] | undefined;
  @observable accessor addHg: Flag | undefined;
  @observable accessor followHg: Flag | undefined;
  @observable accessor authorHg: Flag | undefined;
  @observable accessor addTableHg: Flag | undefined;

  /** Nobody waits for these. */
  async loadData(): Promise<void> {
    void Promise.all([this.weChatInvite(), this.weChatAddGift(), this.weChatFollow(), this.weChatAuthor(), this.weChatAddTable()]);
  }

  weChatInvite = async (): Promise<void> => this.#invited(await socket.fetch(4631));
  weChatInviteFri = async (): Promise<void> => this.#invited(await socket.fetch(4632));
  weChatInviteGet = async (id: number): Promise<void> => this.#invited(await socket.fetch(4633, { id }));

  weChatAddGift = async (): Promise<void> => this.#added(await socket.fetch(4634));
  weChatAddGiftGet = async (id: number): Promise<void> => this.#added(await socket.fetch(4635, { id }));

  weChatFollow = async (): Promise<void> => this.#claimed('followHg', await socket.fetch(4636));
  weChatFollowGet = async (id: number): Promise<void> => this.#claimed('followHg', await socket.fetch(4637, { id }));

  weChatAuthor = async (): Promise<void> => this.#claimed('authorHg', await socket.fetch(4638));
  weChatAuthorGet = async (id: number): Promise<void> => this.#claimed('authorHg', await socket.fetch(4639, { id }));

  weChatAddTable = async (): Promise<void> => this.#claimed('addTableHg', await socket.fetch(4640));
  weChatAddTableGet = async (id: number): Promise<void> => this.#claimed('addTableHg', await socket.fetch(4641, { id }));

  @action #invited({ dcnt, cnt, hg, ob }: Invites & { ob?: AwardEntry[] }) {
    this.dcnt = dcnt ?? this.dcnt;
    this.countedOn = user.server.openDay;
    this.cnt = cnt ?? this.cnt;
    this.inviteHg = hg ?? this.inviteHg;
    if (ob?.length) ItemUtils.showAward(ob);
  }

  #added({ ihg, ob }: Added) {
    this.#claimed('addHg', { hg: ihg, ob });
  }

  @action #claimed(flag: 'addHg' | 'followHg' | 'authorHg' | 'addTableHg', { hg, ob }: Claimed) {
    this[flag] = hg ?? this[flag];
    if (ob?.length) ItemUtils.showAward(ob);
  }
}
