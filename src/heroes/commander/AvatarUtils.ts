import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { pictureOf } from './AvatarConfig.ts';

/** Whose head it is, and on which server. */
interface HeadOwner {
  tid: number;
  tsid?: number;
  sysId?: number;
}

/** Players' heads. */
export const AvatarUtils = {
  getAvatarHead: (skin: number): string => pictureOf(skin),

  /** A tap on the head shows the player's card. */
  setInfoEnabled(head: DisplayObject, { tid, tsid, sysId }: HeadOwner, isEnabled = true): void {
    const click = head.getComponent(Click) ?? head.addComponent(Click);
    const isElsewhere = tsid !== undefined && tsid !== user.server.serverId;
    const look = () => (isElsewhere ? services.playerCard.lookAvatar(tid, tsid, sysId) : services.playerCard.lookAvatar(tid));
    click.trigger = isEnabled ? look : undefined;
  },
};
