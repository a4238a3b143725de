import { notBuilt } from '../../ui/Unbuilt.ts';

const onlineGiftViewModel = { isShow: false, red: false };

export const offers = {
  onlineGift: () => onlineGiftViewModel,
};
export const views = {
  OnlineGiftView: notBuilt,
};
