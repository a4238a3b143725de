import { layerViews } from '../../core/layerViews.ts';
import { HomeBottomTab } from '../../home/HomeBottomTab.ts';
import { BagPage } from '../../core/items/Item.ts';
import { BraveTrialsInfoKind, GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { HeroInfoTab, HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { TaskKind } from '../../core/kinds/TaskKind.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, type ViewName, viewOf } from '../../core/views.ts';
import type { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { DeployPage } from '../../growth/commands/deployKinds.ts';
import type { ExpediCustomBossItem } from '../../campaign/expedition/ExpediCustomBossItem.ts';
import type { BagItemView } from '../../inventory/bag/BagItemView.ts';
import type { Slot } from '../../pay/limitGift/LimitGiftConfig.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { GuideConfig } from './GuideConfig.ts';

const COIN_SUPPLY = 22;
const BRAVE_TRIALS = 54;
/** The hero among the gifts for time online. */
const GIFT_HERO = 24002;

/** Where a finger points. */
export interface FingerTarget {
  view: ViewName;
  /** The part itself, in the open view. */
  find(): DisplayObject | undefined;
  /** Brings the view up, for forced steps. */
  jump?: () => unknown;
  /** The request whose success tells that the tap did its work, and frames to wait after it. */
  waits?: number;
  after?: number;
}

type More = Omit<FingerTarget, 'view' | 'find'>;
type Open<Name extends ViewName> = NonNullable<ReturnType<typeof viewOf<Name>>>;

/** A part that is renamed is a type error here. */
function at<Name extends ViewName>(
  view: Name, part: (view: Open<Name>) => DisplayObject | undefined, more: More = {},
): FingerTarget {
  return { view, find: () => { const open = viewOf(view); return open && part(open); }, ...more };
}

/** Closes the windows, but not what the tutorial gives way to. */
const alone = { jump: () => layerViews.clearOtherLayers(HIDING.flatMap((name) => (viewOf(name)?.constructor as ViewClass) ?? [])) };
const to = (place: number) => ({ jump: () => route(place) });
const opening = (view: ViewName) => ({ jump: () => openView(view) });

const bottom = (tab: number) => at('BottomNavigateView', ({ btnList }) => btnList.get(tab)?.norBtn, alone);
const tabOf = ({ grpBtn }: GameInnerTabPrefab, id: number) => (grpBtn.children as { id?: number }[]).find((tab) => tab.id === id) as DisplayObject;
const pageOf = ({ children }: Container, id: number) => (children as { id?: number }[]).find((page) => page.id === id) as any;

/** The row of a list that shows the first entry which passes; the list scrolls to it. */
function rowOf(group: Container | undefined, test: (entry: any) => boolean = () => true): any {
  const list = group?.getComponent(ListBind)?.itemList;
  const entry = list?.getListData().find(test);
  if (entry === undefined) return undefined;
  list!.scrollToItem(entry);
  return rowsWithin(list!).find((row) => row.data === entry);
}

function rowsWithin(container: Container): any[] {
  return container.children.flatMap((child) => ('data' in child && 'itemIndex' in child ? child : 'children' in child ? rowsWithin(child as Container) : []));
}

const heroPage = (tab: number, part: string, more?: More) =>
  at('HeroMainView', ({ grpSub }) => pageOf(grpSub, tab)?.[part], { ...to(202), ...more });
const chosenHero = (finger: number) =>
  at('HeroMainView', ({ grpHero }) => rowOf(grpHero, (entry) => entry.hero?.id === GuideConfig.getHeroSelectId(finger)), to(201));
const box = (finger: number) => at(
  'BagView', ({ container }) => rowOf(pageOf(container, BagPage.Res)?.container, ({ id }) => id === GuideConfig.getPropSelectId(finger))?.btnP,
  { ...to(106), waits: 3003 },
);
/** An icon in a row of the bag. */
function fragment(page: any, wanted: number | undefined): DisplayObject | undefined {
  const isWanted = (icon: CommIconData | undefined) => icon?.itemData?.id === wanted;
  const row: BagItemView | undefined = rowOf(page?.grpList, ({ items }) => items.some(isWanted));
  return row?.icons?.itemArray.find(({ data }) => isWanted(data))?.frame;
}
const isFree = ({ id, discount, gid }: Slot & { id: number }) =>
  services.limitGift.getGiftState(id, discount, gid) === GiftRewardState.CANGET;
const building = (name: 'btnFort' | 'btnLegion' | 'btnExpe' | 'btnArena' | 'btnDungeons', more?: More) =>
  at('HomeBaseView', (view) => view[name].grpClick, more);

/** What each finger of the tutorial points at. Those of systems that aren't there yet are missing. */
export const FINGERS: Readonly<Record<number, FingerTarget>> = {
  0: at('GuideView', ({ grpClick }) => grpClick, alone),
  // the bar at the foot of the screen, and what it opens
  1: bottom(HomeBottomTab.ROSTER),
  4: bottom(HomeBottomTab.BUILD),
  7: bottom(HomeBottomTab.RECRUIT),
  11: bottom(HomeBottomTab.CULTIVATE),
  20: bottom(HomeBottomTab.BAG),
  54: bottom(HomeBottomTab.BASE),
  12: at('BottomMoreView', ({ itemGrp }) => rowOf(itemGrp)?.btn),
  99: at('BottomMoreView', ({ itemGrp }) => rowOf(itemGrp, ({ systemId }) => systemId === 18)?.btn),
  // the base
  55: building('btnFort'),
  60: building('btnLegion', alone),
  61: building('btnExpe', alone),
  66: building('btnArena', alone),
  94: building('btnDungeons', alone),
  40: at('HomeHeadView', ({ actIconLayout }) => actIconLayout.extraBtns.get('welfare'), alone),
  93: at('HomeHeadView', ({ heroComposeMini }) => heroComposeMini?.btn, { waits: 3456, after: 2 }),
  // what the buildings lead to
  62: at('ExpeditionMainView', ({ comPopTop }) => comPopTop.btnBack),
  63: at('ExpeditionMainView', ({ grpChapter }) => rowOf(grpChapter)?.btnGo, to(3302)),
  64: at('ExpeditionCustomsView', ({ grpCus }) => (grpCus.children[0] as ExpediCustomBossItem | undefined)?.grpContain, opening('ExpeditionCustomsView')),
  65: at('ExpediCustomDetaView', ({ btnChall }) => btnChall, { ...opening('ExpediCustomDetaView'), waits: 3973 }),
  95: at('DungeonsHallMainView', ({ grpList }) => rowOf(grpList, ({ systemId }) => systemId === BRAVE_TRIALS)?.btnLink, to(3702)),
  // the idle battle
  10: at('BattleView', ({ raid }) => raid?.grpTouch),
  34: at('BattleView', ({ actIconLayout }) => actIconLayout?.extraBtns.get('onlineGift'), alone),
  38: at('BattleView', ({ btnClick }) => btnClick, alone),
  51: at('BattleView', ({ limitWidgt }) => limitWidgt.grpItem, alone),
  78: at('BattleView', ({ heroComposeMini }) => heroComposeMini?.btn, { waits: 3456, after: 2 }),
  79: at('BattleView', ({ comSkill1 }) => comSkill1, { waits: 3532 }),
  106: at('BattleView', ({ btnDungeon }) => btnDungeon, alone),
  39: at('IdleAutoClickView', ({ btnEnergy }) => btnEnergy),
  50: at('IdleAutoClickView', ({ panel }) => panel.btnBack),
  19: at('BattleResultWinView', ({ btnContinue }) => btnContinue),
  // heroes
  3: at('HeroMainView', ({ btnClose }) => btnClose),
  14: at('HeroMainView', ({ btnLayout }) => btnLayout, to(201)),
  16: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.GRADE), to(202)),
  32: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.GRADE), to(201)),
  83: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.INFO), to(202)),
  87: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.STAR), to(202)),
  17: heroPage(HeroViewTab.GRADE, 'btnUp', { waits: 3452 }),
  18: heroPage(HeroViewTab.GRADE, 'btnUpTen', { waits: 3452 }),
  88: heroPage(HeroViewTab.STAR, 'btnUp', { jump: undefined, waits: 3453 }),
  84: at('HeroMainView', ({ grpSub }) => {
    const page = pageOf(grpSub, HeroViewTab.INFO);
    return page && tabOf(page.tabView, HeroInfoTab.FETTER);
  }),
  43: chosenHero(43),
  44: chosenHero(44),
  47: chosenHero(47),
  48: chosenHero(48),
  89: chosenHero(89),
  90: chosenHero(90),
  15: at('HeroEmbattleView', ({ btnOne }) => btnOne, { waits: 3463 }),
  49: at('HeroEmbattleView', ({ comPopTop }) => comPopTop.btnBack),
  13: at('HeroAvatarUpView', ({ oneBtn }) => oneBtn, { ...opening('HeroAvatarUpView'), waits: 3461 }),
  30: at('HeroAvatarUpView', ({ tenBtn }) => tenBtn, { ...opening('HeroAvatarUpView'), waits: 3461 }),
  22: at('HeroAvatarUpView', ({ comTop }) => comTop.btnBack, opening('HeroAvatarUpView')),
  // recruiting
  8: at('RecruitNormalView', ({ btnRecruit }) => btnRecruit, { ...to(1401), waits: 3602 }),
  9: at('RecruitMainView', ({ comTop }) => comTop.btnBack),
  85: at('RecruitMainView', ({ grpCamp }) => grpCamp),
  86: at('RecruitSelectCampPopView', ({ btnShow }) => btnShow, { waits: 3065 }),
  // equipment and the bag
  2: at('EquipMainView', ({ btnOn }) => btnOn, { ...to(1101), waits: 3575, after: 2 }),
  5: at('EquipMainView', ({ container }) => (container.children[0] as any)?.btn1, { ...to(1101), waits: 3570 }),
  31: at('EquipMainView', ({ container }) => (container.children[0] as any)?.btn10, { ...to(1101), waits: 3570 }),
  6: at('EquipMainView', ({ btnClose }) => btnClose),
  107: at('EquipSuitActiveView', ({ tipsTxt }) => tipsTxt),
  21: box(21),
  27: box(27),
  23: at('BagView', ({ tabView }) => tabOf(tabView, BagPage.fragment), to(106)),
  24: at('BagView', ({ container }) => fragment(pageOf(container, BagPage.fragment), GuideConfig.getPropSelectId(24))),
  25: at('BagItemDetailView', ({ btnUse }) => btnUse, { waits: 3456 }),
  26: at('GetArticleView', ({ labClose }) => labClose),
  // deploy commands
  100: at('DeployMainView', ({ btnCompose }) => btnCompose, opening('DeployMainView')),
  104: at('DeployMainView', ({ mainItem1 }) => mainItem1.noneAddGrp, opening('DeployMainView')),
  101: at('DeploySkillMainView', ({ contentGrp }) => rowOf(pageOf(contentGrp, DeployPage.DEPLOY_PAGE2)?.itemGrp)?.clickGrp, {
    jump: () => services.deploy.jumpToView(DeployPage.DEPLOY_PAGE2),
  }),
  105: at('DeploySkillMainView', ({ contentGrp }) => rowOf(pageOf(contentGrp, DeployPage.DEPLOY_PAGE1)?.itemGrp)?.btn, {
    jump() {
      services.deploy.setCurPos(1);
      services.deploy.jumpToView();
    },
  }),
  103: at('DeploySkillMainView', ({ comTop }) => comTop.btnBack),
  102: at('DeployInfoView', ({ btn }) => btn, { ...opening('DeployInfoView'), waits: 4562 }),
  // the brave trials
  96: at('BraveTrialsMainView', ({ grpView }) => pageOf(grpView, BraveTrialsInfoKind.STAGE)?.btnNextLv, { ...to(5401), waits: 3056 }),
  97: at('BraveTrialsFightPopView', ({ btnFight }) => btnFight, { waits: 4664 }),
  // tasks and gifts
  28: at('FirstLoginAwardView', ({ btnGet }) => btnGet, { waits: 4656 }),
  29: at('NewbieTaskbarView', ({ grpClick }) => grpClick, alone),
  98: at('NewbieTaskbarView', ({ grpReceClick }) => grpReceClick, { ...alone, waits: 3781 }),
  80: at('TaskMianView', ({ tabView }) => tabOf(tabView, TaskKind.GLROY), opening('TaskMianView')),
  81: at('TaskMianView', ({ contentGrp }) => rowOf((contentGrp.children[0] as any)?.glroygrp)?.getBtn, { waits: 3775 }),
  82: at('TaskMianView', ({ comTopPop }) => comTopPop.btnBack, opening('TaskMianView')),
  35: at('OnlineGiftView', ({ listGrp }) => rowOf(listGrp)?.grpClick, { ...opening('OnlineGiftView'), waits: 3778 }),
  36: at(
    'OnlineGiftView', ({ listGrp }) => rowsWithin(listGrp).find(({ heroVo }) => heroVo?.id === GIFT_HERO)?.grpClick,
    { ...opening('OnlineGiftView'), waits: 3778 },
  ),
  37: at('OnlineGiftView', ({ btnBack }) => btnBack),
  92: at('OnlineGiftView', ({ sureBtn }) => sureBtn, { ...opening('OnlineGiftView'), waits: 3782 }),
  41: at('WelfarePanelView', ({ grpContainer }) => pageOf(grpContainer, COIN_SUPPLY)?.freeBtn, {
    jump: () => services.welfare.openWelfareView(COIN_SUPPLY), waits: 4303,
  }),
  42: at('WelfarePanelView', ({ panel }) => panel.btnBack),
  52: at('LimitGiftView', ({ giftgrp }) => {
    const gift = GuideConfig.getParamByStep(user.guide.lp);
    return rowOf(rowOf(giftgrp, ({ id }) => id === gift)?.awardGrp, isFree)?.btnFree;
  }, { ...opening('LimitGiftView'), waits: 3533 }),
  53: at('LimitGiftView', ({ panel }) => panel.btnBack),
};

/** While one of these shows, the tutorial keeps out of the way. */
export const HIDING: readonly ViewName[] = [
  'BattleResultWinView', 'BattleResultLoseView', 'RecruitResultPopView', 'GetArticleView', 'OpenPopView', 'IdleAwardsView',
  'FirstLoginAwardView', 'VipProtEffectView', 'ActiveFetterView', 'RecruitEffectView', 'RecruitGetView', 'CommonWarReportView',
  'CommonWarReportLoseView', 'BossIntrduceView',
];
