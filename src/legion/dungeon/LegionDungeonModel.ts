import { action, observable, observableRef } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateModel } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import type { Message } from '../../framework/network/Message.ts';
import { LegionDungeonUtils } from '../../inventory/shop/goods.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { DungeonBody, DungeonBoss } from './LegionDungeonDefine.ts';

declare global {
  interface Protocol {
    4581: () => DungeonBody;
    4582: () => DungeonBody;
    /** `buy`: 1 buys the fight first. */
    4583: (asked: { buy: number }) => DungeonBody & { fr?: FightReport };
    4584: () => DungeonBody;
    /** The award of a floor, and of all that are due. */
    4585: (asked: { plies: number }) => DungeonBody;
    4586: () => DungeonBody;
  }
}

/** The boss that is fought now, with what is left of it. */
export interface CurrentBoss extends DungeonBoss {
  hp: number;
}

const INSPIRED = 1540;

/** The tower of bosses that all members of the legion fight together. */
export class LegionDungeonModel {
  /** 1: can be fought. */
  @observable accessor s: number | undefined;
  @observable accessor aan: number | undefined;
  /** Fights bought today. */
  @observable accessor bn: number | undefined;
  /** Inspires bought today. */
  @observable accessor in: number | undefined;
  @observableRef accessor prws: readonly number[] | undefined;
  /** What the last fight has brought. */
  @observableRef accessor ob: readonly AwardEntry[] | undefined;
  /** Those that the legion has reached, by floor. */
  @observableRef accessor npcMap: ReadonlyMap<number, DungeonBoss> = new Map();
  @observableRef accessor newNpcData: CurrentBoss | undefined;

  async loadData(): Promise<void> {
    const body = await socket.fetch(4582);
    socket.removeListener(4581);
    socket.addListener(4581, this.#onPush);
    this.updateData(body);
  }

  async joinLoadData(): Promise<void> {
    this.updateData(await socket.fetch(4582), true);
  }

  readonly #onPush = ({ body }: Message<DungeonBody>) => this.updateData(body);

  @action updateData(body: DungeonBody, joinLoad = false): void {
    updateModel(this, body);
    this.updateNpcs(body.npcs);
    this.updateNpcsByUnps(body.unps);
    if (!joinLoad && body.s !== undefined) services.legionDungeon.showRankAgain();
  }

  @action updateNpcs(npcs: DungeonBody['npcs']): void {
    if (!npcs) return;
    this.npcMap = new Map(Object.entries(npcs).map(([floor, boss]) => [Number(floor), boss]));
    const highest = Math.max(0, ...this.npcMap.keys());
    const hasFallen = this.newNpcData && this.newNpcData.id !== highest;
    this.newNpcData = highest ? withHp(this.npcMap.get(highest)!) : undefined;
    if (hasFallen) services.legionDungeon.renewRank();
  }

  @action updateNpcsByUnps(boss: DungeonBoss | undefined): void {
    if (!boss) return;
    this.npcMap = new Map(this.npcMap).set(boss.id, boss);
    this.newNpcData = withHp(boss);
  }

  updateIn(value: number | undefined): void {
    this.in = value ?? this.in;
  }
  updatePrws(value: readonly number[] | undefined): void {
    this.prws = value ?? this.prws;
  }
  updateAan(value: number | undefined): void {
    this.aan = value ?? this.aan;
  }
  updateBn(value: number | undefined): void {
    this.bn = value ?? this.bn;
  }

  // --- requests ---

  async challenge(buy: number): Promise<void> {
    const { aan, bn, npcs, unps, fr, ob } = await services.reportPlayer.ask(socket.fetch(4583, { buy }));
    this.updateAan(aan);
    this.updateBn(bn);
    this.updateNpcs(npcs);
    this.updateNpcsByUnps(unps);
    if (!fr) return;
    const { reportPlayer } = services;
    reportPlayer.show({ fr, ob }, async () => {
      reportPlayer.playComplete();
      // somebody may have lost their legion while they looked on
      if (user.legion.lvo) await openView('LegionDungeonMainView');
      ItemUtils.showDrawn(ob);
    });
  }

  async inspire(): Promise<void> {
    this.updateIn((await socket.fetch(4584)).in);
    ToastUtils.showTipsDownToUp(i18n(INSPIRED));
  }

  async getPassAward(plies: number): Promise<void> {
    this.#take(await socket.fetch(4585, { plies }));
  }

  async getAllPassAward(): Promise<void> {
    this.#take(await socket.fetch(4586));
  }

  #take({ prws, ob }: DungeonBody) {
    this.updatePrws(prws);
    ItemUtils.showAward(ob);
  }
}

const withHp = (boss: DungeonBoss): CurrentBoss => ({ ...boss, hp: LegionDungeonUtils.getBossHp(boss.hpPct) });
