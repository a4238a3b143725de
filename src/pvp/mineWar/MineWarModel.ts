import { action, observable, observableRef } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { DueRequest } from '../../core/loads.ts';
import { closing } from '../../core/lostReplies.ts';
import { mapUpdate } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { closeView, isShown } from '../../core/views.ts';
import type { Message } from '../../framework/network/Message.ts';
import type { Answered, Asked, Opcode } from '../../framework/network/Protocol.ts';
import type { Refusal } from '../../framework/network/SocketClient.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { LineUpInfo } from '../LineUpInfo.ts';
import { LocalMineWarConfig, MineWarConfig } from './MineWarConfig.ts';
import type { MineWarBattleRecord, MineWarInfoRecord, MineWarMineRecord, OwnMine } from './MineWarRecords.ts';
import { CROSS_SERVER, MineItem, type MineWar, OWN_SERVER } from './wars.ts';

const Text = { won: 7903, occupied: 7904, timeAdded: 633, shared: 1856, stopped: 7906 } as const;
/** Rows of "tips_base": a mine, or who holds it, is no longer as the player has seen it. */
const OUTDATED = [445, 476];

/** The player's mine war: the area that they look at, their own mine, and what it has brought. Times are in seconds. */
export class MineWarModel {
  readonly war: MineWar = CROSS_SERVER;
  readonly config = MineWarConfig;
  /** Whether the war is on. */
  @observable accessor state = false;
  @observable accessor isLoaded = false;
  /** The area that the player looks at. */
  @observable accessor mineArea: number | undefined;
  /** The area that they have turned to, until it is there. */
  @observableRef accessor next: Promise<MineWarInfoRecord> | undefined;
  /** Free occupations used, tokens and signs bought. */
  @observable accessor freeMineNum = 0;
  @observable accessor buyMine = 0;
  @observable accessor buyPlate = 0;
  /** How long the player's own mine is still held and protected. */
  @observable accessor ucd = 0;
  @observable accessor pcd = 0;
  /** `ucd` as the server told it last: the whole length of the own bar. */
  leftCd: number | undefined;
  /** Until the next mine can be shared. */
  @observable accessor cd = 0;
  @observableRef accessor package: AwardEntry[] = [];
  /** Marks by area and site: 0 for mines of the own legion, 1 for those of others. */
  @observableRef accessor mineAreaMap = new Map<number, Map<number, number>>();
  /** The mines of the area that are held. Their countdowns run in place and raise `observer`. */
  readonly mineInfo = new Map<number, MineWarMineRecord>();
  @observableRef accessor aRecord: MineWarBattleRecord[] = [];
  @observableRef accessor mRecord: MineWarBattleRecord[] = [];
  readonly #yield = new DueRequest(() => this.openPackgeReq());
  @observable accessor _observer = 0;

  get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  async loadData(): Promise<void> {
    const { load, changed } = this.war.opcodes;
    const { s } = await socket.fetch(load);
    socket.removeListener(changed);
    socket.addListener(changed, this.mineWarPush);
    this.updateStateS(s);
    await this.loadMineWarData();
  }

  async loadMineWarData(): Promise<void> {
    if (this.state) await this.mineWarLoad();
  }

  async mineWarLoad(): Promise<void> {
    const info = await socket.fetch(this.war.opcodes.info);
    this.config.init();
    this.updateData(info);
    await this.openPackgeReq();
    this.updateIsLoaded(true);
  }

  readonly mineWarPush = ({ body }: Pick<Message<MineWarInfoRecord & { s?: number }>, 'body'>): Promise<void> | void => {
    if (body.s !== undefined) {
      this.updateStateS(body.s);
      return this.loadMineWarData();
    }
    return this.#merge(body);
  };

