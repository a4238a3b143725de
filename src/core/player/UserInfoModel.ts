import { action, observable, type ObservableMap } from 'mobx';
import { ModelBase, Operation } from '../../framework/ModelBase.ts';

interface UserInfo {
  userId: number;
  name: string;
  sex: number;
  isCreate: number;
  isAlterName: number;
}

interface LoginReply {
  id: number;
  /** Name. */
  n: string;
  /** 0 female, 1 male. */
  ge: number;
  /** 1 until the role has a name. */
  cr: number;
  /** How often the role was given a name. */
  rn: number;
  /** The appearance in use by its kind. */
  so?: Record<string, number>;
  /** How often a product was bought, by its id. */
  rs?: Record<string, number>;
  /** VIP gifts that were bought, by their kind. */
  vg?: Record<string, number[]>;
}
export type NamingReply = Pick<LoginReply, 'n' | 'ge' | 'rn' | 'so'>;

/** Kinds of VIP gifts in the server's record. */
const VALUE_GIFTS = 1;
const SALE_GIFTS = 2;

/** Who the role is. */
export class UserInfoModel extends ModelBase<UserInfo> {
  static override defaultValue: UserInfo = { userId: 0, name: '', sex: 0, isCreate: 0, isAlterName: 0 };

  /** The appearance in use by its kind. */
  readonly so: ObservableMap<number, number> = observable.map();
  /** How often a product was bought, by its id. */
  readonly rs: ObservableMap<string, number> = observable.map();
  /** VIP value gifts that were bought. */
  @observable accessor vg: number[] = [];
  /** VIP sale gifts that were bought. */
  @observable accessor vt: number[] = [];

  get userId() {
    return this.serverData.userId;
  }

  get name() {
    return this.serverData.name;
  }

  /** 0 female, 1 male. */
  get sex() {
    return this.serverData.sex;
  }

  /** 1 until the role has a name. */
  get isCreate() {
    return this.serverData.isCreate;
  }

  /** How often the role was given a name. */
  get isAlterName() {
    return this.serverData.isAlterName;
  }

  @action parseData({ id, n, ge, cr, rn, so, rs, vg }: LoginReply) {
    this.serverData = { userId: id, name: n, sex: ge, isCreate: cr, isAlterName: rn };
    this.#wear(so);
    for (const [product, count] of Object.entries(rs ?? {})) this.rs.set(product, count);
    for (const [kind, gifts] of Object.entries(vg ?? {})) {
      if (Number(kind) === VALUE_GIFTS) this.vg = [...gifts];
      if (Number(kind) === SALE_GIFTS) this.vt = [...gifts];
    }
  }

  /** The role was given a name. */
  @action updateReNameData({ n, ge, rn, so }: NamingReply) {
    this.#wear(so);
    this.updateFromServer(Operation.mod, { name: n, sex: ge, isAlterName: rn, isCreate: 0 });
  }

  @action pushUpdate({ n }: { n?: string }) {
    this.updateFromServer(Operation.mod, { name: n });
  }

  #wear(appearances: Record<string, number> | undefined) {
    for (const [kind, id] of Object.entries(appearances ?? {})) this.so.set(Number(kind), id);
  }
}
