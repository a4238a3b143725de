

const wxShareGiftViewModel = { activityId: 10022 };

export const offers = {
  shareGift: () => wxShareGiftViewModel,
};
