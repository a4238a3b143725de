import { action, observable } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { socket } from '../../core/socket.ts';

/** A hero on somebody's card. */
export interface AvatarHero {
  hid: number;
  /** Name. */
  n: string;
  q: number;
  /** Its picture. */
  ic: string;
  /** Level. */
  lv?: number;
  s?: number;
  bav?: object;
  /** Breaks and degree. */
  awk?: number;
  a?: number;
  he?: number[];
  hc?: number[];
}

/** What is known of another player. */
export interface AvatarVo {
  id: number;
  /** Name. */
  n: string;
  /** The level that he passed last. */
  oid?: number;
  s: number;
  /** His legion and his server. */
  ln?: string;
  sn: string;
  /** Rows of "skin_base" for his head and his figure. */
  h: number;
  mg: number;
  /** What he wears, by kind. */
  ap?: Record<number, number>;
  ws?: Record<number, AvatarHero>;
  /** 1: a friend; on the black list; can be talked to. */
  f?: number;
  b?: number;
  bf?: number;
}

declare global {
  interface Protocol {
    2013: (asked: { tid: number; tsid?: number; sysId?: number }) => AvatarVo;
    3058: (asked: { targetId: number }) => { fr?: FightReport };
  }
}

/** The player whose card was opened last. */
export class AvatarModel {
  @observable accessor avatarVo: AvatarVo | undefined = undefined;

  async lookAvatar(tid: number, tsid?: number, sysId?: number): Promise<void> {
    this.updateAvatarVo(await socket.fetch(2013, { tid, ...(tsid && { tsid, sysId }) }));
  }

  fightScuffle(targetId: number): Promise<{ fr?: FightReport }> {
    return socket.fetch(3058, { targetId });
  }

  /** Another card, or with `merge` news of the one that is there. */
  @action updateAvatarVo(record: Partial<AvatarVo> | undefined, merge = false): void {
    if (!record) return;
    if (!merge) this.avatarVo = record as AvatarVo;
    else if (this.avatarVo?.id === record.id) {
      const news = Object.entries(record).filter(([, value]) => value !== undefined && value !== null);
      this.avatarVo = { ...this.avatarVo!, ...Object.fromEntries(news) };
    }
  }
}
