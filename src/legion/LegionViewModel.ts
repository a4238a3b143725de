import { action, computed, observable, observableRef } from 'mobx';
import { filterWords } from '../core/filterWords.ts';
import { checkSystemOpen, checkSystemOpenCondition } from '../core/gates/gates.ts';
import { i18n } from '../core/i18n.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { type KeyValue, keyValues } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { loadView, openView } from '../core/views.ts';
import { escapeMarkup } from '../engine/text/markup.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { LegionConfig } from './LegionConfig.ts';
import { LegionApplyDecision, LegionFlagPart, LegionJob, LegionMemberOperation, LegionPost } from './LegionDefine.ts';
import type { LegionApplyRecord, LegionListRecord, LegionMemberRecord } from './LegionRecord.ts';
import { type LegionFlagImages, LegionUtils } from './LegionUtils.ts';

export interface LegionRankRowData {
  vo: LegionListRecord;
  /** How many members it can have. */
  memberLimit: number;
}
export interface LegionJoinRowData extends LegionRankRowData {
  /** The player has applied to it. */
  isApply: boolean;
}
export interface LegionMemberRowData {
  vo: LegionMemberRecord;
  /** What the row's buttons do. */
  fisrtState: number;
  secondState: number;
  /** Posts in the menu of the first one. */
  appointFirst: number;
  appointSecond: number;
}
export interface LegionNoticeOption {
  desc: string;
  isSelect: boolean;
}
export interface LegionFlagRowData {
  configData: Tables['legion_flag'];
  /** Its entry in `fs`, or -1. */
  time: number;
  isSelect: boolean;
  isLock: boolean;
}

export const LEGION_SYSTEM = 17;
const LEGION = 1701;
const RECHARGE = 105;
const Text = {
  notEnough: 74, vipNeeded: 1299, noName: 1306, longName: 1307, noNewName: 1325, longNewName: 1326, longNotice: 1330,
  noRecruitLeft: 1334, nobodyApplies: 1342, full: 1343, dissolve: 1361, deputiesFull: 1363, kick: 1370, impeach: 1372, leave: 1374,
  flagInUse: 1543, legionFull: 1549,
} as const;
const APPOINT: Readonly<Record<number, number>> = {
  [LegionJob.LEADER]: 1364, [LegionJob.DEPUTY_LEADER]: 1365, [LegionJob.MEMBER]: 1366,
};
/** The tabs of the flag's window, in their order. */
const FLAG_TABS = [[LegionFlagPart.BADGE, 1384], [LegionFlagPart.FLAG, 1385], [LegionFlagPart.ICON, 1386]] as const;

const { NULL, APPOINT: APPOINTING, DISMISS, EXIT, IMPEACH, KICK } = LegionMemberOperation;

const tell = (text: number, ...values: unknown[]) => ToastUtils.showTipsDownToUp(i18n(text, ...values));
const ask = (tipStr: string, okCallBack: () => unknown) =>
  CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrVc: 0, okCallBack });
/** Costs among the settings of the legion. */
export const costOf = (key: 'legionCost' | 'legionRename' | 'renameItem'): KeyValue => keyValues.str2kv1(LegionConfig.getInitValue(key));
const isOwned = ({ k, v }: KeyValue) => ItemUtils.isEnough(k, v);
const lengthOf = (text: string) => [...text].length;
const withLimit = (vo: LegionListRecord) => ({ vo, memberLimit: LegionConfig.getLevelConfig(vo.lv)?.menbernum ?? 0 });

/** What the legion's screens show, and what is checked before the server is asked. */
export class LegionViewModel extends ViewModel {
  /** The prepared notice that was chosen. */
  @observable accessor noticeDesc = '';
  /** The part of the flag that is shown, from 0 on. */
  @observable accessor curFlagIndex = 0;
  /** Pieces chosen for each part, but not in use yet. */
  @observableRef accessor selectFlagIdMap: Readonly<Record<number, number>> = {};

  static getInst(): LegionViewModel {
    return singleton(LegionViewModel);
  }

  override init(): void {
    this.selectFlagIdMap = {};
  }

