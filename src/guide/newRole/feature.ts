import { startPlaying } from '../startPlaying.ts';
import { missing } from '../../ui/Unbuilt.ts';

const createRoleModel = { openRoleViewType: 0 };
const roleSelectViewModel = { createSuccess: startPlaying };

const firstLoginAwardViewModel = { playAnimation() {} };

export const offers = {
  firstLoginAward: () => firstLoginAwardViewModel,
  createRole: () => createRoleModel,
  roleSelect: () => roleSelectViewModel,
};
export const views = {
  CreateRoleStoryView: missing,
  FirstLoginAwardView: missing,
  RoleSelectView: missing,
};
