import { Unbuilt } from '../../ui/Unbuilt.ts';

class NoticeModel extends Unbuilt {}
const noticeViewModel = { isPlayEnd() {} };

export const stores = {
  notice: NoticeModel,
};
export const offers = {
  notice: () => noticeViewModel,
};
