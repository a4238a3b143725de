import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class SuperRepayModel extends Unbuilt {
  update() {}
}

export const stores = {
  superRepay: SuperRepayModel,
};
export const tick = () => user.superRepay.update();
export const atOpening = {
  63: () => user.superRepay,
};
