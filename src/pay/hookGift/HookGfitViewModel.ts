import { observable } from 'mobx';
import { versionDisable } from '../../core/gates/edition.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, isSeenSince, openView, viewOf } from '../../core/views.ts';
import { now, wallTime } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';

type Offers = Record<string, number> | undefined;

const SECOND = 1000;
const NONE = -1;

/** Packs that the campaign offers for a while. */
export class HookGfitViewModel {
  /** Packs are numbered from 1 on. */
  max = 0;
  /** Packs that have shown themselves already: once each, as long as the game runs. */
  readonly hookGiftShows = new Map<number, boolean>();
  /** What was on offer before the last wave. */
  readonly oldHookGifts = new Map<number, number>();
  @observable accessor isShowIcon = false;
  /** Rises each second while something is on offer. */
  @observable accessor cdObserver = 0;

  static getInst(): HookGfitViewModel {
    return singleton(HookGfitViewModel);
  }

  getBaseVo = (id: number) => TableReader.row('dragon_bless', id);

  get hookGiftList(): number[] {
    if (!user.levels.hookGifts.size) return [];
    return Array.from({ length: this.max }, (_, index) => index + 1).filter((id) => this.getCdTimeById(id) > 0);
  }

  /** 0: none. */
  get curHookGiftId(): number {
    return this.hookGiftList[0] ?? 0;
  }

  updateMax(): void {
    this.max = TableReader.rows('dragon_bless').length;
    this.oldHookGifts.clear();
  }

  updateHookGiftShows(offers: Offers): void {
    for (const id of Object.keys(offers ?? {})) this.hookGiftShows.set(Number(id), true);
  }

  setShowIcon(flag: boolean): void {
    this.isShowIcon = flag;
  }

  checkHookGiftTimer(): void {
    this.setShowIcon(this.curHookGiftId > 0 && !versionDisable() && user.rechargeAvaiable);
  }

  /** Milliseconds left, by the device's clock from when the offer came; -1 without one. */
  getCdTimeById = (id: number): number => {
    const seconds = user.levels.hookGifts.get(id);
    const since = user.levels.hookGiftCds.get(id);
    if (!seconds || !since) return NONE;
    const left = seconds * SECOND - (wallTime() - since);
    return left > 0 ? left : NONE;
  };

  checkHookGiftState(): void {
    if (!this.isShowIcon) return;
    if (!this.curHookGiftId) {
      this.setShowIcon(false);
      closeView('HookGfitView');
    }
    this.cdObserver++;
  }

  /** A new offer shows itself, once. */
  showHookGiftTips(offers: Offers, before: ReadonlyMap<number, number>): void {
    if (!offers || versionDisable() || !user.rechargeAvaiable || !this.curHookGiftId) return;
    const targetId = Object.keys(offers).map(Number).find((id) => !before.has(id)) ?? this.curHookGiftId;
    if (!this.hookGiftShows.get(targetId) && !viewOf('HookGfitView')) {
      const since = now();
      inTurn('offer', () => this.getCdTimeById(targetId) > 0 && !isSeenSince('HookGfitView', since) && openView('HookGfitView', { targetId }));
    }
    this.updateHookGiftShows(offers);
  }
}
