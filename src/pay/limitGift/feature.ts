import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

/** The gifts for passed levels, of which none is on offer. */
const limitGiftModel = new Unbuilt() as { loadData(_body?: unknown): Promise<unknown> };

const limitGiftViewModel = {
  ShowGiftData: [] as object[],
  isRed: false,
  limitWidgtData: undefined as { id: number } | undefined,
  updateGiftTime(_seconds: number) {},
};

export const offers = {
  limitGift: () => limitGiftViewModel,
  limitGiftModel: () => limitGiftModel,
};
export const views = {
  LimitGiftView: notBuilt,
};
