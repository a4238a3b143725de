import { action, observable } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { socket } from '../../core/socket.ts';

/** A hero on somebody's card. */
export interface AvatarHero {
  hid: number;
  /** Name. */
  n: string;
  /** Quality. */
  q: number;
  /** Its picture. */
  ic: string;
  /** Level. */
  lv?: number;
  /** Stars. */
  s?: number;
  bav?: object;
  /** Breaks. */
  awk?: number;
  /** Degree. */
  a?: number;
  /** The equipment that it wears. */
  he?: number[];
  /** The commands that it carries out. */
  hc?: number[];
}

/** What is known of another player. */
export interface AvatarVo {
  id: number;
  /** Name. */
  n: string;
  /** The level that they passed last. */
  oid?: number;
  /** Power. */
  s: number;
  /** The legion. */
  ln?: string;
  /** The server. */
  sn: string;
  /** Row of "skin_base" for the head. */
  h: number;
  /** Row of "skin_base" for the figure. */
  mg: number;
  /** What they wear, by kind. */
  ap?: Record<number, number>;
  /** The heroes who fight. */
  ws?: Record<number, AvatarHero>;
  /** 1: a friend. */
  f?: number;
  /** 1: on the black list. */
  b?: number;
  /** 1: can be reached. */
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
