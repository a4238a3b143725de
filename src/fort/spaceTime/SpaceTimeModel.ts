import { action, observable, observableRef } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { WorldBossFigures } from '../../battle/presentation/reports/results/WarReportData.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { SpaceTimeState } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { Amount } from '../../core/values/BigNumUtils.ts';
import { wallTime } from '../../engine/loop.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';

/** Who has brought the boss down. */
export interface BossKiller {
  aid: number;
  sid: number;
  /** Name of their server. */
  sn: string;
  /** Name. */
  n: string;
  /** Power. */
  s: Amount;
  /** When it was. */
  t: number;
  /** Row of "skin_base" with their head. */
  i: number;
}

/** What a sweep has come to. */
export type SweepFigures = WorldBossFigures & { ob?: AwardEntry[] };

/** What the server tells of the event. A field that is missing or null leaves what is held. */
export interface WorldBossRecord {
  /** A `SpaceTimeState`. */
  s?: number | null;
  /** Time left in the state, in ms. */
  cd?: number | null;
  /** The battle against the present boss. */
  bid?: number | null;
  /** Which rows of the award tables are the boss's. */
  bt?: number | null;
  /** Health left in the last layer, 0 to 1. */
  ath?: number | null;
  /** Health above it, in layers, 0 to 2. */
  p?: number | null;
  /** Seconds until the next challenge. */
  fcd?: number | null;
  /** Seconds until the next sweep. */
  scd?: number | null;
  /** Sweeps that were used. */
  sn?: number | null;
  /** 1: chat lines fly over the field. */
  b?: number | null;
  /** 1: fights are skipped. */
  j?: number | null;
  /** The player's damage. */
  h?: Amount | null;
  /** The player's place by it. */
  hr?: number | null;
  /** The player's fights. */
  n?: number | null;
  /** The player's place by them. */
  nr?: number | null;
  /** Shares of the boss's health that the last fights have taken. */
  a?: readonly number[] | null;
  /** Chooses among the awards for taking part. */
  ao?: number | null;
  /** 0: the boss lives. */
  bk?: BossKiller | 0 | null;
  /** Which of the small rankings beside the boss are open. */
  rs?: Record<number, number> | null;
}

export interface WorldBossBody extends WorldBossRecord {
  /** The fight, to be played. */
  fr?: FightReport;
  /** What it has brought. */
  ob?: AwardEntry[];
  fsv?: SweepFigures;
}

declare global {
  interface Protocol {
    4761: () => WorldBossBody;
    4762: () => WorldBossBody;
    4763: () => WorldBossBody;
    4764: () => WorldBossBody;
    4765: (asked: { ty: number }) => WorldBossBody;
    4766: (asked: { ty: number }) => WorldBossBody;
    4767: () => WorldBossBody;
    4768: () => WorldBossBody;
    4769: () => WorldBossBody;
    4770: (asked: { rt: number; st: number }) => Pick<WorldBossRecord, 'rs'>;
    4771: () => WorldBossBody;
  }
}

const PUSHES = [4767, 4768] as const;
const SUCCESS = 200;
/** All but the state, which is taken first. */
const FIELDS = ['cd', 'bid', 'bt', 'ath', 'p', 'fcd', 'sn', 'scd', 'b', 'j', 'h', 'hr', 'n', 'nr', 'a', 'ao', 'bk', 'rs'] as const;

/** The world boss as the server tells of him: all servers fight him together in his hours. */
export class SpaceTimeModel implements Partial<WorldBossRecord> {
  @observable accessor s: number | undefined;
  @observableRef accessor bk: WorldBossRecord['bk'];
  @observableRef accessor rs: WorldBossRecord['rs'];
  @observable accessor observer = 0;
  /** Counts the seconds until the event opens. */
  @observable accessor preCdObserver = 0;
  @noted() accessor cd = 0;
  @noted() accessor bid = 0;
  bt = 0;
  @noted() accessor ath: number | undefined;
  @noted() accessor p: number | undefined;
  fcd = 0;
  scd = 0;
  @noted() accessor sn = 0;
  @noted() accessor b = 0;
  @noted() accessor j = 0;
  @noted() accessor h: Amount = 0;
  @noted() accessor hr = 0;
  @noted() accessor n = 0;
  @noted() accessor nr = 0;
  @noted() accessor a: readonly number[] = [];
  @noted() accessor ao = 0;
  /** When the three times have come. */
  frcd = 0;
  ffcd = 0;
  fscd = 0;

  getReddot(): boolean {
    return services.spaceTime.isShowSpaceTimeRed;
  }

  async loadData(): Promise<void> {
    const message = await socket.request(4761);
    for (const opcode of PUSHES) {
      socket.removeListener(opcode);
      socket.addListener(opcode, this.updateAllData);
    }
    this.updateAllData(message);
  }

  /** The present boss: what he is and how he looks. */
  async worldBossLoad(): Promise<void> {
    const body = await socket.fetch(4762);
    this.updateData(body);
    const [configured] = keyValues.str2kv(TableReader.getInit('worldboss_init').bossBattleID);
    await user.fort.lookBoss(String(body.bid || configured.v));
  }

  async worldBossChallenge(): Promise<void> {
    const fight = socket.fetch(4763);
    this.updateData(await (services.spaceTime.isShowJump ? fight : services.reportPlayer.ask(fight)));
    services.spaceTime.hasFought();
  }

  async worldBossSweep(): Promise<void> {
    this.updateData(await socket.fetch(4764));
    services.spaceTime.hasFought();
  }

  async worldBossBullet(ty: number): Promise<void> {
    this.updateData(await socket.fetch(4765, { ty }));
  }

  async worldBossJump(ty: number): Promise<void> {
    this.updateData(await socket.fetch(4766, { ty }));
  }

  async worldBossCleanCd(): Promise<void> {
    this.updateData(await socket.fetch(4769));
  }

  async worldBossCleanSaoCd(): Promise<void> {
    this.updateData(await socket.fetch(4771));
  }

  async worldBossOpenRank(rt: number, st: number): Promise<void> {
    const { rs } = await socket.fetch(4770, { rt, st });
    if (rs) this.rs = rs;
  }

  readonly updateAllData = ({ head, body }: Message<WorldBossBody>): void => {
    if (head.state === SUCCESS) this.updateData(body);
  };

  @action updateData(body: WorldBossBody): void {
    if (body.s != null) {
      services.spaceTime.spaceTimeEnd(this.s, body.s);
      this.rs = null;
      this.s = body.s;
    }
    for (const field of FIELDS) if (body[field] != null) Object.assign(this, { [field]: body[field] });
    const now = wallTime();
    if (body.cd) this.frcd = now;
    if (body.fcd) this.ffcd = now;
    if (body.scd) this.fscd = now;
    services.spaceTime.playReport(body);
    this.notify();
  }

  @action notify(): void {
    this.observer++;
  }

  /** Each second. */
  @action update(): void {
    if (this.s === SpaceTimeState.PREPARE) this.preCdObserver++;
  }
}
