import { action, observable, observableRef } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { isLookedAt } from '../../core/attention.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import { isShown, viewOf } from '../../core/views.ts';
import { wallTime } from '../../engine/loop.ts';
import type { Message } from '../../framework/network/Message.ts';
import { App } from '../../framework/App.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { DefenseState } from './DefenseDefine.ts';

/** What the player has done for their points: which fields there are depends on its type. */
export interface ScoreRecord {
  /** Kind, from 0 to 4. */
  ty: number;
  /** Told in the title. */
  id?: number | string;
  /** A name. */
  n?: string;
  /** A share of health, from 0 to 1. */
  ch?: number;
  /** Points that were gained. */
  gp?: number;
  /** Seconds. */
  t?: number;
}

/** What has happened to the post, and to whom. */
export interface DefenseRecord {
  /** Kind, from 5 to 10. */
  ty: number;
  /** Told in the title. */
  n?: string;
  /** The one name. */
  no?: string;
  /** The other name. */
  nt?: string;
  /** A share of health, from 0 to 1. */
  ch?: number;
  /** Points. */
  p?: number;
}

export interface DefenseFloatText {
  /** Kind, from 1 to 4. */
  ty: number;
  /** What fills its places. */
  ags: (number | string)[];
}

/** Somebody's rank: 0 or none without one. */
export interface DefenseRankEntry {
  /** Rank. */
  r?: number;
  /** Name. */
  n?: string;
  /** Seconds, or points. */
  s?: number;
}

interface RankSummary {
  /** The best. */
  t?: (DefenseRankEntry | null)[];
  /** The player's own entry. */
  my?: DefenseRankEntry;
}

