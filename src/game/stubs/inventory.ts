import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

interface EquipRecord {
  config: { quality: number };
}

export class Bag extends Unbuilt {
  getCount(_id: number | string): string {
    return '0';
  }
}

export class ShopModel extends Unbuilt {
  update(_seconds: number) {}
}

export class Equip extends Unbuilt {
  of(_uid: string | number): EquipRecord | undefined {
    return undefined;
  }
}
export class WorkModel extends Unbuilt {}

type PushHandler = (value: any) => void;

export const bagUpdate = { addBagPushListener(_key: string, _handler: PushHandler, _owner: object) {} };
export const bagRoute = { openItemDetail: tellUnbuilt };
export const buildViewModel = { openSuitView: tellUnbuilt };

type Shop = { opensystemid: number };
export const shopConfig = {
  ofSystemId: (_system: number): Shop | undefined => undefined,
  getShopItem: (_page: number, _key: number): object | undefined => undefined,
};
export const equipConfig = { getSubstituteConfig: () => ({ quality: Infinity, cost: undefined }) };
export const equipSuit = { getStarSuits: (_suit: number): object[] | undefined => undefined };
export const watchEquip = tellUnbuilt;
