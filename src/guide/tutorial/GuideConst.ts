/*
 * Tells the tutorial where its fingers point: which view, which part in it, how to bring that view
 * up, and which request shows that the step is done. Small helpers build the targets, which are
 * written down by name and finally keyed by finger number. A part is looked up in the open view
 * whenever find is called, and is undefined while the view or the part isn't there. Looking may
 * scroll a list, unfold a column or move the fort's map; lookFor runs the same finders with a
 * shared flag that holds this back.
 */
import { momentsNow } from '../../core/attention.ts';
import { layerViews } from '../../core/layerViews.ts';
import { HomeBottomTab } from '../../core/kinds/HomeBottomTab.ts';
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
import type { ActivityIconLayout } from '../../home/ActivityIconLayout.ts';
import type { BagItemView } from '../../inventory/bag/BagItemView.ts';
import type { Slot } from '../../pay/limitGift/LimitGiftConfig.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { GuideConfig } from './GuideConfig.ts';
import { GuideFinger } from './GuideFinger.ts';

/** The skeleton of who explains each step. */
export const OFFICER = 'kbn';

/**
 * Serves both as the page to open in the welfare view and as the id by which that page is then
 * found, so the two can't drift apart.
 */
const COIN_SUPPLY = 22;
/**
 * The systemId by which the row is found among the entries of BottomMoreView.
 */
const COMMANDER = 67;
/**
 * The systemId by which the card is found in the list of the dungeons hall.
 */
const BRAVE_TRIALS = 54;
/** The hero among the gifts for time online. */
const GIFT_HERO = 24002;

/** Where a finger points. */
export interface FingerTarget {
  /**
   * The view that find looks into; while it isn't open, find gives undefined.
   */
  viewClass: ViewName;
  /** The part itself, in the open view. */
  find(): DisplayObject | undefined;
  /** Brings the view up, for forced steps. */
  jumpFunc?: () => unknown;
  /** The request whose success tells that the player has done it. */
  proto?: number;
}

/**
 * What a target may have besides its view and its part. Those two come from at, so the type keeps
 * them from being replaced here.
 */
type More = Omit<FingerTarget, 'viewClass' | 'find'>;
/**
 * The view's own type, without the undefined that viewOf gives for a closed view; this is what
 * lets the part functions be checked against the members of their view.
 */
type Open<Name extends ViewName> = NonNullable<ReturnType<typeof viewOf<Name>>>;

/** A part that is renamed is a type error here. */
function at<Name extends ViewName>(
  viewClass: Name, part: (view: Open<Name>) => DisplayObject | undefined, more: More = {},
): FingerTarget {
  // The view is fetched on each call of find and not when the table is built, since at import no
  // view need be open and a later opening may bring another instance. What is in more is merged
  // last.
  return { viewClass, find: () => { const open = viewOf(viewClass); return open && part(open); }, ...more };
}

/** Closes the windows, but not what the tutorial gives way to. */
const alone = { jumpFunc: () => layerViews.clearOtherLayers(momentsNow().map((view) => view.constructor as ViewClass)) };
/**
 * Only wraps the call: the route is taken when jumpFunc runs, not while the table is being built.
 */
const to = (place: number) => ({ jumpFunc: () => route(place) });
/**
 * Opens a view without any data. Where a view needs some, the target has a jumpFunc of its own, as
 * UpCoinBuid does.
 */
const opening = (view: ViewName) => ({ jumpFunc: () => openView(view) });

/**
 * All tabs share the same jump, which closes other windows instead of opening a view.
 */
const bottom = (tab: number) => at('BottomNavigateView', ({ btnList }) => btnList.get(tab), alone);
/**
 * Looks for the id and not for the position in the bar. The cast hides that no tab may match; the
 * undefined then simply passes through find.
 */
const tabOf = ({ grpBtn }: GameInnerTabPrefab, id: number) => (grpBtn.children as { id?: number }[]).find((tab) => tab.id === id) as DisplayObject;
/**
 * Gives undefined as long as no child has this id, which is why the callers go on with a question
 * mark. The result is any, so the parts of a page are not checked by the compiler as those of a
 * view are.
 */
const pageOf = ({ children }: Container, id: number) => (children as { id?: number }[]).find((page) => page.id === id) as any;

