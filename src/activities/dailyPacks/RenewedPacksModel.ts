import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { caseOf } from '../../ui/events/caseOf.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

export interface Renewed {
  /** Milliseconds until the server renews the packs. */
  cd: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

/** A pack as players see it: the awards of their pass level, and how often they had it since the last renewal. */
export interface PackEntry {
  rwList: AwardEntry[];
  buyCount: number;
  isFree: boolean;
  isSoldOut: boolean;
}

/** Packs that the server renews each day, one of them free. */
export abstract class RenewedPacksModel<Own extends Renewed> extends ActModelBase<Own> {
  @observable accessor updateCd = 0;
  /** Free packs that wait, as of the last record: passing a level alone recounts nothing. */
  @observable accessor #freeOnes = 0;

  abstract get packs(): PackEntry[];

  override get reddotNum(): number {
    return this.isClose ? 0 : this.#freeOnes;
  }

  @action override customUpdate({ cd, ob }: Partial<Renewed>): void {
    if (cd !== undefined) this.updateCd = cd;
    if (this.isReply) ItemUtils.showPaid(ob);
    else ItemUtils.showOpened(ob, caseOf(ob));
    this.#freeOnes = this.packs.filter(({ isFree, isSoldOut }) => isFree && !isSoldOut).length;
  }

  override onFixedUpdateMillSecond(ms: number): boolean {
    if (!super.onFixedUpdateMillSecond(ms)) return false;
    if (this.updateCd > 0) this.updateCd -= ms;
    return true;
  }
}
