import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import type { HeadPortrait } from '../../ui/widgets/HeadPortrait.ts';
import type { LegionApplyRecord } from '../LegionRecord.ts';
import { LegionUtils } from '../LegionUtils.ts';
import { LEGION_SYSTEM } from '../LegionViewModel.ts';

const STATE = 1350;

interface Parts { player: HeadPortrait; labName: Label; labState: Label }

/** Head, name and whether somebody is there; a tap on the head shows their card. */
export function showPerson({ player, labName, labState }: Parts, { id, n, lv, t }: LegionApplyRecord, head: number): void {
  player.init(AvatarUtils.getAvatarHead(head), lv);
  AvatarUtils.setInfoEnabled(player, { tid: id, tsid: user.server.serverId, sysId: LEGION_SYSTEM });
  labName.text = n;
  labState.textFlow = tr2(i18n(STATE, LegionUtils.getTimeStr(t)));
}
