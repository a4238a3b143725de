import { viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { CreateRoleModel } from './CreateRoleModel.ts';
import { RoleSelectViewModel } from './RoleSelectViewModel.ts';


const firstLoginAwardViewModel = { playAnimation: () => viewOf('FirstLoginAwardView')?.setPlayAnim() };

export const offers = {
  firstLoginAward: () => firstLoginAwardViewModel,
  createRole: () => singleton(CreateRoleModel),
  roleSelect: () => RoleSelectViewModel.getInst(),
};
export const views = {
  CreateRoleStoryView: () => import('./CreateRoleStoryView.ts'),
  FirstLoginAwardView: () => import('./FirstLoginAwardView.ts'),
  RoleSelectView: () => import('./RoleSelectView.ts'),
};
