import { user } from '../../core/user.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { AvatarViewModel } from '../../social/playerCard/AvatarViewModel.ts';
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
    const card = AvatarViewModel.getInst();
    const look = () => (isElsewhere ? card.lookAvatar(tid, tsid, sysId) : card.lookAvatar(tid));
    click.trigger = isEnabled ? look : undefined;
  },
};
