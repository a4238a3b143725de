import { action, observable } from 'mobx';
import { wallTime } from '../../engine/loop.ts';
import { ModelBase } from '../../framework/ModelBase.ts';
import { DateUtils } from '../values/DateUtils.ts';

/** What the server says about itself and the role on it. */
class ServerModelData {
  /** When the role was made. */
  ct = 0;
  /** 1 until the role has a name. */
  cr = 0;
  sid = 0;
  /** The label shown beside the player's name. */
  sa = '';
  /** 1: the first login. */
  fl = 0;
  /** All that was ever paid. */
  @observable accessor r = 0;
  /** Since how many days the server is open. */
  @observable accessor od = 0;
  /** The return on recharges. */
  @observable accessor rs: number | Record<string, number> = 0;
  time = 0;
  @observable accessor nrp = 0;
  crd = 0;
}

type Body = Partial<ServerModelData>;
const FIELDS = ['ct', 'cr', 'sid', 'sa', 'fl', 'r', 'od', 'rs', 'time', 'nrp', 'crd'] as const;
const PUSHED = ['r', 'od', 'rs', 'nrp', 'crd'] as const;

/** The server that the role lives on. */
export class ServerModel extends ModelBase<ServerModelData> {
  /** By the phone's clock. */
  #loggedInAt = 0;

  constructor() {
    super();
    this.serverData = new ServerModelData();
  }

  /** When the role was made. */
  get registerTime() {
    return this.serverData.ct;
  }

  /** 1 until the role has a name. */
  get isFirstCreat() {
    return this.serverData.cr;
  }

  get serverId() {
    return this.serverData.sid;
  }

  /** The label shown beside the player's name. */
  get serverSa() {
    return this.serverData.sa;
  }

  get isFirstLogin() {
    return this.serverData.fl;
  }

  /** All that was ever paid. */
  get recharge() {
    return this.serverData.r;
  }

  /** Since how many days the server is open. */
  get openDay() {
    return this.serverData.od;
  }

  get rechargeReturn() {
    return this.serverData.rs;
  }

  /** The server's clock at the login. */
  get serverTime() {
    return this.serverData.time;
  }

  get noticeReddot() {
    return this.serverData.nrp;
  }

  get creatRoleDays() {
    return this.serverData.crd;
  }

  /** The server's clock now, whatever the phone's says. */
  get now() {
    return this.serverTime + wallTime() - this.#loggedInAt;
  }

  get localTime() {
    return wallTime();
  }

  @action parseData(body: Body & { tz?: number }) {
    DateUtils.useZone(body.tz);
    this.#loggedInAt = wallTime();
    for (const field of FIELDS) (this.serverData as Record<string, any>)[field] = body[field];
  }

  @action pushUpdate(body: Body) {
    for (const field of PUSHED) (this.serverData as Record<string, any>)[field] = body[field] ?? this.serverData[field];
  }

  @action updateReNameData() {
    this.serverData.cr = 0;
  }
}