  @action clearData(): void {
    this.curFlagIndex = 0;
    this.selectFlagIdMap = {};
  }

  // --- ways in, and red dots ---

  @checkSystemOpen(LEGION_SYSTEM)
  openLegionMainView(): void {
    user.open.visit(LEGION_SYSTEM);
    void openView(user.legion.lvo ? 'LegionMainView' : 'LegionJoinView');
  }

  /** Headquarters open below the list: their code has to be there first. */
  async jumpLegionActivityViewFirst(): Promise<void> {
    await loadView('LegionMainView');
    route(LEGION);
    this.jumpLegionActivityViewSecond();
  }

  @checkSystemOpen(LEGION_SYSTEM)
  jumpLegionActivityViewSecond(): void {
    if (user.legion.lvo) void openView('LegionActivityView');
  }

  @computed get isRed(): boolean {
    const { legionScience, legionSupport } = services;
    return checkSystemOpenCondition(LEGION_SYSTEM, false) && (
      this.isApplyRed || this.isActivityRed || legionSupport.allSuppotRed || legionScience.legionScienAllRed
      || legionScience.isCanHelpStudyScinRed
    );
  }

  /** Whether something free waits: boxes and finished research, not what members could give or fight. */
  @computed get isGift(): boolean {
    const { legionScience, legionSupport, legionDungeon } = services;
    return legionSupport.judeCanReceBoxAwardRed || legionScience.isFinshStudyRed || legionDungeon.isPassAwardRed;
  }

  @computed get isApplyRed(): boolean {
    return Boolean(user.legion.lvo?.al?.length) && this.may('agree');
  }

  @computed get isActivityRed(): boolean {
    return this.activityItemDatas.some(({ openid }) => LegionUtils.getActivityRedById(openid));
  }

  /** Whether the player's job gives them a right. */
  may(right: 'agree' | 'flag' | 'changename' | 'notice' | 'recruit'): boolean {
    return Boolean(LegionConfig.getMemberConfig(user.legion.mvo?.job)?.[right]);
  }

  get activityItemDatas(): Tables['legion_legionactivity'][] {
    return TableReader.rows('legion_legionactivity');
  }

  /** 0 without a legion. */
  get legionLv(): number {
    return user.legion.lvo?.lv ?? 0;
  }

  // --- the list of all legions ---

  loadList(page: number): Promise<void> {
    return user.legion.loadList(page, Number.parseInt(LegionConfig.getInitValue('legionlistlimit'), 10));
  }

  loadFirstPage(): void {
    void this.loadList(1);
  }

  /** When a list comes to rest: the next page, if there is one. */
  loadNextPage(): void {
    const { cp = 1, ap = 1 } = user.legion;
    if (cp < ap) void this.loadList(cp + 1);
  }

  @computed get joinItemDatas(): LegionJoinRowData[] {
    const { ll = [], apl = [] } = user.legion;
    return ll.map((vo) => ({ ...withLimit(vo), isApply: apl.includes(vo.lid) }));
  }

  @computed get rankItemDatas(): LegionRankRowData[] {
    return (user.legion.ll ?? []).map(withLimit);
  }

  applyJoin({ vo: { lid, mss }, memberLimit }: LegionJoinRowData): unknown {
    return mss === memberLimit ? tell(Text.legionFull) : user.legion.applyJoin(lid);
  }

  // --- name, notice, recruits ---

  /** The VIP level from which a player may found a legion. */
  get vipNeeded(): number {
    return Number.parseInt(LegionConfig.getInitValue('legionVip'), 10);
  }

  create(name: string | undefined): unknown {
    if (!name) return tell(Text.noName);
    if (lengthOf(name) > LegionConfig.getNameLimitLength()) return tell(Text.longName);
    if (user.userVip.vipLevel < this.vipNeeded) return tell(Text.vipNeeded, this.vipNeeded);
    return this.#canPay('legionCost') && filterWords(name, (text) => user.legion.create(text));
  }

