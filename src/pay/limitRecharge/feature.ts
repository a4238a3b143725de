import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class LimitRecharModel extends Unbuilt {}
const limitRecharViewModel = { updateLimitRechRemaT(_seconds: number) {} };

export const stores = {
  limitRechar: LimitRecharModel,
};
export const offers = {
  limitRechar: () => limitRecharViewModel,
};
export const atOpening = {
  64: () => user.limitRechar,
};
