import { startPlaying } from '../startPlaying.ts';
import { missing } from '../../ui/Unbuilt.ts';

const createRoleModel = { openRoleViewType: 0 };
const roleSelectViewModel = { createSuccess: startPlaying };

export const offers = {
  createRole: () => createRoleModel,
  roleSelect: () => roleSelectViewModel,
};
export const views = {
  CreateRoleStoryView: missing,
  FirstLoginAwardView: missing,
  RoleSelectView: missing,
};
