import { computed } from 'mobx';
import { CarnivalGiftGrade, type SevenivalResVo } from './SevenivalResVo.ts';

/** What waits in a carnival. */
export class CarnivalReddotModel {
  constructor(private readonly model: { readonly data: SevenivalResVo | undefined; readonly isClose?: boolean }) {}

  /** By day and page, as "2:3": whether a finished task waits there, also on days that are still locked. */
  @computed get pageTabReddotMap(): ReadonlyMap<string, boolean> {
    const { cf, miss = [] } = this.model.data ?? {};
    const tasks = new Map(Object.values(cf?.tms ?? {}).flat().map((task) => [task.id, task]));
    const reds = new Map<string, boolean>();
    for (const { id, f, r } of miss) {
      const task = tasks.get(id);
      if (!task) continue;
      const key = `${task.d}:${task.tt}`;
      reds.set(key, reds.get(key) || (f === 1 && r === 0));
    }
    return reds;
  }

  get dayTabReddotMap(): ReadonlyMap<number, boolean> {
    const reds = new Map<number, boolean>();
    for (const [key, isRed] of this.pageTabReddotMap) {
      const day = Number(key.split(':')[0]);
      reds.set(day, reds.get(day) || isRed);
    }
    return reds;
  }

  get allTaskReddot(): boolean {
    return [...this.pageTabReddotMap.values()].includes(true);
  }

  get integralReddot(): boolean {
    const { cf, p = 0, pg = [] } = this.model.data ?? {};
    return Object.keys(cf?.prs ?? {}).map(Number).some((points) => points <= p && !pg.includes(points));
  }

  get dayWelfareReddot(): boolean {
    return this.model.data?.g !== 1 && !this.model.isClose;
  }

  get giftReddot(): boolean {
    const { cf, p = 0, buy = {}, gg = {} } = this.model.data ?? {};
    const bought = Object.values(CarnivalGiftGrade).filter((grade) => buy[grade]);
    return (cf?.cgs ?? []).some((row) => row.p <= p && bought.some((grade) => !gg[grade]?.includes(row.p)));
  }

  get count(): number {
    return [this.allTaskReddot, this.integralReddot, this.dayWelfareReddot, this.giftReddot].filter(Boolean).length;
  }
}
