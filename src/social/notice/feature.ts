import { NoticeModel } from './NoticeModel.ts';
import { NoticeViewModel } from './NoticeViewModel.ts';

export const stores = { notice: NoticeModel };
export const offers = { notice: () => NoticeViewModel.getInstance() };
export const views = { NoticeView: () => import('./NoticeView.ts') };
