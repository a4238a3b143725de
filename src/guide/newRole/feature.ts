import { viewOf } from '../../core/views.ts';
import { startPlaying } from '../startPlaying.ts';
import { missing } from '../../ui/Unbuilt.ts';

const createRoleModel = { openRoleViewType: 0 };
const roleSelectViewModel = { createSuccess: startPlaying };

const firstLoginAwardViewModel = { playAnimation: () => viewOf('FirstLoginAwardView')?.setPlayAnim() };

export const offers = {
  firstLoginAward: () => firstLoginAwardViewModel,
  createRole: () => createRoleModel,
  roleSelect: () => roleSelectViewModel,
};
export const views = {
  CreateRoleStoryView: missing,
  FirstLoginAwardView: () => import('./FirstLoginAwardView.ts'),
  RoleSelectView: missing,
};
