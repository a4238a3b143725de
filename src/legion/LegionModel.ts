import { action, computed, observable, observableRef } from 'mobx';
import { hasTurnedAway } from '../core/attention.ts';
import { i18n } from '../core/i18n.ts';
import { layerViews } from '../core/layerViews.ts';
import { closing, sureOf } from '../core/lostReplies.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { inTurn } from '../core/turns.ts';
import { user } from '../core/user.ts';
import { DateUtils } from '../core/values/DateUtils.ts';
import { closeView, isOpenOrComing, openView, type ViewName, viewOf } from '../core/views.ts';
import { comesFromScene } from '../core/wayBack.ts';
import { sinceTap } from '../engine/display/taps.ts';
import { tolerate } from '../engine/faults.ts';
import { wallTime } from '../engine/loop.ts';
import { escapeMarkup } from '../engine/text/markup.ts';
import { App } from '../framework/App.ts';
import type { Message } from '../framework/network/Message.ts';
import { Channel } from '../social/chat/ChatMessage.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { Layer } from '../ui/views/Layer.ts';
import { LegionApplyDecision, LegionJob } from './LegionDefine.ts';
import type {
  LegionApplyRecord, LegionDelta, LegionListRecord, LegionMemberRecord, LegionRecord, LegionSelfRecord,
} from './LegionRecord.ts';

/** What the load, the pushes and some replies bring. */
interface LegionBody {
  mvo?: LegionSelfRecord;
  apl?: number[];
  /** Applications that were answered. */
  rapl?: number[];
  lvo?: LegionDelta;
}
type LegionReply = { lvo?: LegionDelta };

declare global {
  interface Protocol {
    3721: () => LegionBody;
    3722: (asked: { currPage: number; pageSize: number }) => { cp?: number; ap?: number; ll?: LegionListRecord[] };
    /** `jcd`: minutes until the player may apply again. */
    3723: (asked: { lid: number }) => LegionBody & { jcd?: number };
    3724: (asked: { name: string }) => LegionBody;
    3725: (asked: { newName: string }) => LegionReply;
    3726: (asked: { note: string }) => LegionReply;
    /** `icd`: seconds until the next announcement. */
    3727: () => { icd?: number; suc?: boolean };
    3728: (asked: { tid?: number; opt: number }) => { suc?: boolean };
    3729: (asked: { opt: number }) => LegionReply;
    3730: () => LegionReply;
    3731: () => object;
    3732: (asked: { tid: number; posId: number }) => LegionReply;
    3733: (asked: { tid: number }) => LegionReply;
    3734: () => object;
    3735: () => object;
    3736: () => LegionBody;
    3737: () => LegionBody;
    3738: () => LegionBody;
    3758: (asked: { fid: number }) => object;
  }
}

/** The flag that a tip speaks of has buttons at its foot. */
const BELOW_FLAG = 90;
/** Taps that follow each other so soon are a row. */
const TAPPING_MS = 350;
const PUSHES = [3736, 3737, 3738] as const;
const Text = {
  renamed: 1327, noticed: 1331, recruited: 1336, joined: 1344, dissolved: 1362, kicked: 1371, impeached: 1373, left: 1375,
  thrownOut: 1376, ended: 1377, flagChanged: 1379, flagHelps: 1435, joinLater: 1544, recruitLater: 1545, refused: 1551, refusedBy: 1552,
} as const;
const APPOINTED: Readonly<Record<number, number>> = {
  [LegionJob.LEADER]: 1367, [LegionJob.DEPUTY_LEADER]: 1368, [LegionJob.MEMBER]: 1369,
};
/** Values of `lid` that say that the player belongs to no legion any more. */
const Gone = { thrownOut: 0, dissolved: -1 } as const;
/** Days, hours, minutes and seconds in words. */
const IN_WORDS = 7;
/** Where somebody without a legion looks for one. */
const ENTRANCES: readonly ViewName[] = ['LegionCreateView', 'LegionJoinView'];
/** Windows of a member: they close with the membership, and all that lies above them. */
const MEMBERS_VIEWS: readonly ViewName[] = [
  'LegionMainView', 'LegionActivityView', 'LegionScienceView', 'LegionDungeonMainView', 'LegionWarMainView',
  'LegionWarPrePareView',
];

