

const openViewModel = { checkOpenPop() {}, checkOpenRed(_route: number) {} };

export const offers = {
  open: () => openViewModel,
};
