import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';

/** What the server tells of the airdrops. */
export interface AirDropRes {
  /** 0: one waits to be opened. */
  o?: number;
  /** How many were opened. */
  on?: number;
  /** Seconds until the next one is due. */
  rcd?: number;
  /** Seconds left of the running buff. */
  bcd?: number;
  /** The reward of the last one. */
  bid?: number;
  /** The question that comes first; 0 when none is open. */
  ask?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

export class AirdropData implements AirDropRes {
  @observable accessor o: number | undefined;
  @observable accessor on = 0;
  @observable accessor rcd: number | undefined;
  /** Absent while no buff runs. */
  @observable accessor bcd: number | undefined = 0;
  @observable accessor bid: number | undefined;
  @observable accessor ask: number | undefined;
  @observable accessor ob: AwardEntry[] | undefined;

  @action updateDate(record: AirDropRes): void {
    updateObject(this, record);
  }
}