/** Who applies to one legion after the other, and is let in by the first, taps on for a moment: only then its page comes, unless they are elsewhere. */
function showLegion() {
  const areIn = () => ENTRANCES.some(isOpenOrComing);
  const wereIn = areIn();
  const { askedAt } = socket;
  const look = () => {
    if (sinceTap() < TAPPING_MS) return;
    App.TimerMgr.removeAll(showLegion);
    if ((wereIn && !areIn()) || hasTurnedAway(askedAt, ENTRANCES.map((name) => viewOf(name)).find(Boolean))) return;
    for (const name of ENTRANCES) closeView(name);
    void openView('LegionMainView');
  };
  App.TimerMgr.removeAll(showLegion);
  App.TimerMgr.doFrame(1, 0, look, showLegion);
  look();
}

const tell = (text: number, ...values: unknown[]) => ToastUtils.showTipsDownToUp(i18n(text, ...values));
const tellRich = (text: number, name: string) => ToastUtils.showTipsDownToUp(i18n(text, escapeMarkup(name)), true);

/** The player's legion, how they stand in it, and the list of all legions. */
export class LegionModel {
  /** None while they belong to no legion. Replaced whole at each change. */
  @observableRef accessor lvo: LegionRecord | undefined;
  @observableRef accessor mvo: LegionSelfRecord | undefined;
  /** Legions that they have applied to. */
  @observableRef accessor apl: readonly number[] | undefined;
  /** The list of all legions, as far as it was looked at. */
  @observableRef accessor ll: readonly LegionListRecord[] | undefined;
  /** The last page that was looked at. */
  @observable accessor cp: number | undefined;
  /** How many pages there are. */
  @observable accessor ap: number | undefined;
  /** When `fs` came, in ms since 1970: the times in it count from there. */
  flagLastTimestamp = 0;
  /** A legion that has still to answer. */
  #asked: Promise<void> | undefined;
  /** What the player reads when they are out, while they wait to be let go. */
  #farewell: number | undefined;

  /** Contribution that can be spent: the count of item 4. */
  @computed get legionContribute(): string {
    return this.mvo?.c ?? '0';
  }

  hasLegion(): boolean {
    return (this.lvo?.lid ?? 0) > 0;
  }

  /** Also at each later login: whoever was thrown out meanwhile gets a body without a legion. */
  async loadData(): Promise<void> {
    const body = await socket.fetch(3721);
    for (const opcode of PUSHES) {
      socket.removeListener(opcode);
      socket.addListener(opcode, this.#onPush);
    }
    this.#begin(body);
  }

  /** At once: windows that are open shall not see a moment without a legion. */
  @action #begin(body: LegionBody) {
    if (this.lvo && !body.lvo) this.dealLegionKick({ lid: Gone.thrownOut });
    // nothing of another legion may stay
    this.lvo = undefined;
    this.updateData(body);
  }

  // --- requests ---

  async loadList(currPage: number, pageSize: number): Promise<void> {
    if (currPage === 1) this.ll = undefined;
    this.#addPage(await socket.fetch(3722, { currPage, pageSize }), currPage);
  }