  /** Marks tell of all areas, the rest of one alone. */
  @action #merge(body: MineWarInfoRecord) {
    const { a, ap, bm, fm, bp, mf, pcd, ucd } = body;
    // somebody has taken it, or its time is up
    if (this.ucd > 0 && ucd !== undefined && ucd <= 0 && isShown(this.war.views.map)) ToastUtils.showTipsDownToUp(i18n(Text.stopped));
    this.updateMineArea(ap);
    if (a && a !== this.mineArea) return;
    this.updateData({ a, bm, fm, bp, mf, pcd, ucd });
  }

  async openMineInfoReq(area: number): Promise<void> {
    const request = socket.fetch(this.war.opcodes.area, { area });
    // who comes back to an area finds its mines there at once
    if (area === this.mineArea && !this.next) this.updateData(await request);
    else await this.#turnTo(request);
  }

  backMySiteReq(): Promise<void> {
    return this.#turnTo(socket.fetch(this.war.opcodes.back));
  }

  async #turnTo(next: Promise<MineWarInfoRecord>) {
    this.next = next;
    try {
      this.updateData(await next);
    } finally {
      if (this.next === next) this.next = undefined;
    }
  }

  async occupyMineReq(id: number, area: number): Promise<void> {
    const reply = await closing(this.war.views.occupy, this.#askAbout(area, this.war.opcodes.occupy, { id }));
    this.updateOccupyMine(reply);
    ToastUtils.showTipsDownToUp(i18n(Text.occupied));
  }

  /** Fights with who holds a mine. */
  async changeMineReq(id: number, target: number, area: number): Promise<void> {
    const reply = await closing(this.war.views.occupy, services.reportPlayer.ask(this.#askAbout(area, this.war.opcodes.rob, { id, target })));
    const { fr, ob } = reply;
    const isWon = fr.w === 1;
    const backCallBack = () => {
      void services[this.war.service].comeBack(area);
      if (isWon) ToastUtils.showTipsDownToUp(i18n(Text.won));
    };
    services.reportPlayer.show(reply, () => CommonUtils.showWarReport({
      fr, ob, failView: false, backCallBack, extra: isWon ? {} : undefined,
    }));
    this.updateOccupyMine(reply);
  }

  /** The line-up of who holds a mine. */
  openHeroLineUpRes(ty: number, key: string, area: number): Promise<LineUpInfo> {
    return this.#askAbout(area, 3056, { ty, key });
  }

  async shopWarFreeReq(num: number): Promise<void> {
    this.updatebp((await socket.fetch(this.war.opcodes.buySigns, { num })).bp);
    ItemUtils.showItems([{ k: MineItem.sign, v: num }]);
  }

  async shopMiningReq(num: number): Promise<void> {
    this.updateBm((await socket.fetch(this.war.opcodes.buyTokens, { num })).bm);
    ItemUtils.showItems([{ k: MineItem.token, v: num }]);
  }

  async useFreeSignReq(num: number): Promise<void> {
    this.updateSingleMine((await socket.fetch(this.war.opcodes.useSigns, { num })).smf);
  }

  async addTimeReq(time: number): Promise<void> {
    const { bm, a, smf } = await socket.fetch(this.war.opcodes.addTime, { time });
    if (smf) this.tellTimeAdded();
    this.updateBm(bm);
    this.updateMineId(a);
    this.updateSingleMine(smf);
  }

  /** Overridable. */
  protected tellTimeAdded(): void {
    ToastUtils.showTipsDownToUp(i18n(Text.timeAdded));
  }

  async finishMineReq(): Promise<void> {
    this.updateOccupyMine(await socket.fetch(this.war.opcodes.finish));
  }

  async openPackgeReq(): Promise<void> {
    this.updateP((await socket.fetch(this.war.opcodes.package)).p);
  }

  async getPackgeReq(): Promise<void> {
    const { ob, p } = await socket.fetch(this.war.opcodes.claim);
    ItemUtils.showItems(ob);
    this.updateP(p);
  }

  async openMineRecordReq(): Promise<void> {
    this.updateMineRecord(await socket.fetch(this.war.opcodes.records));
  }

  async mineWarShareReq(target: number): Promise<void> {
    const { cd } = await socket.fetch(this.war.opcodes.share, { target });
    if (cd) ToastUtils.showTipsDownToUp(i18n(Text.shared));
    this.updateShareCd(cd);
  }

  /** If the player has seen what isn't so any more, the area shows how things stand. */
  async #askAbout<Code extends Opcode>(area: number, opcode: Code, body: Asked<Code>): Promise<Answered<Code>> {
    try {
      return await socket.fetch(opcode, body);
    } catch (refusal) {
      if (OUTDATED.includes((refusal as Refusal).state)) {
        closeView(this.war.views.occupy);
        await this.openMineInfoReq(area);
      }
      throw refusal;
    }
  }

  // merging

  @action updateStateS(s: number): void {
    this.state = Number(s) !== 0;
  }

  @action updateIsLoaded(isLoaded: boolean): void {
    this.isLoaded = isLoaded;
  }

  @action updateBm(bm: number | undefined): void {
    this.buyMine = bm ?? this.buyMine;
  }

  @action updatebp(bp: number | undefined): void {
    this.buyPlate = bp ?? this.buyPlate;
  }

  @action updateFm(fm: number | undefined): void {
    this.freeMineNum = fm ?? this.freeMineNum;
  }

  @action updateOwnUcd(ucd: number | undefined): void {
    if (ucd === undefined || ucd === null) return;
    const hasEnded = this.ucd > 0 && ucd <= 0;
    this.ucd = this.leftCd = ucd;
    if (hasEnded) this.lookIntoStore();
  }

  /** The player's mine has come to its end: what it has yielded waits. */
  lookIntoStore(): void {
    this.#yield.ask();
  }

  @action updateOwnPcd(pcd: number | undefined): void {
    this.pcd = pcd ?? this.pcd;
  }

  @action updateMineId(a: number | undefined): void {
    this.mineArea = a ?? this.mineArea;
    this.notify();
  }

  @action updateMineArea(ap: MineWarInfoRecord['ap']): void {
    if (!ap) return;
    this.mineAreaMap = new Map(Object.entries(ap).map(([area, sites]) => [Number(area), mapUpdate(new Map<number, number>(), sites)]));
    this.notify();
  }

  @action updateMineVo(mf: MineWarInfoRecord['mf']): void {
    if (!mf) return;
    mapUpdate(this.mineInfo, Object.fromEntries(Object.entries(mf).filter(([, mine]) => mine)));
    this.notify();
  }

  @action updateMineRecord(body: { a?: MineWarBattleRecord[]; m?: MineWarBattleRecord[] } | undefined): void {
    if (!body) return;
    this.aRecord = body.a ?? [];
    this.mRecord = body.m ?? [];
    this.notify();
  }

  @action updateSingleMine(smf: OwnMine | undefined): void {
    if (!smf) return;
    if (smf.v) {
      this.mineInfo.set(Number(smf.k), smf.v);
      this.updateOwnPcd(smf.v.pcd);
      this.updateOwnUcd(smf.v.ucd);
    }
    this.notify();
  }

  @action updateShareCd(cd: number | undefined): void {
    this.cd = cd ?? this.cd;
  }

  @action updateP(p: AwardEntry[] | undefined): void {
    this.package = p ?? this.package;
  }

  @action updateOccupyMine({ pcd, ucd, fm }: MineWarInfoRecord): void {
    this.updateOwnPcd(pcd);
    this.updateOwnUcd(ucd);
    this.updateFm(fm);
  }

  @action updateData({ a, bm, bp, ap, mf, pcd, ucd, fm }: MineWarInfoRecord): void {
    this.updateMineId(a);
    this.updateBm(bm);
    this.updatebp(bp);
    this.updateMineArea(ap);
    this.updateMineVo(mf);
    this.updateOccupyMine({ pcd, ucd, fm });
  }
}

/** The same on the player's own server. */
export class LocalMineWarModel extends MineWarModel {
  override readonly war = OWN_SERVER;
  override readonly config = LocalMineWarConfig;

  @action override updateMineId(a: number | undefined): void {
    this.mineArea = a ?? this.mineArea;
  }

  protected override tellTimeAdded(): void {}
}
