import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

export interface SettingNoticeVo {
  id: number;
  title: string;
  /** With markup. */
  context: string;
  isRead: number;
}
interface Board {
  notices?: SettingNoticeVo[] | null;
  /** 1: some notice is unread. */
  nrp?: number | null;
}

declare global {
  interface Protocol {
    2004: (asked: { cdkey: string }) => { ob: AwardEntry[] };
    2014: (asked: { nid: number }) => Board;
    2015: () => Board;
    2017: (asked: { ty: number; content: string }) => object;
  }
}

const THANKS = 1022;

/** The server's notices, gift codes, and what the player has to say. */
export class SettingModel {
  @observable accessor notices: SettingNoticeVo[] | undefined;
  @observable accessor nrp = 0;

  parsData({ nrp }: Board): void {
    this.updateNoticeRed(nrp);
  }

  pushUpdate({ nrp }: Board): void {
    this.updateNoticeRed(nrp);
  }

  async loadNotice(): Promise<void> {
    this.#take(await socket.fetch(2015));
  }

  async cancelNoticeRed(nid: number): Promise<void> {
    this.#take(await socket.fetch(2014, { nid }));
  }

  async reqCdkey(cdkey: string): Promise<void> {
    ItemUtils.showAward((await socket.fetch(2004, { cdkey })).ob);
  }

  async reqFeedbackProblem(ty: number, content: string): Promise<void> {
    await socket.fetch(2017, { ty, content });
    ToastUtils.show(THANKS);
  }

  @action updateNotices(notices?: SettingNoticeVo[] | null): void {
    this.notices = notices ?? this.notices;
  }

  @action updateNoticeRed(nrp?: number | null): void {
    this.nrp = nrp ?? this.nrp;
  }

  getRoleLables = (kind: number): number[] => services.avatarConfig.roleLables[kind] ?? [];

  #take({ notices, nrp }: Board) {
    this.updateNotices(notices);
    this.updateNoticeRed(nrp);
  }
}