  /** Asked for twice, a page comes twice: only the first one and the next one count. */
  @action #addPage({ cp, ap, ll = [] }: { cp?: number; ap?: number; ll?: LegionListRecord[] }, asked: number) {
    const isFirst = asked === 1;
    if (!isFirst && asked !== (this.cp ?? 0) + 1) return;
    this.cp = cp ?? this.cp;
    this.ap = ap ?? this.ap;
    this.ll = isFirst ? ll : [...(this.ll ?? []), ...ll];
  }

  applyJoin(lid: number): Promise<void> {
    return this.#inTurn(async () => {
      const { jcd, ...body } = await this.#joining(socket.fetch(3723, { lid }));
      if (jcd) tell(Text.joinLater, jcd);
      else this.#enter(body);
    });
  }

  create(name: string): Promise<void> {
    return this.#inTurn(async () => this.#enter(await this.#joining(socket.fetch(3724, { name }))));
  }

  /** Who taps on a second legion before the first one has answered asks for nothing more if that has let them in. */
  async #inTurn(join: () => Promise<void>): Promise<void> {
    const isSecond = this.#asked !== undefined;
    if (this.#asked) socket.waitsFor(this.#asked);
    while (this.#asked) await this.#asked.catch(tolerate);
    if (isSecond && this.hasLegion()) return;
    this.#asked = join();
    try {
      await this.#asked;
    } finally {
      this.#asked = undefined;
    }
  }

  /** Whoever is in a legion afterwards has come in, also without a reply. */
  #joining = async <T extends object>(request: Promise<T>): Promise<Partial<T>> => (await sureOf(request, () => this.lvo !== undefined)) ?? {};

  #enter(body: LegionBody) {
    this.#take(body, true);
    if (this.lvo) showLegion();
  }

  async rename(newName: string): Promise<void> {
    this.updateLvo((await closing('LegionRenamePopView', socket.fetch(3725, { newName }))).lvo);
    tell(Text.renamed);
  }

  async editNotice(note: string): Promise<void> {
    this.updateLvo((await closing('LegionSysNoticePopView', socket.fetch(3726, { note }))).lvo);
    tell(Text.noticed);
  }

  async recruit(): Promise<void> {
    const { icd, suc } = await socket.fetch(3727);
    if (icd) tell(Text.recruitLater, DateUtils.formatByType(icd * 1000, IN_WORDS));
    else if (suc) tell(Text.recruited);
  }

  /** Without an id all applications are answered. What has changed comes by push. */
  async approvalJoinApply(opt: number, tid: number | undefined, rows: readonly LegionApplyRecord[]): Promise<void> {
    const { suc } = await socket.fetch(3728, { ...(tid !== undefined && { tid }), opt });
    if (opt === LegionApplyDecision.ACCEPT && suc) for (const { n } of rows) tellRich(Text.joined, n);
  }

  async autoAgreeApply(opt: number): Promise<void> {
    this.updateLvo((await socket.fetch(3729, { opt })).lvo);
  }

  async loadMembers(): Promise<void> {
    this.updateLvo((await socket.fetch(3730)).lvo);
  }

  dismiss(): Promise<void> {
    return this.#goAway(socket.fetch(3731), Text.dissolved);
  }

  async appoint({ id, n }: LegionMemberRecord, posId: number): Promise<void> {
    this.updateLvo((await socket.fetch(3732, { tid: id, posId })).lvo);
    tellRich(APPOINTED[posId], n);
  }

  async kickOut({ id, n }: LegionMemberRecord): Promise<void> {
    this.updateLvo((await socket.fetch(3733, { tid: id })).lvo);
    tellRich(Text.kicked, n);
  }

  async impeach(): Promise<void> {
    await socket.fetch(3734);
    tell(Text.impeached);
  }

  exit(): Promise<void> {
    return this.#goAway(socket.fetch(3735), Text.left);
  }

  /** Without a reply the data tell that the player is out: by their own wish, as they shall read. */
  async #goAway(request: Promise<object>, farewell: number) {
    this.#farewell = farewell;
    try {
      await sureOf(request, () => !this.lvo);
      if (this.lvo) this.#leave(farewell);
    } finally {
      this.#farewell = undefined;
    }
  }

  async replaceFlag(fid: number): Promise<void> {
    await socket.fetch(3758, { fid });
    tellRich(Text.flagChanged, TableReader.row('legion_flag', fid)?.name ?? '');
  }

  // --- what has changed ---

  readonly #onPush = ({ body }: Message<LegionBody>) => {
    const refusing = (this.apl ?? []).filter((lid) => body.rapl?.includes(lid));
    this.#take(body, ENTRANCES.some(isOpenOrComing));
    // who is in has no use for the others' answers
    if (refusing.length && !this.hasLegion()) this.#tellRefused(refusing);
  };

  /** By name, when the list of legions is there. */
  #tellRefused(refusing: readonly number[]) {
    const names = (this.ll ?? []).filter(({ lid }) => refusing.includes(lid)).map(({ n }) => n);
    if (names.length) tell(Text.refusedBy, names.join('、'));
    else tell(Text.refused);
  }

  /** Whoever comes into a legion reads why their army is stronger all at once: over its page, or else when they are free for it. */
  #take(body: LegionBody, showsPage: boolean) {
    const wasMember = this.hasLegion();
    this.updateData(body);
    const { fs = {}, lid, n } = this.lvo ?? {};
    if (wasMember || !Object.keys(fs).length) return;
    const tellWhy = (below = 0) => ToastUtils.showTipsDownToUp(i18n(Text.flagHelps, n), false, below);
    if (showsPage) tellWhy(BELOW_FLAG);
    else inTurn('result', () => this.lvo?.lid === lid && tellWhy());
  }

  @action updateData(body: LegionBody): void {
    for (const [name, value] of Object.entries(body)) {
      if (name === 'lvo') this.updateLvo(value as LegionDelta);
      else if (value === null || value === undefined) continue;
      else if (name === 'mvo') this.mvo = { ...this.mvo, ...(value as LegionSelfRecord) };
      else (this as Record<string, unknown>)[name] = value;
    }
    const { rapl } = body;
    if (rapl) this.apl = (this.apl ?? []).filter((lid) => !rapl.includes(lid));
  }

  @action updateLvo(delta: LegionDelta | null | undefined): void {
    if (!delta) return;
    if (delta.fs) this.flagLastTimestamp = wallTime();
    const { apid, rid, ams = [], cms = [], ...changed } = delta;
    const lvo = { ...this.lvo, ...changed } as LegionRecord;
    if (apid) lvo.al = (lvo.al ?? []).filter(({ id }) => !apid.includes(id));
    if (rid !== undefined || ams.length || cms.length) {
      const changes = new Map(cms.map((change) => [change.id, change]));
      lvo.ms = [...(lvo.ms ?? []).filter(({ id }) => id !== rid), ...ams]
        .map((member) => ({ ...member, ...changes.get(member.id) }));
    }
    this.lvo = lvo;
    this.dealLegionKick(delta);
    // a member has nothing to look for there
    if (this.lvo && ENTRANCES.some(isOpenOrComing)) showLegion();
  }

  /** The player belongs to no legion any more, whatever of its windows are open. */
  @action dealLegionKick({ lid }: LegionDelta): void {
    if (lid !== Gone.thrownOut && lid !== Gone.dissolved) return;
    const isMember = this.mvo && this.mvo.job !== LegionJob.LEADER;
    // a leader who dissolves the legion has read so already
    this.#leave(this.#farewell ?? (isMember ? (lid === Gone.thrownOut ? Text.thrownOut : Text.ended) : undefined));
  }

  /** The player stands in the base again, and the next legion shows nothing of this one. */
  #leave(text: number | undefined) {
    this.lvo = undefined;
    user.chat.spliceAllMsg(({ c }) => c === Channel.legion);
    if (MEMBERS_VIEWS.some(isOpenOrComing)) layerViews.clearLayers([Layer.UI_Main_Top, Layer.UI_Popup_Top]);
    for (const name of MEMBERS_VIEWS) closeView(name);
    comesFromScene();
    const { legionWar } = services;
    const isOnLand = legionWar.isInLeionWarScene;
    legionWar.leaveMap();
    if (!text) return;
    // on the way from there nothing can be read
    if (isOnLand) inTurn('result', () => tell(text));
    else tell(text);
  }
}
