import type { WarReportData } from '../../battle/presentation/reports/results/WarReportData.ts';
import { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import type { Point } from '../../engine/display/space.ts';
import { ease, tween } from '../../engine/animation/tweens.ts';
import { BigNumUtils, type Amount } from '../../core/values/BigNumUtils.ts';
import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { isInWindow } from '../../core/attention.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { claimPlace, RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { math } from '../../framework/data/math.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import type { CommIconData } from '../icons/CommIconData.ts';
import { readAfterFlight } from '../items/awardLines.ts';
import { ItemUtils, openSourceItem } from '../items/ItemUtils.ts';
import { ToastUtils } from '../tips/ToastUtils.ts';
import type { BuyChallNumArgs } from './CommonBuyChallNumView.ts';
import type { BuyItemArgs } from './CommonBuyItemView.ts';
import type { CommonTipArgs } from './CommonTipView.ts';
import type { RankRewardRow } from './CommonRankRewardItem.ts';
import type { ReceAwardArgs } from './CommonReceAwardView.ts';
import type { ExchangeArgs } from './CommExchangePopupView.ts';

const SOURCE = 20005;
const Text = { needDiamonds: 7, noRecharge: 22 } as const;
const STARS_A_TIER = 6;
/** Of icons into the bag, in milliseconds. */
const FLIGHT = { rests: 500, flies: 400 };
/** Room for the names below a row of icons. */
const ICON_NAME = 28;
const TAB = { normalImg: 'zr_btn_yqwxz_png', selectImg: 'zr_btn_yqxz_png' };
/** Rewards that can be claimed come first, then those that can't be yet. */
const QUALITY_EFFECTS: Readonly<Record<number, string>> = {
  5: 'djpz_mc_chense', 6: 'djpz_mc_hongse', 7: 'djpz_mc_jinse',
};

/** The pop-ups that every feature uses, and small helpers of its screens. */
export const CommonUtils = {
  StarSource: [
    'zr_img_xxx_png', 'jb_img_xxl_png', 'jb_img_xxz_png', 'jb_img_xxc_png', 'jb_img_xxh_png', 'zr_img_caixx_png',
  ],

  showCommonTipView: (args: CommonTipArgs) => void openView('CommonTipView', args),
  showHelp: (args: { desc: string }) => void openView('CommonHelpView', args),
  showCommonAwardPreview: (awards: AwardEntry[]) => void openView('CommonAwardPreview', awards),
  showCommonExchangView: (args: ExchangeArgs) => void openView('CommExchangePopupView', args),
  showBuyItem: (args: BuyItemArgs) => void openView('CommonBuyItemView', args),
  showBuyChallNum: (args: BuyChallNumArgs) => void openView('CommonBuyChallNumView', args),

  /** A chest gives at the first tap what can be claimed; its window tells of it before and after. */
  showCommonReceTipView(args: ReceAwardArgs): unknown {
    return args.receState === RewardState.NOTGET ? args.receCallBack?.() : openView('CommonReceAwardView', args);
  },

  showCommonRankRewardView(showList: readonly RankRewardRow[] | undefined, desc?: string): void {
    if (showList?.length) void openView('CommonRankRewardView', { showList, desc });
  },

  showWarReport(report: WarReportData): void {
    const name = report.fr?.w === 0 && !report.failView ? 'CommonWarReportLoseView' : 'CommonWarReportView';
    // whoever has tapped for a window in the moment in which it came reads it after that: only it leads back from the fight
    const again = () => isInWindow() && services.reportPlayer.hasPlayed(report.fr) && CommonUtils.showWarReport(report);
    void services.reportPlayer.whenSeen(report.fr, () => openView(name, report, again), report);
  },

  /** Whether the player has so much. If not, they are led to where it comes from, unless `isLeading` is off. */
  computedGoods(id: number, need: Amount, isLeading = true): boolean {
    if (BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(id), need)) return true;
    if (!isLeading) return false;
    if (id === ItemId.diamond) {
      if (user.rechargeAvaiable) CommonUtils.showGold();
      else ToastUtils.showTipsDownToUp(i18n(Text.noRecharge));
    } else if (!openSourceItem(id)) {
      route(SOURCE, id);
    }
    return false;
  },

  /** Offers to go where diamonds are sold. */
  showGold(): void {
    const { name = '', linked, get } = ItemConfig.getData(ItemId.diamond) ?? {};
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.needDiamonds, name),
      tipStrVc: 0,
      okCallBack: () => void route(Number(linked ? linked.split(';')[0] : get)),
    });
  },

  sortRewards: <T extends AwardEntry>(awards: T[]): T[] => (awards.length > 1 ? ItemUtils.sortItems(awards) : awards),

  setSort: ({ state }: { state: number }): number => claimPlace(state),

  setIconListCenter(
    rows: readonly (readonly Pick<CommIconData, 'itemData' | 'count'>[])[], container: Container, icons: CommIcon[],
  ): void {
    for (const row of rows) {
      const layout = new HorizontalLayout({ gap: 30, alignV: 'middle', paddingBottom: ICON_NAME });
      const group = Object.assign(new Group(), { layout });
      for (const { itemData, count } of row) {
        const icon = CommIcon.create({ itemData, count, isBottom: true });
        icons.push(icon);
        group.addChild(icon);
      }
      container.addChild(group);
    }
  },

  releaseIcons(icons: readonly CommIcon[]): void {
    for (const icon of icons) CommIcon.release(icon);
  },

  /** The items' pictures fly into the bag; without a target nothing flies. */
  propPlayAnim(container: Container, target: Point | undefined, most: number, used: readonly CommIcon[]): void {
    const icons = target ? flying(container, most) : [];
    if (icons.length) readAfterFlight(FLIGHT.rests + FLIGHT.flies);
    for (const icon of icons) {
      const picture = ComponentPool.getImage(icon.data?.itemData?.icon ?? '');
      Object.assign(picture, icon.toStage(0, 0), { touchEnabled: false });
      App.StageUtils.getStage().addChild(picture);
      tween(picture)
        .to({ scaleX: 1.1, scaleY: 1.1 }, FLIGHT.rests, ease.backIn)
        .to({ ...target, scaleX: 0.1, scaleY: 0.1 }, FLIGHT.flies)
        .call(() => {
          ComponentPool.release(picture);
          bounceBag();
        });
    }
    CommonUtils.releaseIcons(used);
  },

  /** Six stars fill a tier, and the next tier's take their places one by one. */
  getStarSourceArray(count: number): string[] {
    const tier = Math.floor(count / STARS_A_TIER);
    const { StarSource } = CommonUtils;
    const stars = tier > 0 ? Array.from({ length: STARS_A_TIER }, () => StarSource[tier - 1]) : [];
    for (let i = 0; i < count % STARS_A_TIER; i++) stars[i] = StarSource[tier];
    return stars;
  },

  /** The elements that a list has scrolled out at its start and at its end. */
  computedListRender<T>(offset: number, size: number, view: number, list: readonly T[], least = 5): [T[], T[]] {
    const { length } = list;
    if (length < least) return [[], []];
    const indexAt = (at: number) => math.clamp(Math.round(at / size - 0.2), 0, length);
    const [first, end] = [indexAt(offset), indexAt(offset + view)];
    return [first < length ? list.slice(0, first) : [], end < length ? list.slice(end) : []];
  },

  newTabData: (ids: readonly number[], names: readonly string[], tabBtnData = TAB) =>
    ids.map((id, i) => ({ id, name: names[i], tabBtnData })),

  newRedTabData: (ids: readonly number[], flags: readonly boolean[]) =>
    ids.map((id, i) => ({ id, redFlag: flags[i] })),

  getItemQualityEff: (quality: number): string => QUALITY_EFFECTS[quality] ?? '',
};

/** Of each row the first icons, and loose ones as long as there are not too many. */
function flying(container: Container, most: number): CommIcon[] {
  return container.children.flatMap((child, place) => {
    if (child instanceof CommIcon) return place < most ? [child] : [];
    const row = (child instanceof Container ? child.children : []).filter((icon) => icon instanceof CommIcon);
    return row.slice(0, most);
  });
}

function bounceBag() {
  const button = viewOf('BottomNavigateView')?.btnDepot.norBtn;
  if (button) tween(button).to({ scaleX: 1.3, scaleY: 1.3 }, 250, ease.backIn).to({ scaleX: 1, scaleY: 1 }, 250, ease.backIn);
}

