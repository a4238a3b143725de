import { EventMgr } from '../boot/EventMgr.ts';
import { BuildGiftTab, JigsawSlot, RechargeTabType } from '../core/kinds/featureKinds.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { HeroViewTab } from '../core/kinds/heroKinds.ts';
import { i18n } from '../core/i18n.ts';
import { BagPage } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { regRoute, route } from '../core/route.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { user } from '../core/user.ts';
import { closeView, openView, viewOf, type ViewName } from '../core/views.ts';
import type { BaseUiView } from '../framework/views/BaseUiView.ts';
import { App } from '../framework/App.ts';
import type { Message } from '../framework/network/Message.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

/** Opens with what the route was given. With a system it opens only when that is open too. */
type Opening = ViewName | [view: ViewName, system: number];

// Tabs, modes and sections of the places that routes lead to.
const EquipBuildTab = { star: 1, smelt: 2 };
const EquipSuitKind = { star: 1, smelt: 2 };
const ExpeditionMode = { normal: 1, difficult: 2 };
const HeroModuleTab = { RESOLVE: 5 };
const PirateTreasureTab = { TREASURE: 1, PACK: 3 };
const MatrixPage = { MATRIX_PAGE3: 2 };
const LEGION_CHANNEL = 3;
const SUPER_VIP = 100;
const SCRATCH_CARDS = 2;

const VIEWS: Readonly<Record<number, Opening>> = {
  101: 'IdleAwardsView',
  110: 'MoraleRestoreView',
  209: 'HeroEmbattleView',
  251: 'HeroAvatarUpView',
  701: 'ArmsMainView',
  1101: ['EquipMainView', 10],
  2601: 'WorkMainView',
  3101: 'MechaMainView',
  3701: 'ArenaView',
  3702: 'DungeonsHallMainView',
  3703: 'CrossServerHallView',
  4101: 'AuthorView',
  4102: 'AddView',
  4103: 'AddTableView',
  4104: 'FollowView',
  4105: 'InviteView',
  5401: 'BraveTrialsMainView',
  5603: 'HeroModuleMainView',
  7101: 'GrowthTrialsView',
  7201: 'MysterySupplyView',
  8001: 'PromoteSignView',
  8002: 'PromoteRechargeView',
  8003: 'PromoteSingleView',
  8004: 'PromoteDrawView',
  20002: 'MoraleView',
  20004: ['IdleAutoClickView', 6],
  20006: ['ShopMainView', 61],
  20007: 'ShopCartView',
  20011: 'EquipWearPanelView',
  20016: 'LegionJoinView',
  20020: 'CommonBuyItemView',
  20021: 'ExpeditionMainView',
  20022: 'AvatarInfoPopView',
  20023: ['AppearanceView', 66],
  20024: 'FirstChargeView',
  20026: 'BagBoxQuickUseView',
  20027: 'ModuleInfoView',
};

/** Entrances of the shop, and which of its shops shows first. */
const SHOPS: Readonly<Record<number, [entrance: number, shop?: number]>> = {
  3901: [11001],
  3902: [1001],
  3903: [3001],
  3904: [5001, 5001],
  3905: [5001, 5002],
  3906: [6001, 6001],
  3907: [8001],
  3908: [4001],
  3909: [12001],
  3910: [9001],
  3911: [3001, 3002],
  3912: [13101],
  3913: [3001, 3003],
  3914: [6001, 6002],
};

const ACTIVITIES: Readonly<Record<number, number>> = {
  4106: 10007,
  4107: 10001,
  4108: 10012,
  4109: 10006,
  4110: 10015,
  4111: 10021,
  4112: 10016,
  4113: 10028,
  4114: 10029,
  4115: 10037,
  4301: 10014,
  6301: 10041,
  6801: 10052,
  6802: 10050,
  6803: 10053,
  6804: 10049,
  6901: 10044,
  6902: 10043,
  6903: 10046,
  6904: 10042,
  6905: 10045,
  7001: 10055,
  7002: 10056,
  7003: 10057,
  7004: 10058,
  7005: 10059,
  7006: 10060,
};

