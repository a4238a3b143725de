import { MainEvent } from '../boot/MainEvent.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { getRoleInfo } from '../core/player/getRoleInfo.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { startPlaying } from '../guide/startPlaying.ts';

/** The role is new: nobody has named it yet. */
const CREATE = 1;

export function enterFirstScene(): void {
  if (user.userInfo.isCreate === CREATE) {
    services.createRole.openRoleViewType = CREATE;
    services.roleSelect.createSuccess();
  } else startPlaying();
  platform.updateRole(getRoleInfo(MainEvent.ENTER_GAME));
}
