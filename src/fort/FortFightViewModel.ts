import { i18n } from '../core/i18n.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import type { LineUpInfo } from '../pvp/LineUpInfo.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortEnemyKind, FortRankTab } from './FortDefine.ts';

/** Whom a view of a fight shows: his key among the enemies or mirrors, and his line-up. */
export interface FortFightArgs {
  id: number;
  data: LineUpInfo;
}

const Text = { ranking: 600, rankRewards: 2386, noBoss: 1908, openAt: 2395, notAllowed: 2396 } as const;
const Group = { friends: 0, legion: 1 } as const;

/** Who may fight whom in the fort, and in which view. */
export class FortFightViewModel extends ViewModel {
  /** The player knows of their boss since the login: they were told, or have looked at him. */
  isBoosTips = false;

  static getInstance(): FortFightViewModel {
    return singleton(FortFightViewModel);
  }

  override init(): void {
    this.isBoosTips = false;
  }

  get viewTabDatas() {
    return [
      { id: FortRankTab.RANK_ITEM, name: i18n(Text.ranking), tabBtnData: {} },
      { id: FortRankTab.RANK_REWARD, name: i18n(Text.rankRewards), tabBtnData: {} },
    ];
  }

  showFortFightView(kind: number, data: LineUpInfo, id: number): void {
    void openView(kind === FortEnemyKind.NPC ? 'FortFightEnemyView' : 'FortFightPlayerMirrorView', { id, data });
  }

  /** Such enemies need no fight any more. */
  isUnlockEnemyQuality = (quality: number): boolean => user.fort.ff?.ss?.includes(quality) ?? false;

  /** Tells once that a boss has come, to who enters the fort: together with it, so that nobody does anything there yet. */
  isOpenBoosTipsView(): void {
    const { bcd = 0, ath = 0 } = user.fort.ff?.fb ?? {};
    // who is beaten keeps his time
    if (this.isBoosTips || bcd <= 0 || ath >= 1) return;
    this.isBoosTips = true;
    void openView('FortFightBossTipsPopView');
  }

  isFriends = (aid: number): boolean => user.fort.fs?.some((friend) => friend.aid === aid) ?? false;
  isLegionFriends = (aid: number): boolean => user.fort.lfs?.some((member) => member.aid === aid) ?? false;

  /** Whether the player can go to a boss; if not, they read why. */
  isOpenBossView(bid: number | undefined, aid: number, isMe: boolean): boolean {
    const level = FortConfig.getInitNumber('BOSSOpen');
    const { tia = {} } = user.fort.mg ?? {};
    const isAllowed = (tia[Group.friends] === 1 && this.isFriends(aid)) || (tia[Group.legion] === 1 && this.isLegionFriends(aid));
    if (bid && user.levels.passLevel >= level && (isMe || isAllowed)) return true;
    if (!bid) ToastUtils.show(Text.noBoss);
    else if (user.levels.passLevel < level) ToastUtils.showTipsDownToUp(i18n(Text.openAt, level));
    else ToastUtils.show(Text.notAllowed);
    return false;
  }
}