/**
 * Shared by the finders because find takes no argument. While it is true, iconIn unfolds nothing,
 * rowOf doesn't scroll and the fort's moveEnemyIndex isn't touched. This works because a find runs
 * from start to end without waiting; one that waited would see the flag already reset.
 */
let isStill = false;
/** Where a finger's target is now, without moving anything. */
export function lookFor(finger: number): DisplayObject | undefined {
  isStill = true;
  // The flag has to be put back even if a finder throws, or later fingers would no longer scroll
  // to their targets.
  try {
    return fingerTargetMap[finger]?.find();
  } finally {
    // Set to false and not to its former value, so a finder must not call lookFor itself.
    isStill = false;
  }
}

/** An entrance above the scene; its column unfolds. */
const iconIn = (column: ActivityIconLayout | undefined, name: string) => (isStill ? column?.extraBtns.get(name) : column?.pointAt(name));

/** The row of a list that shows the first entry which passes; the list scrolls to it. */
function rowOf(group: Container | undefined, test: (entry: any) => boolean = () => true): any {
  // Undefined if the group is missing or has no list bound to it; the search then ends without a
  // row.
  const list = group?.getComponent(ListBind)?.itemList;
  // Searches the list's data and not its rows, so an entry that is out of sight is found as well.
  const entry = list?.getListData().find(test);
  // An entry is found only where there is a list, so past this line the list is certain to exist.
  if (entry === undefined) return undefined;
  // Has to come before the search for the row, which can only find the entry if some row holds it
  // by then.
  if (!isStill) list!.scrollToItem(entry);
  // Compares the very object, not its contents. When nothing may scroll, an entry that no row
  // holds at the moment gives undefined.
  return rowsWithin(list!).find((row) => row.data === entry);
}

/**
 * Goes down through nested containers and takes each child that has both data and itemIndex as a
 * row. It doesn't look inside a row, so a list within a row needs a search of its own, as in
 * PassGiftGet.
 */
function rowsWithin(container: Container): any[] {
  return container.children.flatMap((child) => ('data' in child && 'itemIndex' in child ? child : 'children' in child ? rowsWithin(child as Container) : []));
}

/**
 * A part of one page in the hero view, by name. What is in more wins over the jump to 202:
 * upStarHero passes an undefined jumpFunc and so has no jump at all.
 */
const heroPage = (tab: number, part: string, more?: More) =>
  at('HeroMainView', ({ grpSub }) => pageOf(grpSub, tab)?.[part], { ...to(202), ...more });
/**
 * The hero's id is read from the guide's table each time the finger is looked for. A pair 7:21001
 * there would make finger 7 point at the row of hero 21001.
 */
const chosenHero = (finger: number) =>
  at('HeroMainView', ({ grpHero }) => rowOf(grpHero, (entry) => entry.hero?.id === GuideConfig.getHeroSelectId(finger)), to(201));
/**
 * The item comes from the table by finger number, so the boxes share page, jump and request and
 * differ only in their finger. The page must be there before its list can be searched, hence the
 * question marks.
 */
const box = (finger: number) => at(
  'BagView', ({ container }) => rowOf(pageOf(container, BagPage.Res)?.container, ({ id }) => id === GuideConfig.getPropSelectId(finger))?.btnP,
  { ...to(106), proto: 3003 },
);
/** An icon in a row of the bag. */
function fragment(page: any, wanted: number | undefined): DisplayObject | undefined {
  // Takes undefined too, since a row may have places without an icon. The same test serves for the
  // row's data and for the icons themselves.
  const isWanted = (icon: CommIconData | undefined) => icon?.itemData?.id === wanted;
  // A row of this list holds several items, so the row that contains the wanted one is found
  // first, and scrolled to if that is allowed.
  const row: BagItemView | undefined = rowOf(page?.grpList, ({ items }) => items.some(isWanted));
  // Then the icon within that row; the finger points at its frame and not at the whole row.
  return row?.icons?.itemArray.find(({ data }) => isWanted(data))?.frame;
}
/**
 * Passes a slot whose gift can be claimed now. As the test for a list it leads the finger past
 * slots that are already taken or still locked.
 */