/** Everything else, by what it calls. */
const HANDLERS: Readonly<Record<number, (argument: any) => unknown>> = {
  103: goToIdleBattle,
  105: () => services.recharge.jumpToView(),
  106: openBag,
  107: () => services.recharge.jumpToView(RechargeTabType.MONTHCARD),
  108: () => services.recharge.jumpToView(RechargeTabType.GIFTCION),
  109: () => services.recharge.jumpToView(RechargeTabType.MEMBERSHIP_CARD),
  201: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  202: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  203: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.STAR),
  204: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.BREAK),
  205: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.INFO),
  206: () => services.mercenaryTransformation.jumpToDeployView(),
  801: () => services.welfare.openWelfare(),
  901: () => services.deploy.jumpToDeployView(),
  1201: () => openView('EquipMainView', { tabIndex: EquipBuildTab.smelt }),
  1301: () => openView('EquipMainView', { tabIndex: EquipBuildTab.star }),
  1401: () => services.recruit.jumpToView(),
  1501: () => openView('FortMainView'),
  1502: (player) => services.fort.jumpFriendFort(player),
  1701: () => services.legion.openLegionMainView(),
  1702: () => services.legionSupport.jumpLegionSupportViewFirst(),
  1703: () => services.legion.jumpLegionActivityViewFirst(),
  1704: () => services.legionScience.jumpToView(),
  2101: (openType) => openView('RankListView', { openType }),
  3001: () => services.medal.jumpToView(),
  3201: () => services.mineWar.openMineWarView(),
  3202: () => services.localMineWar.openMineWarView(),
  3302: () => openView('ExpeditionMainView', ExpeditionMode.normal),
  3303: () => openView('ExpeditionMainView', ExpeditionMode.difficult),
  3501: () => openView('RepayShopMainView'),
  3502: () => openView('RepayShopMainView', 49),
  3503: () => openView('RepayShopMainView', 40),
  3504: () => openView('RepayShopMainView', 41),
  3602: () => services.welfare.openWelfareView(53),
  3603: () => services.welfare.openWelfareView(27),
  3704: () => services.home.openBase(),
  3801: (friend) => services.friend.jumpToView(friend?.type, friend?.backId),
  4201: () => services.task.jumpToView(TaskKind.NEWBIE),
  4202: () => services.task.jumpToView(TaskKind.DAILY),
  4203: () => services.task.jumpToView(TaskKind.GLROY),
  4302: () => services.welfare.openWelfareView(56),
  4303: () => services.welfare.openWelfareView(58),
  4304: () => services.welfare.openWelfareView(79),
  4501: () => services.forbidArea.jumpToView(),
  4801: () => services.defense.jumpToView(),
  5501: () => services.mastery.openMastryView(),
  5601: () => services.heroArms.jumpToView(),
  5604: () => services.heroModule.jumpToView(HeroModuleTab.RESOLVE),
  5701: () => services.spaceTime.jumpToView(),
  5801: () => services.legionWar.jumpToView(),
  5901: () => services.gunFight.openMainView(),
  6001: () => services.scratchCard.openScratchCardView(SCRATCH_CARDS),
  6101: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.PACK),
  6102: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.TREASURE),
  6201: () => services.jigsaw.openView(JigsawSlot.JIGSAW4),
  6401: () => services.buildGift.openView(BuildGiftTab.PRAY),
  6402: () => services.buildGift.openView(BuildGiftTab.PACK),
  6501: () => services.matrix.openView(),
  6503: () => services.matrix.openView(MatrixPage.MATRIX_PAGE3),
  6601: () => services.back.openBackView(),
  6701: () => services.richStar.openRichStarView(),

  20000: (item) => services.bagRoute.openItemDetail(item),
  20003: retrieveMorale,
  20005: showItemSource,
  20008: openShopOfSystem,
  20010: (equip) => services.watchEquip(equip),
  20012: compareEquip,
  20013: replaceEquip,
  20014: showStarSuit,
  20015: (equip) => services.build.openSuitView(equip, EquipSuitKind.smelt),
  20017: () => services.chat.openChatView(LEGION_CHANNEL),
  20018: openActivity,
  20019: (entrance) => services.activity.enterActivity(Number(entrance)),
  20025: (arms) => services.watchHeroArms(arms),
  20028: () => services.superVip.openView(SUPER_VIP),
};

