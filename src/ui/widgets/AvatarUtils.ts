import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { HeadPortrait } from './HeadPortrait.ts';

interface Player {
  tid: number;
  /** His server, and the system that asks for him there. */
  tsid?: number;
  sysId: number;
}

/** Heads of players. */
export const AvatarUtils = {
  /** The picture of a head. */
  getAvatarHead: (skin: number | undefined): string => TableReader.row('skin_base', skin ?? 0)?.picture ?? '',

  /** A tap on the head opens that player's card. */
  setInfoEnabled(head: HeadPortrait, { tid, tsid, sysId }: Player, enabled = true): void {
    const isElsewhere = tsid !== undefined && tsid !== user.server.serverId;
    head.setInfoEnabled(() => (isElsewhere ? services.avatar.lookAvatar(tid, tsid, sysId) : services.avatar.lookAvatar(tid)), enabled);
  },
};