const isFree = ({ id, discount, gid }: Slot & { id: number }) =>
  services.limitGift.getGiftState(id, discount, gid) === GiftRewardState.CANGET;
/**
 * The listed names are the only ones allowed, and the finger points at the building's click area.
 * Without more there is no jump, as for the fort.
 */
const building = (name: 'btnFort' | 'btnLegion' | 'btnExpe' | 'btnArena' | 'btnDungeons', more?: More) =>
  at('HomeBaseView', (view) => view[name].grpClick, more);

/** The place of who stands next above the player. */
function nextInArena(): number | undefined {
  const { ladder = [], selfRank } = user.arena.arenaInfo ?? {};
  // With ranks 3, 4, 5 and the player at 5, the index is 2 and the entry before it gives 4. If the
  // player is first, the index is -1; if he isn't in the ladder or no data has come, it is -2.
  // Both read past the start of the array and give undefined.
  return ladder[ladder.findIndex(({ r }) => r === selfRank) - 1]?.r;
}

/** Systems that aren't there yet; three fingers point at nothing. */
type Missing = 'HeroBattleSelect1' | 'HeroBattleSelect2' | 'BattleFinishReturn';

/**
 * The type asks for an entry for each finger name except those in Missing, so a finger added to
 * GuideFinger without a target doesn't compile. The names also have to match, since the map below
 * takes the finger's number from them.
 */
