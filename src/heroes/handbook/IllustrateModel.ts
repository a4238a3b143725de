import { action, observable } from 'mobx';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';

type Numbers = Record<string, number>;

export interface Graded {
  /** The hero, and its new row of "herobook_upgrade". */
  uhl?: KeyValue;
  /** The value of the whole handbook. */
  rv?: number;
}

declare global {
  interface Protocol {
    3701: () => Graded & { hb?: Numbers; gs?: Numbers };
    3702: (asked: { hid: number }) => Graded;
    3703: (asked: { gid: number }) => { ug?: KeyValue };
  }
}

/** How far the player's handbook of heroes has come. */
export class IllustrateModel {
  /** By hero: its row of "herobook_upgrade". */
  readonly hb = observable.map<number, number>();
  /** By combination: its level. */
  readonly gs = observable.map<number, number>();
  /** Worth of the whole handbook, held against the targets of "herobook_target". */
  @observable accessor rv = 0;

  async loadData(): Promise<void> {
    const { hb = {}, gs = {}, uhl, rv } = await socket.fetch(3701);
    this.transfromHb(hb);
    this.transfromGs(gs);
    this.#takeGrade({ uhl, rv });
  }

  async activeGradeHero(hid: number): Promise<Graded> {
    const reply = await socket.fetch(3702, { hid });
    this.#takeGrade(reply);
    return reply;
  }

  async activeGradeCombine(gid: number): Promise<{ ug?: KeyValue }> {
    const reply = await socket.fetch(3703, { gid });
    this.updateGs(reply.ug);
    return reply;
  }

  @action transfromHb(rows: Numbers): void {
    this.hb.clear();
    this.updateHbByHashMap(rows);
  }

  @action transfromGs(levels: Numbers): void {
    this.gs.replace(Object.entries(levels).map(([id, level]) => [Number(id), level]));
  }

  /** A replacement moves what heroes have reached. */
  @action updateHbByHashMap(rows: Numbers): void {
    for (const [id, row] of Object.entries(rows)) this.hb.set(Number(id), row);
  }

  @action updateGs(change: KeyValue | undefined): void {
    if (change) this.gs.set(change.k, change.v);
  }

  @action #takeGrade({ uhl, rv }: Graded) {
    if (uhl) this.hb.set(uhl.k, uhl.v);
    this.rv = rv ?? this.rv;
  }
}