/** What is told in the room of the event. Whatever is missing or null stays as it is. */
export interface DefenseBody {
  /** The player holds the post when `id` is the same. */
  aid?: number;
  /** Who holds the post. */
  id?: number;
  /** Name. */
  n?: string;
  /** Row of "skin_base": the figure. */
  s?: number;
  /** What they wear, by `AppearanceKind`. */
  ap?: Record<number, number>;
  /** Their server. */
  si?: number;
  /** Seconds that they have held it. */
  t?: number;
  /** Seconds that the player has held it in all. */
  at?: number;
  /** What is left of them, 0 to 1. */
  hp?: number;
  /** Seconds until the skill is ready. */
  scd?: number;
  /** Attacks that the holder has withstood this time. */
  nn?: number;
  /** Attacks that the player has withstood in all. */
  an?: number;
  /** Seconds until a challenger can fight again. */
  ccd?: number;
  /** Seconds until the holder can fight again. */
  bcd?: number;
  /** Rankings in short, by type. */
  mg?: Record<number, RankSummary>;
  /** What was said there. */
  msgs?: readonly ChatMessage[];
  /** Lines that float up. */
  fl?: DefenseFloatText[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

/** The phase, and the seconds until the next one. */
interface Phase {
  /** A phase of the event. */
  s?: number;
  /** Seconds until the next one. */
  scd?: number;
}
type Skill = Pick<DefenseBody, 'hp' | 'scd'>;
type Fought = DefenseBody & { fr?: FightReport };

declare global {
  interface Protocol {
    4701: () => Phase;
    4702: () => DefenseBody;
    4703: () => Skill;
    4704: () => Skill;
    4705: () => DefenseBody;
    4706: () => Fought;
    4708: (asked: { type: number }) => { pr?: ScoreRecord[]; rr?: DefenseRecord[] };
    4709: () => Phase;
    4710: () => DefenseBody;
    4711: () => object;
  }
}

const PUSHES = [4709, 4710] as const;
const SUCCESS = 200;
/** Lines float up once the screen shows what has changed. */
const FRAMES = 2;
const HELD = ['aid', 'id', 'n', 's', 'ap', 'si', 't', 'at', 'hp', 'scd', 'nn', 'an', 'ccd', 'bcd', 'mg', 'msgs'] as const;

/** The post that one player holds against all others, as the server tells of it. */
export class DefenseModel implements Partial<DefenseBody> {
  @observable accessor state: number | undefined;
  @observable accessor startCd: number | undefined;
  @observable accessor aid: number | undefined;
  @observable accessor id: number | undefined;
  @observable accessor n: string | undefined;
  @observable accessor s: number | undefined;
  @observableRef accessor ap: DefenseBody['ap'];
  si: number | undefined;
  @observable accessor t: number | undefined;
  @observable accessor at: number | undefined;
  @observable accessor hp: number | undefined;
  @observable accessor scd: number | undefined;
  /** 1: the player's challenges go on by themselves. */
  @observable accessor au: number | undefined;
  @observable accessor nn: number | undefined;
  @observable accessor an: number | undefined;
  ccd: number | undefined;
  bcd: number | undefined;
  /** When these have come. */
  recordCcd = 0;
  recordBcd = 0;
  @observableRef accessor mg: DefenseBody['mg'];
  @observableRef accessor msgs: readonly ChatMessage[] | undefined;
  /** What the player has scored there. */
  @observableRef accessor pr: ScoreRecord[] | undefined;
  /** Fights for the post. */
  @observableRef accessor rr: DefenseRecord[] | undefined;
  /** A challenge is on its way. */
  isChallenging = false;

  getReddot(): boolean {
    return services.defense.isRed;
  }

  async loadData(): Promise<void> {
    const phase = await socket.fetch(4701);
    for (const opcode of PUSHES) socket.removeListener(opcode);
    socket.addListener(4709, ({ head, body }: Message<Phase>) => head.state === SUCCESS && this.#turn(body));
    socket.addListener(4710, ({ body }: Message<DefenseBody>) => this.#merge(body));
    this.#turn(phase);
    // over a new line nobody is in the room yet; a fight that lies over it leads back there
    if (viewOf('DefenseMainView')) void this.joinLoadData();
  }

  async joinLoadData(): Promise<void> {
    this.#merge(await socket.fetch(4702));
  }

  async treat(): Promise<void> {
    this.#useSkill(await socket.fetch(4703));
  }

  async addHurt(): Promise<void> {
    this.#useSkill(await socket.fetch(4704));
  }

  async challengeOthers(): Promise<void> {
    this.#merge(await socket.fetch(4705));
  }

  async challengeBoss(): Promise<Fought> {
    this.isChallenging = true;
    try {
      const body = await socket.fetch(4706);
      this.#merge(body);
      return body;
    } finally {
      this.isChallenging = false;
    }
  }

  @action setAutoChallenge(flag: number): void {
    this.au = flag;
  }

  async lookRecord(type: number): Promise<void> {
    const { pr, rr } = await socket.fetch(4708, { type });
    this.pr = pr ?? this.pr;
    this.rr = rr ?? this.rr;
  }

  /** Nobody waits for the answer. */
  quitRoom(): void {
    byTheWay(() => socket.fetch(4711));
  }

  @action addMessage(message: ChatMessage): void {
    this.msgs = [...(this.msgs ?? []), message];
  }

  /** Each second. Only the time until the next phase runs in all of them. */
  @action updateTime(seconds: number): void {
    if (this.startCd !== undefined) this.startCd -= seconds;
    const { isStateOpen, isStateShow, isDefense, curWaitCcd } = services.defense;
    if (!isStateOpen || isStateShow) return;
    this.t = (this.t ?? 0) + seconds;
    if (isDefense) this.at = (this.at ?? 0) + seconds;
    // who is in a window above the post isn't torn out of it
    const isSeen = isShown('DefenseMainView') && isLookedAt(viewOf('DefenseMainView')!);
    if (this.au && !isDefense && curWaitCcd <= 0 && isSeen) services.defense.challengeByItself();
    if ((this.scd ?? 0) > 0) this.scd! -= seconds;
  }

  @action #turn({ s, scd }: Phase) {
    if (this.state === DefenseState.OPEN && s !== undefined && s !== DefenseState.OPEN) services.defense.tellEnd();
    this.state = s ?? this.state;
    this.startCd = scd ?? this.startCd;
  }

  @action #useSkill({ hp, scd }: Skill) {
    this.hp = hp ?? this.hp;
    this.scd = scd ?? this.scd;
  }

  @action #merge(body: DefenseBody) {
    for (const field of HELD) if (body[field] != null) Object.assign(this, { [field]: body[field] });
    if (body.ccd) this.recordCcd = wallTime();
    if (body.bcd) this.recordBcd = wallTime();
    const { fl, ob } = body;
    if (fl) App.TimerMgr.doFrame(FRAMES, 1, () => services.defense.setShowTxt(fl, ob), this);
  }
}
