import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { AvatarViewModel } from '../../social/playerCard/AvatarViewModel.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { RankEntry } from './RankData.ts';

const RANKINGS = 21;
const NOBODY = 607;

/** Opens the card of somebody in a ranking. */
export function showPlayer({ i, sid, isNpc }: RankEntry): unknown {
  if (isNpc === 1) return ToastUtils.showTipsDownToUp(i18n(NOBODY));
  const isElsewhere = sid !== undefined && sid !== user.server.serverId;
  const card = AvatarViewModel.getInst();
  return isElsewhere ? card.lookAvatar(i, sid, RANKINGS) : card.lookAvatar(i);
}
