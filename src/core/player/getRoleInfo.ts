import { MainData } from '../../boot/MainData.ts';
import type { RoleReport } from '../../boot/Platform.ts';
import { DateUtils } from '../values/DateUtils.ts';
import { user } from '../user.ts';

/** What the host is told about the role. */
export function getRoleInfo(updateType: RoleReport['updateType']): RoleReport {
  const { id, ne } = MainData.accountData.lastServer!;
  return {
    role_id: user.userInfo.userId,
    role_name: user.userInfo.name,
    role_level: user.level.level,
    server_id: id,
    server_name: ne,
    has_gold: user.resource.diamond,
    role_power: user.userProperty.fightScore,
    create_time: DateUtils.getTime(true),
    updateType,
    vip_level: user.userVip.vipLevel,
  };
}