const TARGETS: Readonly<Record<Exclude<keyof typeof GuideFinger, Missing>, FingerTarget>> = {
  Zore: at('GuideView', ({ grpClick }) => grpClick, alone),
  // the bar at the foot of the screen, and what it opens
  Hero: bottom(HomeBottomTab.ROSTER),
  Equip: bottom(HomeBottomTab.BUILD),
  Recruit: bottom(HomeBottomTab.RECRUIT),
  Cultivate: bottom(HomeBottomTab.CULTIVATE),
  Depot: bottom(HomeBottomTab.BAG),
  BaseBtn: bottom(HomeBottomTab.BASE),
  CultivateAvatar: at('BottomMoreView', ({ itemGrp }) => rowOf(itemGrp, ({ systemId }) => systemId === COMMANDER)?.btn),
  enterDeploy: at('BottomMoreView', ({ itemGrp }) => rowOf(itemGrp, ({ systemId }) => systemId === 18)?.btn),
  // the base
  FortBtn: building('btnFort'),
  LegionBtn: building('btnLegion', alone),
  ExpeditionBtn: building('btnExpe', alone),
  ArenaBtn: building('btnArena', alone),
  btnDungeons: building('btnDungeons', alone),
  GoldSupply: at('HomeHeadView', ({ actIconLayout }) => iconIn(actIconLayout, 'welfare'), alone),
  mailBox: at('HomeHeadView', ({ btnMail }) => btnMail, alone),
  mailClaim: at('EmailListView', ({ btnAllReceive }) => btnAllReceive, { ...opening('EmailListView'), proto: 3104 }),
  homeBagCompose: at('HomeHeadView', ({ heroComposeMini }) => heroComposeMini?.btn, { proto: 3456 }),
  // what the buildings lead to
  CloseExpedition: at('ExpeditionMainView', ({ comPopTop }) => comPopTop.btnBack),
  GotoFirstChapter: at('ExpeditionMainView', ({ grpChapter }) => rowOf(grpChapter)?.btnGo, to(3302)),
  GotoFirstCustom: at('ExpeditionCustomsView', ({ grpCus }) => (grpCus.children[0] as ExpediCustomBossItem | undefined)?.grpContain, opening('ExpeditionCustomsView')),
  ChallgeExpedition: at('ExpediCustomDetaView', ({ btnChall }) => btnChall, { ...opening('ExpediCustomDetaView'), proto: 3973 }),
  goToBravrer: at('DungeonsHallMainView', ({ grpList }) => rowOf(grpList, ({ systemId }) => systemId === BRAVE_TRIALS)?.card.btnLink, to(3702)),
  ArenaEmeney: at('ArenaView', ({ grpRankList }) => rowOf(grpRankList, ({ r }) => r === nextInArena())?.btnChallenge, to(3701)),
  ChallengeArena: at('ArenaChallengeView', ({ btnChallenge }) => btnChallenge, { proto: 3654 }),
  // the fort
  ClickNorTeam: at('FortMainView', ({ mapView: { container, itemEnemys: [first] } }) => {
    // Comes before the map is moved, so that it doesn't travel to a camp that has nothing to point
    // at.
    if (!container || !first.visible) return undefined;
    // his camp may lie beyond the edge of the screen
    if (!isStill) services.fort.moveEnemyIndex = 0;
    return first.grpClick;
  }, to(1501)),
  FortTrain: at('FortMainView', ({ mapView }) => mapView.itemMainFort.btnTrainCamp, opening('FortMainView')),
  FortTrainFirst: at('FortTrainPopView', ({ grpHero }) => rowOf(grpHero, ({ tid }) => tid === GuideConfig.getHeroSelectId(GuideFinger.FortTrainFirst))?.btnTrain),
  FortFreeTrain: at('FortTrainModePopView', ({ grpBtn }) => (grpBtn.children[0] as any)?.btn, { ...opening('FortTrainModePopView'), proto: 4512 }),
  ChallengeNorTeam: at('FortFightEnemyView', ({ btnChallenge }) => btnChallenge, { proto: 4520 }),
  FortCoinBuild: at('FortMainView', ({ mapView }) => mapView.itemCoinBuilds[0].grpClick),
  GetBuildNewCoin: at('FortMainView', ({ mapView }) => mapView.itemCoinBuilds[0].grpTip, { ...opening('FortMainView'), proto: 4506 }),
  UpCoinBuid: at('FortCoinPopView', ({ btnUp }) => btnUp, {
    // This view needs the data of a building. It is the first one, like the building that the
    // fingers on the map point at, and it is read only when the jump is made.
    jumpFunc: () => openView('FortCoinPopView', services.fort.fortCoinBuildDatas[0]), proto: 4505,
  }),
  CloseCoindBuid: at('FortCoinPopView', ({ comTop }) => comTop.btnBack),
  // the idle battle
  EnemyArea: at('BattleView', ({ raid }) => raid?.aim),
  idleChest: at('BattleView', ({ handUpGrp }) => handUpGrp, alone),
  idleClaim: at('IdleAwardsView', ({ btnEarn }) => btnEarn, { ...to(101), proto: 3524 }),
  OnlineGift: at('BattleView', ({ actIconLayout }) => iconIn(actIconLayout, 'onlineGift'), alone),
  AutoClick: at('BattleView', ({ btnClick }) => btnClick, alone),
  PassGift: at('BattleView', ({ limitWidgt }) => limitWidgt.grpItem, alone),
  battleBagCompose: at('BattleView', ({ heroComposeMini }) => heroComposeMini?.btn, { proto: 3456 }),
  clickFirstSkill: at('BattleView', ({ comSkill1 }) => comSkill1, { proto: 3532 }),
  taskBtn: at('BattleView', ({ btnDungeon }) => btnDungeon, alone),
  GetFreeAutoTime: at('IdleAutoClickView', ({ btnEnergy }) => btnEnergy),
  AutoClickClose: at('IdleAutoClickView', ({ panel }) => panel.btnBack),
  BattleWinContinueBtn: at('BattleResultWinView', ({ btnContinue }) => btnContinue),
  // heroes
  HeroClose: at('HeroMainView', ({ btnClose }) => btnClose),
  HeroAddBtn: at('HeroMainView', ({ btnLayout }) => btnLayout, to(201)),
  HeroGradeView: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.GRADE), to(202)),
  HeroGradeView2: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.GRADE), to(201)),
  heroInfoView: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.INFO), to(202)),
  heroStarView: at('HeroMainView', ({ tabView }) => tabOf(tabView, HeroViewTab.STAR), to(202)),
  HeroGradeOne: heroPage(HeroViewTab.GRADE, 'btnUp', { proto: 3452 }),
  HeroGradeTen: heroPage(HeroViewTab.GRADE, 'btnUpTen', { proto: 3452 }),
  upStarHero: heroPage(HeroViewTab.STAR, 'btnUp', { jumpFunc: undefined, proto: 3453 }),
  heroInfoFetterType: at('HeroMainView', ({ grpSub }) => {
    // The fetters are a tab within a tab: the info page has to be there before its own bar can be
    // searched.
    const page = pageOf(grpSub, HeroViewTab.INFO);
    // Gives the missing page on as undefined instead of reading a bar from it.
    return page && tabOf(page.tabView, HeroInfoTab.FETTER);
  }),
  HeroLayerSelect1: chosenHero(GuideFinger.HeroLayerSelect1),
  HeroLayerSelect2: chosenHero(GuideFinger.HeroLayerSelect2),
  HeroGradeSelect1: chosenHero(GuideFinger.HeroGradeSelect1),
  HeroGradeSelect2: chosenHero(GuideFinger.HeroGradeSelect2),
  clickHeroListOne1: chosenHero(GuideFinger.clickHeroListOne1),
  clickHeroListOne2: chosenHero(GuideFinger.clickHeroListOne2),
  HeroBattleBtn: at('HeroEmbattleView', ({ btnOne }) => btnOne, { proto: 3463 }),
  HeroBattleClose: at('HeroEmbattleView', ({ comPopTop }) => comPopTop.btnBack),
  AvatarGrade: at('HeroAvatarUpView', ({ oneBtn }) => oneBtn, { ...opening('HeroAvatarUpView'), proto: 3461 }),
  AvatarGradeTen: at('HeroAvatarUpView', ({ tenBtn }) => tenBtn, { ...opening('HeroAvatarUpView'), proto: 3461 }),
  CultivateAvatarClose: at('HeroAvatarUpView', ({ comTop }) => comTop.btnBack, opening('HeroAvatarUpView')),
  clickStarResutPopSure: at('HeroStarResultPopView', ({ btnConfirm }) => btnConfirm),
  // recruiting
  RecruitBtn: at('RecruitNormalView', ({ btnRecruit }) => btnRecruit, { ...to(1401), proto: 3602 }),
  RecruitClose: at('RecruitMainView', ({ comTop }) => comTop.btnBack),
  recruitCamp: at('RecruitMainView', ({ grpCamp }) => grpCamp),
  indeterminacy: at('RecruitSelectCampPopView', ({ btnShow }) => btnShow, { proto: 3065 }),
  // equipment and the bag
  HeroOnceEquip: at('EquipMainView', ({ btnOn }) => btnOn, { ...to(1101), proto: 3575 }),
  EquipUpGrade: at('EquipMainView', ({ container }) => (container.children[0] as any)?.btn1, { ...to(1101), proto: 3570 }),
  EquipUpGradeTen: at('EquipMainView', ({ container }) => (container.children[0] as any)?.btn10, { ...to(1101), proto: 3570 }),
  EquipClose: at('EquipMainView', ({ btnClose }) => btnClose),
  closeEquipSuit: at('EquipSuitActiveView', ({ tipsTxt }) => tipsTxt),
  DepotOpenNormalMaterialBtn: box(GuideFinger.DepotOpenNormalMaterialBtn),
  DepotOpenSpecialMaterialBtn: box(GuideFinger.DepotOpenSpecialMaterialBtn),
  DepotFragment: at('BagView', ({ tabView }) => tabOf(tabView, BagPage.fragment), to(106)),
  DepotPropFragment: at('BagView', ({ container }) => fragment(pageOf(container, BagPage.fragment), GuideConfig.getPropSelectId(GuideFinger.DepotPropFragment))),
  DeportPropMergeBtn: at('BagItemDetailView', ({ btnUse }) => btnUse, { proto: 3456 }),
  GetArticleEmpty: at('GetArticleView', ({ labClose }) => labClose),
  // deploy commands
  enterDeployCompose: at('DeployMainView', ({ btnCompose }) => btnCompose, opening('DeployMainView')),
  arrangeSkill: at('DeployMainView', ({ mainItem1 }) => mainItem1.noneAddGrp, opening('DeployMainView')),
  deploySkillFirst: at('DeploySkillMainView', ({ contentGrp }) => rowOf(pageOf(contentGrp, DeployPage.DEPLOY_PAGE2)?.itemGrp)?.clickGrp, {
    // Jumps to the same page that the finder looks into; if one of them is changed, the other has
    // to follow.
    jumpFunc: () => services.deploy.jumpToView(DeployPage.DEPLOY_PAGE2),
  }),
  wearDeploySkill: at('DeploySkillMainView', ({ contentGrp }) => rowOf(pageOf(contentGrp, DeployPage.DEPLOY_PAGE1)?.itemGrp)?.btn, {
    // Written out because it takes two calls in a fixed order.
    jumpFunc() {
      // The position is set first, so that it is already chosen when the view comes up.
      services.deploy.setCurPos(1);
      // No page is named here, while the finder looks into DEPLOY_PAGE1; the finger finds its
      // button only if the view has that page.
      services.deploy.jumpToView();
    },
  }),
  closeDeploySkill: at('DeploySkillMainView', ({ comTop }) => comTop.btnBack),
  composeDeploySkill: at('DeployInfoView', ({ btn }) => btn, { ...opening('DeployInfoView'), proto: 4562 }),
  // the brave trials
  goToNextBravrer: at('BraveTrialsMainView', ({ grpView }) => pageOf(grpView, BraveTrialsInfoKind.STAGE)?.btnNextLv, to(5401)),
  changeBravrer: at('BraveTrialsFightPopView', ({ btnFight }) => btnFight, { proto: 4664 }),
  // tasks and gifts
  CreateGetBtn: at('FirstLoginAwardView', ({ btnGet }) => btnGet, { proto: 4656 }),
  NewbieTaskBar: at('NewbieTaskbarView', ({ grpClick }) => grpClick, alone),
  receNewbieTaskBar: at('NewbieTaskbarView', ({ grpReceClick }) => grpReceClick, { ...alone, proto: 3781 }),
  newBieAchi: at('TaskMianView', ({ tabView }) => tabOf(tabView, TaskKind.GLROY), opening('TaskMianView')),
  receAchiAward: at('TaskMianView', ({ contentGrp }) => rowOf((contentGrp.children as any[]).find((page) => page.glroygrp)?.glroygrp)?.getBtn, { proto: 3775 }),
  closeNewBieView: at('TaskMianView', ({ comTopPop }) => comTopPop.btnBack, opening('TaskMianView')),
  OnlineOneBtn: at('OnlineGiftView', ({ listGrp }) => rowOf(listGrp)?.grpClick, { ...opening('OnlineGiftView'), proto: 3778 }),
  OnlineThreeBtn: at(
    'OnlineGiftView', ({ listGrp }) => rowsWithin(listGrp).find(({ heroVo }) => heroVo?.id === GIFT_HERO)?.grpClick,
    { ...opening('OnlineGiftView'), proto: 3778 },
  ),
  OnlineGiftClose: at('OnlineGiftView', ({ btnBack }) => btnBack),
  OnlineOneKeyRece: at('OnlineGiftView', ({ sureBtn }) => sureBtn, { ...opening('OnlineGiftView'), proto: 3782 }),
  GoldSupplyFreeBtn: at('WelfarePanelView', ({ grpContainer }) => pageOf(grpContainer, COIN_SUPPLY)?.freeBtn, {
    // Opens the welfare view at this very page, since the finder searches for its id among the
    // pages.
    jumpFunc: () => services.welfare.openWelfareView(COIN_SUPPLY), proto: 4303,
  }),
  GoldSupplyClose: at('WelfarePanelView', ({ panel }) => panel.btnBack),
  PassGiftGet: at('LimitGiftView', ({ giftgrp }) => {
    // Read on each search, because the player's step moves on while the table stays the same. With
    // a pair 12:3 and lp at 12, the gift is 3.
    const gift = GuideConfig.getParamByStep(user.guide.lp);
    // Two searches, one inside the other: first the row of the gift, then the first slot in it
    // that can be claimed. If the gift has no row, the inner search gets no group and gives
    // undefined too.
    return rowOf(rowOf(giftgrp, ({ id }) => id === gift)?.awardGrp, isFree)?.btnFree;
  }, { ...opening('LimitGiftView'), proto: 3533 }),
  PassGiftClose: at('LimitGiftView', ({ panel }) => panel.btnBack),
};

/** What each finger of the tutorial points at. */
export const fingerTargetMap: Readonly<Record<number, FingerTarget | undefined>> =
  Object.fromEntries(Object.entries(TARGETS).map(([name, target]) => [GuideFinger[name as keyof typeof TARGETS], target]));
