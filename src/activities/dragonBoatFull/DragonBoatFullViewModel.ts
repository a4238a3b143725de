/*
 * Holds the state behind the event's page and popups: the chosen filling of each group, and the
 * awards that still wait for the steamer. Lists, costs and milestones are computed from the
 * server's data whenever they are read. Requests pass through here first, so that an event that is
 * over, a lacking cost or an unreached milestone stops them before the model sends anything.
 * Awards of a draw come back through `setOb`.
 */
import { action, observable } from 'mobx';
import { GameEvent } from '../../core/GameEvent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import type { DragonBoatFullModel, Filling } from './DragonBoatFullModel.ts';

const Text = { unfinished: 3715 } as const;
const FIRST = 1;
const SECOND = 2;
/** Of the first group; larger ones are of the second. */
const LAST_ID = 4;
/**
 * Picked by a filling's place within its group, as the bowls' names are, and not by its `did`.
 */
const ICONS = {
  [FIRST]: ['dwhd_scrou_zymm_png', 'dwhd_scjd_zymm_png', 'dwhd_scxia_zymm_png', 'dwhd_scht_zymm_png'],
  [SECOND]: ['dwhd_scds_zymm_png', 'dwhd_schz_zymm_png', 'dwhd_scld_zymm_png', 'dwhd_scxg_zymm_png'],
};
/**
 * Offsets for sorting. With 20 draws and step 5 claimed, 10 becomes -9990, 20 becomes -9980, 40
 * and 60 stay, and 5 becomes 1005: the order is 10, 20, 40, 60, 5. Ready, open and claimed steps
 * keep apart as long as the numbers are below 1000.
 */
const [READY_FIRST, CLAIMED_LAST] = [-10000, 1000];

interface Milestone {
  /** As the template writes it, and the server wants it back. */
  num: string;
  itemData: AwardEntry[];
  isFinish: boolean;
  hasGet: boolean;
}

export class DragonBoatFullViewModel extends ActViewModelBase<DragonBoatFullModel> {
  readonly one = 1;
  readonly ten = 10;
  /** The chosen filling of each group. */
  @observable accessor id = 0;
  @observable accessor idd = 0;
  /** The steamer is at work: what the draw brings waits for it. */
  isWrapping = false;
  readonly #wrapped = heldAwards();

  static getInst(): DragonBoatFullViewModel {
    return singleton(DragonBoatFullViewModel);
  }

  constructor() {
    super(10058);
  }

  @action setId(id: number): void {
    this.id = id;
  }

  @action setIdd(id: number): void {
    this.idd = id;
  }

  /** What the server holds for chosen. */
  follow(first = this.id, second = this.idd): void {
    // Each id must belong to its group: 3 is taken for `id`, 6 for `idd`. Zero passes both tests
    // and clears the choice, while an omitted argument keeps what is there.
    if (first <= LAST_ID) this.setId(first);
    if (second > LAST_ID || !second) this.setIdd(second);
  }

  get getGoodList(): AwardEntry[] {
    return this.#awardsOf(FIRST);
  }

  get getNormalList(): AwardEntry[] {
    return this.#awardsOf(SECOND);
  }

  get getFoodVo() {
    return this.#slotsOf(FIRST);
  }

  get getFoodVo2() {
    return this.#slotsOf(SECOND);
  }

  /** Both are paid for each draw. */
  get getCostSource(): AwardEntry[] {
    return keyValues.str2kv(this.#option(0), ',');
  }

  get getRewardList(): Milestone[] {
    const { cnt = 0, hg = [] } = this.getModel().data ?? {};
    const steps = new Map<string, Milestone>();
    for (const step of this.#option(1).split(';').filter(Boolean)) {
      const [num, award] = step.split(',');
      // The first entry for a number wins, and later ones with the same number are ignored.
      if (!steps.has(num)) steps.set(num, { num, itemData: keyValues.str2kv(award), isFinish: cnt >= Number(num), hasGet: hg.includes(Number(num)) });
    }
    return [...steps.values()].sort((a, b) => this.getTaskSort(a) - this.getTaskSort(b));
  }

  getTaskSort({ num, isFinish, hasGet }: Milestone): number {
    if (hasGet) return Number(num) + CLAIMED_LAST;
    return Number(num) + (isFinish ? READY_FIRST : 0);
  }

  get cntEntranceRed(): boolean {
    return this.getRewardList.some(({ isFinish, hasGet }) => isFinish && !hasGet);
  }

  get oneEnough(): boolean {
    return this.#canPay(this.one);
  }

  get tenEnough(): boolean {
    return this.#canPay(this.ten);
  }

  async getChooseReward(did: number): Promise<void> {
    if (!this.isOver()) await this.getModel().getChooseReward(did);
  }

  /** Who lacks something is shown where the first such thing comes from. */
  async getSweepstakes(num: number): Promise<void> {
    if (this.isOver()) return;
    if (this.getCostSource.every(({ k, v }) => ItemUtils.isEnough(k, Number(v) * num, false, GameEvent.FROM_GET))) await this.getModel().getSweepstakes(num);
  }

  setOb(awards: AwardEntry[] = []): void {
    this.#wrapped.add(awards);
    // An answer that comes during the steamer's run waits for `showWrapped`; one that comes after
    // it finds the flag cleared and is released at once.
    if (!this.isWrapping) this.#wrapped.release();
  }

  showWrapped(): void {
    this.isWrapping = false;
    this.#wrapped.release();
  }

  async getTaskReward(num: string): Promise<void> {
    const step = this.getRewardList.find((one) => one.num === num);
    if (!step || step.hasGet) return;
    if (step.isFinish) await this.getModel().getTaskReward(num);
    else ToastUtils.show(Text.unfinished);
  }

  /**
   * `op` is split at `|`: part 0 holds the costs, part 1 the milestones, which are separated by
   * `;`.
   */
  #option(part: number): string {
    return this.getModel().data?.actTemp?.op?.split('|')[part] ?? '';
  }

  #rowsOf(group: number): Filling[] {
    return Object.values(this.getModel().data?.cnf ?? {}).filter(({ t }) => t === group);
  }

  #awardsOf(group: number) {
    return this.#rowsOf(group).flatMap(({ r }) => r.map(({ v }) => v));
  }

  #slotsOf(group: typeof FIRST | typeof SECOND) {
    return this.#rowsOf(group).map(({ did }, place) => ({ id: did, icon: ICONS[group][place] }));
  }

  #canPay(draws: number) {
    const costs = this.getCostSource;
    // The length is tested because `every` is true for an empty list: without it the buttons would
    // count as payable before the costs are there.
    return costs.length > 0 && costs.every(({ k, v }) => ItemUtils.isEnough(k, Number(v) * draws));
  }
}
