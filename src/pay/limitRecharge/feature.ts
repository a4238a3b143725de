import { services } from '../../core/services.ts';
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
export const tick = (ms: number) => services.limitRechar.updateLimitRechRemaT(ms / 1000);
export const atOpening = {
  64: () => user.limitRechar,
};
