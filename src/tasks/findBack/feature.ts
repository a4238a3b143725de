import { Unbuilt } from '../../ui/Unbuilt.ts';

class FindBackModel extends Unbuilt {}

export const stores = {
  findBack: FindBackModel,
};
