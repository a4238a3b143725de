import { computed } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Way } from './FindBackModel.ts';

const SYSTEM = 102;
const Text = { lacks: 8061, foundAlready: 3928 } as const;

const awardsOf = (list: string): AwardEntry[] => list.split(';').filter(Boolean).map((pair) => {
  const [k, v] = pair.split(':');
  return { k: Number(k), v };
});

/** What can be found back, what it brings and what it costs. */
export class FindBackViewModel extends ViewModel {
  static getInst(): FindBackViewModel {
    return singleton(FindBackViewModel);
  }

  get itemShowList(): number[] {
    return user.findBack.r.filter((id) => this.canFind(id));
  }

  get canFindAll(): boolean {
    return this.itemShowList.length > 0;
  }

  @computed get isShowRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && this.itemShowList.some((id) => this.canFindByType(id, Way.free));
  }

  nameOf = (id: number): string => systemRow(id)?.name ?? '';

  canFind(id: number): boolean {
    return this.canFindByType(id, Way.free) || this.canFindByType(id, Way.paid);
  }

  canFindByType(id: number, way: number): boolean {
    if (way === Way.paid && !this.isSold(id)) return false;
    return !user.findBack.hr[way]?.includes(id);
  }

  /** Whether it can be found back for a price at all. */
  isSold = (id: number): boolean => Boolean(mainRow(id)?.cost);

  /** The price of the paid way. In a sum, one that was paid already costs nothing. */
  getCost(id: number, isInSum = false): AwardEntry | undefined {
    const [price] = awardsOf(mainRow(id)?.cost ?? '');
    if (!price) return undefined;
    const isPaid = isInSum && !this.canFindByType(id, Way.paid);
    return { k: price.k, v: isPaid ? 0 : BigNumUtils.mult(price.v, countOf(id)) };
  }

  /** What the ways that are left bring together. */
  getReward(id: number): AwardEntry[] {
    const ways = [Way.free, Way.paid].filter((way) => this.canFindByType(id, way));
    return mergeAward2(ways.flatMap((way) => this.rewardOf(id, way))).sort((a, b) => a.k - b.k);
  }

  rewardOf(id: number, way: number): AwardEntry[] {
    const { getback = '', getback2 = '' } = mainRow(id) ?? {};
    return awardsOf(way === Way.free ? getback : getback2).map(({ k, v }) => ({ k, v: BigNumUtils.mult(v, countOf(id)) }));
  }

  /** What finding all back costs. */
  get totalCost(): AwardEntry | undefined {
    return mergeAward2(this.itemShowList.flatMap((id) => this.getCost(id, true) ?? []))[0];
  }

  getBack(id: number, way: number): Promise<void> | undefined {
    if (way === Way.paid) {
      const cost = this.getCost(id);
      if (!cost || !canPay(cost)) return undefined;
    }
    if (this.canFindByType(id, way)) return user.findBack.getBack(id, way);
    ToastUtils.show(Text.foundAlready);
    return undefined;
  }

  getAllBack(): Promise<void> | undefined {
    if (!this.canFindAll) ToastUtils.show(Text.foundAlready);
    else if (!this.totalCost || canPay(this.totalCost)) return user.findBack.getAllBack();
    return undefined;
  }
}

/** Or leads to what is missing. */
function canPay({ k, v }: AwardEntry): boolean {
  if (CommonUtils.computedGoods(k, v)) return true;
  ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
  return false;
}

const countOf = (id: number) => user.findBack.cnt[id] ?? 1;
const systemRow = (id: number) => TableReader.rows('recovered_getback').find(({ system }) => system === id);

/** The rewards of a system for how far the player had come; its first row if there is none of its own. */
function mainRow(id: number) {
  const system = systemRow(id);
  const rows = TableReader.rows('recovered_main').filter(({ type }) => type === system?.id);
  const interval = String(user.findBack.cha[id] ?? 0);
  return rows.find((row) => String(row.interval) === interval) ?? rows[0];
}
