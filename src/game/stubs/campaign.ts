import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}
export class ForbidAreaModel extends Unbuilt {
  getFightCountryAddAttr(_camp: number, _attribute: number) {
    return 0;
  }
}

class Ticking extends Unbuilt {
  update(_elapsed: number) {}
}
export const braveTrialsModel = new Ticking();

export const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
};