  rename(name: string | undefined): unknown {
    if (!name) return tell(Text.noNewName);
    if (lengthOf(name) > LegionConfig.getNameLimitLength()) return tell(Text.longNewName);
    return (this.hasRenameCard || this.#canPay('legionRename')) && filterWords(name, (text) => user.legion.rename(text));
  }

  /** The server takes the card first. */
  get hasRenameCard(): boolean {
    return isOwned(costOf('renameItem'));
  }

  /** What renaming takes from the player now. */
  get renameCost(): KeyValue {
    return costOf(this.hasRenameCard ? 'renameItem' : 'legionRename');
  }

  #canPay(key: 'legionCost' | 'legionRename') {
    if (isOwned(costOf(key))) return true;
    ask(i18n(Text.notEnough), () => route(RECHARGE));
    return false;
  }

  editNotice(isPrepared: boolean, text = ''): unknown {
    const limit = LegionConfig.getNoticeLimitLength();
    const send = (note: string) => user.legion.editNotice(note);
    if (isPrepared) return filterWords(this.noticeDesc || this.#notice, send);
    return lengthOf(text) > limit ? tell(Text.longNotice, limit + 1) : filterWords(text, send);
  }

  selectNotice(text: string): void {
    this.noticeDesc = text;
  }

  @computed get selectSysNoticeDatas(): LegionNoticeOption[] {
    const chosen = this.noticeDesc || this.#notice;
    return LegionConfig.getInitValue('bannerDes').split(';').map((desc) => ({ desc, isSelect: desc === chosen }));
  }

  get #notice() {
    return user.legion.lvo?.note ?? '';
  }

  recruit(): unknown {
    const isUsedUp = (user.legion.lvo?.lrn ?? 0) >= LegionConfig.getRecruitLimit();
    return isUsedUp ? tell(Text.noRecruitLeft) : user.legion.recruit();
  }

  // --- applications ---

  @computed get applyItemDatas(): LegionApplyRecord[] {
    return [...(user.legion.lvo?.al ?? [])];
  }

  /** Without an id all applications are answered: those of the rows. */
  approvalJoinApply(opt: number, tid?: number, rows: readonly LegionApplyRecord[] = []): unknown {
    const { mss = 0, lv = 0 } = user.legion.lvo ?? {};
    const room = (LegionConfig.getLevelConfig(lv)?.menbernum ?? 0) - mss;
    if (tid === undefined && !rows.length) return tell(Text.nobodyApplies);
    if (opt !== LegionApplyDecision.ACCEPT) return user.legion.approvalJoinApply(opt, tid, rows);
    // those for whom there is no room any more go on waiting
    return room > 0 ? user.legion.approvalJoinApply(opt, tid, rows.slice(0, room)) : tell(Text.full);
  }

  autoAgreeApply(opt: number): unknown {
    return user.legion.autoAgreeApply(opt);
  }

  // --- members ---

  loadMembers(): void {
    void user.legion.loadMembers();
  }

  @computed get memberItemDatas(): LegionMemberRowData[] {
    const own = user.userInfo.userId;
    const { lvo, mvo } = user.legion;
    return (lvo?.ms ?? []).map((vo) => this.getMemberItemData(vo, own, mvo?.job)).sort((a, b) => this.sortMemberItemDatas(a, b));
  }

  /** What the player's job lets them do with a member. */
  getMemberItemData(vo: LegionMemberRecord, ownId: number, ownJob: number | undefined): LegionMemberRowData {
    const row = { vo, fisrtState: NULL, secondState: NULL, appointFirst: LegionPost.NULL, appointSecond: LegionPost.NULL };
    const isLeader = ownJob === LegionJob.LEADER;
    if (vo.id === ownId) return { ...row, fisrtState: isLeader ? DISMISS : EXIT };
    if (vo.job === LegionJob.LEADER) return { ...row, secondState: IMPEACH };
    const isMember = vo.job === LegionJob.MEMBER;
    const kick = { secondState: isMember && ownJob !== LegionJob.MEMBER ? KICK : NULL };
    if (!isLeader) return { ...row, ...kick };
    return {
      ...row, ...kick, fisrtState: APPOINTING, appointFirst: LegionPost.LEADER,
      appointSecond: isMember ? LegionPost.DEPUTY_LEADER : LegionPost.MEMBER,
    };
  }

