import { EmailModel } from './EmailModel.ts';

export const stores = { email: EmailModel };
export const views = {
  EmailListView: () => import('./EmailListView.ts'),
  EmailContentView: () => import('./EmailContentView.ts'),
};
