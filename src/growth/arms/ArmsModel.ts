import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { Operation } from '../../framework/ModelBase.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { ArmsActivateKind } from './armsKinds.ts';

/** An arm that the player has activated. */
export interface ArmsVo {
  id: number;
  /** Stars: none right after the activation. */
  sr: number;
}

type Factors = Partial<Record<ArmsActivateKind, number>>;

interface Change {
  /** Whether it is new or has grown. */
  o: Operation;
  /** The arm. */
  v: ArmsVo;
}

interface Reply {
  /** The arm that has changed. */
  ua?: Change;
  afs?: Factors;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4461: () => { as?: Record<string, ArmsVo>; afs?: Factors };
    4462: (asked: { tid: number }) => Reply;
    4463: (asked: { tid: number }) => Reply;
  }
}

/** The collection of arms, and by how much they raise what the fort earns. */
export class ArmsModel {
  /** The arms by their ids. */
  @observable accessor as: Record<string, ArmsVo> | undefined;
  @observable accessor afs: Factors | undefined;

  async loadData(): Promise<void> {
    this.updateAllData(await socket.fetch(4461));
  }

  /** Activates an arm, or gives it its next star. */
  async getArmsActive(tid: number): Promise<void> {
    const { ua, afs } = await socket.fetch(4462, { tid });
    this.updateData(ua, true);
    this.updateAfs(afs);
  }

  async getArmsReset(tid: number): Promise<void> {
    const { ua, afs, ob } = await socket.fetch(4463, { tid });
    this.updateData(ua, false);
    this.updateAfs(afs);
    ItemUtils.showItems(ob);
  }

  getReddot(): boolean {
    return services.arms.isShowArmsRedDots;
  }

  @action updateAllData({ as, afs }: { as?: Record<string, ArmsVo>; afs?: Factors }): void {
    if (as) this.as = as;
    this.updateAfs(afs);
  }

  @action updateData(change: Change | undefined, isShown: boolean): void {
    if (!change || (change.o !== Operation.add && change.o !== Operation.mod)) return;
    const { v } = change;
    this.as ??= {};
    const held = this.as[v.id];
    if (held?.sr === v.sr) return;
    if (held) updateObject(held, v);
    else this.as[v.id] = v;
    if (isShown) services.arms.openArmsShowView(held ? 1 : 0, v.id);
  }

  @action updateAfs(afs: Factors | undefined): void {
    if (afs) this.afs = afs;
  }
}