  /** The player first, then who is there, by their jobs and power. */
  sortMemberItemDatas({ vo: a }: LegionMemberRowData, { vo: b }: LegionMemberRowData): number {
    const own = user.userInfo.userId;
    return Number(b.id === own) - Number(a.id === own) || Number(b.t <= 0) - Number(a.t <= 0) || a.job - b.job
      || Number(b.s) - Number(a.s) || a.id - b.id;
  }

  getLegionVoByAid(id: number): LegionMemberRecord | undefined {
    return user.legion.lvo?.ms?.find((member) => member.id === id);
  }

  dismiss(): void {
    ask(i18n(Text.dissolve), () => user.legion.dismiss());
  }

  exit(): void {
    ask(i18n(Text.leave), () => user.legion.exit());
  }

  impeach(): void {
    ask(i18n(Text.impeach), () => user.legion.impeach());
  }

  kickOut(member: LegionMemberRecord): void {
    ask(i18n(Text.kick, escapeMarkup(member.n)), () => user.legion.kickOut(member));
  }

  appoint(member: LegionMemberRecord, job: number): void {
    const deputies = (user.legion.lvo?.ms ?? []).filter((one) => one.job === LegionJob.DEPUTY_LEADER);
    if (job === LegionJob.DEPUTY_LEADER && deputies.length >= LegionConfig.getSubLeader()) tell(Text.deputiesFull);
    else ask(i18n(APPOINT[job], escapeMarkup(member.n)), () => user.legion.appoint(member, job));
  }

  // --- flag ---

  get flagTabDatas(): { id: number; name: string }[] {
    return FLAG_TABS.map(([id, name]) => ({ id, name: i18n(name) }));
  }

  @action changeFlagView(index: number): void {
    this.curFlagIndex = index;
    this.selectFlagIdMap = {};
  }

  @computed get flagData(): LegionFlagImages {
    return LegionUtils.getFlagData(user.legion.lvo?.pf);
  }

  /** The flag as it would be with what was chosen. */
  @computed get waitFlagData(): LegionFlagImages {
    return LegionUtils.getFlagData({ ...user.legion.lvo?.pf, ...this.selectFlagIdMap });
  }

  @computed get flagItemDatas(): LegionFlagRowData[] {
    const { lvo } = user.legion;
    if (!lvo) return [];
    return TableReader.rows('legion_flag').filter(({ position }) => position === this.#part).map((configData) => {
      const time = lvo.fs?.[configData.id];
      return { configData, time: time || -1, isSelect: configData.id === this.#shownFlag, isLock: !time };
    });
  }

  selectFlag(id: number): void {
    this.selectFlagIdMap = { ...this.selectFlagIdMap, [this.#part]: id };
  }

  /** What the chosen piece, or the one in use, adds to all members' heroes. */
  @computed get techplusData(): KeyValue[] {
    return keyValues.str2kv(LegionConfig.getFlagConfig(this.#shownFlag ?? 0)?.techplus);
  }

  replaceFlag(): unknown {
    const id = this.#shownFlag;
    if (id === undefined) return undefined;
    return id === user.legion.lvo?.pf?.[this.#part] ? tell(Text.flagInUse) : user.legion.replaceFlag(id);
  }

  /** What all pieces that the legion owns add, in two columns. */
  @computed get flagAddAttrs(): KeyValue[][] {
    const { fs } = user.legion.lvo ?? {};
    if (!fs) return [];
    const owned = TableReader.rows('legion_flag').filter(({ id }) => fs[id]);
    const sums = keyValues.mergekvs([], owned.flatMap(({ techplus }) => keyValues.str2kv(techplus)));
    return [0, 1].map((column) => sums.filter((_, place) => place % 2 === column));
  }

  get #part() {
    return this.curFlagIndex + 1;
  }

  get #shownFlag(): number | undefined {
    return this.selectFlagIdMap[this.#part] ?? user.legion.lvo?.pf?.[this.#part];
  }
}
