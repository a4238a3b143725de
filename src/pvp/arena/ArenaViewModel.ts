import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { closing } from '../../core/lostReplies.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { isWithin, rangeOf } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, type ViewName } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Point } from '../../engine/display/space.ts';
import { tolerate } from '../../engine/faults.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { LineUpInfo } from '../LineUpInfo.ts';
import type { ArenaFightRecord, ArenaView } from './ArenaInfo.ts';
import { AreaWarReportWidget } from './AreaWarReportWidget.ts';

/** What a tap on somebody offers: a fight with who stands higher, a sweep of who stands lower. */
export const ArenaChallengeType = { CHALLENGE: 0, SWEEP: 1 } as const;
export type ArenaChallengeType = (typeof ArenaChallengeType)[keyof typeof ArenaChallengeType];

/** What both pop-ups open with. */
export interface ArenaOpponent {
  body: LineUpInfo;
  arenaData: ArenaView;
}

const ARENA = 3701;
const Text = { title: 156, farFromTop: 1694, noneLeft: 1695 } as const;
const MORE_FIGHTS = 5;
const HERO = 2;
/** The first so many can only be challenged by those who stand near them. */
const TOP = { places: 3, near: 10 };

const initNumber = (name: 'fightInitCount' | 'initialBuy') => Number(TableReader.getInit('arena_init')[name] ?? 0);

/** The rules of the arena that its screens share. */
export class ArenaViewModel extends ViewModel {
  static getInst = (): ArenaViewModel => singleton(ArenaViewModel);

  getRankFlag = (rank: number): string => `jjc_img_qz${rank >= 1 && rank <= TOP.places ? rank : TOP.places + 1}_png`;

  /** Whether the place is written on its badge. */
  isRankTextRender = (rank: number): boolean => rank > TOP.places;

  get fightInitCount(): number {
    return initNumber('fightInitCount') + services.monthCard.getCardAddNum(MORE_FIGHTS);
  }

  /** What the next n fights cost: each its own step, and those past the last step as much as that. */
  purchaseCost(n: number): { k: number; v: number } {
    const steps = keyValues.str2kv(TableReader.getInit('arena_init').buyCost, ',');
    const bought = user.arena.arenaInfo?.buyCount ?? 0;
    const taken = Array.from({ length: n }, (_, i) => steps[Math.min(bought + i, steps.length - 1)]);
    return { k: Number(taken.at(-1)?.k ?? 1), v: taken.reduce((sum, { v }) => sum + Number(v), 0) };
  }

  get purchaseRemain(): number {
    return Number(user.userVip.currentVipConfig?.arenabuy ?? 0) + initNumber('initialBuy') - (user.arena.arenaInfo?.buyCount ?? 0);
  }

  /** The band of places that holds one; the last band for who has none. */
  getRankConfig(rank: number) {
    const rows = TableReader.rows('arena_rank');
    return rows.find(({ ranks }) => isWithin(rank, ranks)) ?? rows.at(-1);
  }

  get awardList() {
    return TableReader.rows('arena_rank').toSorted((a, b) => rangeOf(a.ranks)[0] - rangeOf(b.ranks)[0]);
  }

  getRankRecord = (): Promise<ArenaFightRecord[]> => user.arena.getReport();

  /** Whether somebody can be swept; who has no place yet stands behind everybody. */
  isBelow = ({ r }: ArenaView): boolean => user.arena.selfRank > 0 && r > user.arena.selfRank;

  openChallengeReq(who: ArenaView): Promise<void> | undefined {
    if (who.r === user.arena.selfRank) return undefined;
    return user.arena.openChallengeReq(who, this.isBelow(who) ? ArenaChallengeType.SWEEP : ArenaChallengeType.CHALLENGE);
  }

  openChallengeRes(arenaData: ArenaView, body: LineUpInfo, type: ArenaChallengeType): void {
    void openView(type === ArenaChallengeType.SWEEP ? 'ArenaSweepView' : 'ArenaChallengeView', { body, arenaData });
  }

  isOutOfReach = (rank: number): boolean => rank <= TOP.places && user.arena.selfRank > TOP.near;

  /** Tells who stands too low for somebody from which place on they can fight them. */
  refuses(rank: number): boolean {
    const isRefused = this.isOutOfReach(rank);
    if (isRefused) ToastUtils.showTipsDownToUp(i18n(Text.farFromTop));
    return isRefused;
  }

  async challenge(rank: number, aid: number): Promise<void> {
    const frontRank = user.arena.selfRank;
    if (!this.#hasFights() || this.refuses(rank)) return;
    // it shows the place that the other has left, and the one that the player had before
    const reply = await closing('ArenaChallengeView', user.arena.challenge(rank, aid));
    if (!reply) return;
    const { fr, ob, r: afterRank } = reply;
    const extra = { widget: AreaWarReportWidget, data: { isDead: Boolean(fr.aa.dn), frontRank, afterRank } };
    services.reportPlayer.prepare().run(fr, ob).then(() => CommonUtils.showWarReport({
      fr, ob, failView: false, titleName: i18n(Text.title), backCallBack: () => route(ARENA), extra: fr.w === 1 ? extra : undefined,
    }));
  }

  async sweep(n: number, rank: number): Promise<void> {
    if (this.#hasFights()) await user.arena.sweep(n, rank);
  }

  /** The other side's heroes, those in front first. */
  getBattleArrayData = ({ ws }: Pick<LineUpInfo, 'ws'>): CommIconData[] => Object.values(ws).flatMap((hero) => {
    if (!hero) return [];
    const { n = '', q = 1, ic = '', lv = 0, a: adv = 0, s: star = 0, awk = 0, hid: uid = 0 } = hero;
    return { itemData: { id: 0, name: n, quality: q, type: HERO, icon: ic }, isBottom: false, isClick: false, extra: { lv, adv, star, break: awk, uid } };
  });

  /** Plays a fight of the records once more, and comes back to the window that it was chosen in. */
  async watchRecord(uid: string, view: ViewName): Promise<void> {
    const { fr } = await socket.fetch(3057, { uid });
    services.reportPlayer.watch(fr, () => {
      if (App.SceneMgr.getCurrScene() !== SceneId.HOME) App.SceneMgr.runScene(SceneId.HOME);
      void this.#backTo(view);
    });
  }

  /** Where a dragged thing may be: it stays inside the parent of its container. */
  setRange(item: DisplayObject, x: number, y: number, container: DisplayObject): Point {
    const { width, height } = container.parent!;
    const within = (place: number, room: number) => Math.min(Math.max(place, 0), room);
    return {
      x: within(x + container.x, width - item.width) - container.x,
      y: within(y + container.y, height - item.height) - container.y,
    };
  }

  async #backTo(view: ViewName) {
    await loadView(view).catch(tolerate);
    await openView('ArenaView');
    await openView(view);
  }

  #hasFights() {
    if (user.arena.challengeCount > 0) return true;
    ToastUtils.showTipsDownToUp(i18n(Text.noneLeft));
    void openView('ArenaPurchaseView');
    return false;
  }
}
