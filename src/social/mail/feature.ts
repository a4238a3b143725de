import { user } from '../../core/user.ts';
import { EmailModel } from './EmailModel.ts';

export const stores = { email: EmailModel };
export const atLogin = () => [user.email];
export const tick = (ms: number) => user.email.update(ms / 1000);
export const views = {
  EmailListView: () => import('./EmailListView.ts'),
  EmailContentView: () => import('./EmailContentView.ts'),
};
