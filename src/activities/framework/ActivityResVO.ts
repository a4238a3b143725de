import { observable } from 'mobx';
import { updateObject } from '../../core/merge.ts';

/** What any activity shows of itself, whatever it is. */
export interface ActTemplate {
  /** Name. */
  n: string;
  /** The picture of its tab. */
  ic?: string;
  /** Its rules. */
  des?: string;
  /** The pass level that it needs. */
  ul?: number;
  /** The open day of the server that it needs. */
  od?: number;
  /** 1: only where something can be bought. */
  sh?: number;
  /** 1: the red dot comes back each day. */
  dr?: number;
  /** 0: no countdown under its icon. */
  cd?: number;
  /** Parameters of the activity's own, parted by "|" and ",". */
  op?: string;
  /** A picture of its own. */
  bn?: string;
}

/** What the server tells of an activity; later records hold what has changed. */
export interface ActivityRecord {
  id: number;
  /** 1: it runs; 2: it is over, but still listed. */
  actState?: number;
  /** Seconds left in this state, and until something of the activity's own. */
  rs?: number;
  rms?: number;
  /** 1: the player hasn't looked at it yet. */
  actRed?: number;
  actTemp?: ActTemplate;
}

/** The record that a model keeps. Activities with more fields to observe derive their own from it. */
export class ActivityResVO implements ActivityRecord {
  declare id: number;
  declare actTemp?: ActTemplate;
  @observable accessor rs = 0;
  @observable accessor rms = 0;
  @observable accessor actState = 0;
  @observable accessor actRed = 0;

  constructor(record: object) {
    updateObject(this, record);
  }
}
