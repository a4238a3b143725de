import { MainEvent } from '../boot/MainEvent.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { getRoleInfo } from '../core/player/getRoleInfo.ts';
import { RoleViewType } from '../core/kinds/RoleViewType.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { startPlaying } from '../guide/startPlaying.ts';

/** Nobody has named the role yet. */
const IS_NEW = 1;

export function enterFirstScene(): void {
  if (user.userInfo.isCreate === IS_NEW) {
    services.createRole.openRoleViewType = RoleViewType.CREATE;
    services.roleSelect.createSuccess();
  } else startPlaying();
  platform.updateRole(getRoleInfo(MainEvent.ENTER_GAME));
}