/** Registers every place that the game can take the player to, and the tips of refused requests. */
export function initRoute(): void {
  listenForErrors();
  services.chatRouter.init();
  register(VIEWS, (opening) => viewOpener(...([opening].flat() as [ViewName, number?])));
  register(SHOPS, ([entrance, shop]) => () => openShop(entrance, shop));
  register(ACTIVITIES, (activity) => () => route(20018, activity));
  register(HANDLERS, (handler) => handler);
}

function register<T>(table: Readonly<Record<number, T>>, handlerOf: (entry: T) => (argument: any) => unknown) {
  for (const [id, entry] of Object.entries(table)) regRoute(Number(id), handlerOf(entry));
}

/** What the server answers with when it refuses something: the player reads why. */
function listenForErrors() {
  const tips = TableReader.getConfig().tips_base;
  EventMgr.inst.on('SHOW_TIPS', ({ data }: { data?: Partial<Message> }) => {
    const { protoType, state } = data?.head ?? {};
    if (!state) return;
    // models tell refusals of their own, which no request has caused
    const where = protoType === undefined ? '' : `protocol ${protoType} `;
    ToastUtils.showTipsDownToUp(tips?.get(state)?.content ?? `${where}ERROR: ${state}`);
  });
}

function viewOpener(name: ViewName, system?: number) {
  return (argument: unknown) => {
    if (!system || checkSystemOpenCondition(system)) void openView(name, argument);
  };
}

function openShop(entrance: number, childShopId: number | undefined) {
  closeView('ShopMainView');
  const shop = services.shopConfig.ofSystemId(entrance);
  if (shop) void openView('ShopMainView', { shop, childShopId });
}

/** The caller may want to be called back. */
function openShopOfSystem({ sysId, ...wishes }: { sysId: number; childShopId?: number; backFunc?: unknown }) {
  const shop = checkSystemOpenCondition(sysId) && services.shopConfig.ofSystemId(sysId);
  if (shop) void openView('ShopMainView', { shop, ...wishes });
}

function goToIdleBattle() {
  const scene = App.SceneMgr.getCurrScene();
  if (scene === SceneId.IDLE) ToastUtils.showTipsDownToUp(i18n(92));
  if (scene === SceneId.HOME) services.home.switchBaseIdle();
}

function openBag(pageId: number = BagPage.Res) {
  const bag = viewOf<BaseUiView & { selectView(page: number): void }>('BagView');
  // a change of scene may have taken it off the screen
  if (bag?.parent) bag.selectView(pageId);
  else void openView('BagView', { pageId });
}

function retrieveMorale() {
  if (services.idle.canOpenMorale) void openView('MoraleRetrieveView');
  else ToastUtils.showTipsDownToUp(i18n(196));
}

/** Where an item comes from: the shop that sells it, or what its detail says. */
function showItemSource(id: number | string) {
  const data = ItemConfig.getData(id);
  // an item that only newer tables know leads nowhere
  if (!data) return;
  if (!data.buy) {
    route(20000, { data });
    return;
  }
  const [page, key] = data.buy.split(':').map(Number);
  route(20007, { item: services.shopConfig.getShopItem(page, key), pageId: page });
}

/** Asks back when the second piece is better than the first. */
function compareEquip({ uid, uid_2: other }: { uid: string; uid_2: string }) {
  const qualityOf = (piece: string) => user.equip.of(piece)?.config.quality ?? 0;
  if (qualityOf(other) <= qualityOf(uid)) return;
  CommonUtils.showCommonTipView({
    tipStr: i18n(895), leftBtnStr: i18n(143) + i18n(896), rightBtnStr: i18n(896),
    tipStrVc: -10, tipStrLineH: 10, tipAlign: 'center',
  });
}

function replaceEquip(argument: { equip: { config: { quality: number } } }) {
  const { quality } = services.equipConfig.getSubstituteConfig();
  if (argument.equip.config.quality >= quality) void openView('EquipReplaceView', argument);
}

function showStarSuit(equip: { config: { equipsuitid: number } }) {
  if (services.equipSuit.getStarSuits(equip.config.equipsuitid)) services.build.openSuitView(equip, EquipSuitKind.star);
}

function openActivity(id: number | string) {
  closeView('ActivityView');
  services.activity.openActivity(Number(id));
}
