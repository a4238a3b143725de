

const combineSignViewModel = { isUnLock() {} };

export const offers = {
  combineSign: () => combineSignViewModel,
};
