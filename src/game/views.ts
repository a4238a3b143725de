/*
 * Maps the names of screens to asynchronous loaders, so that opening one by name needs no static
 * import of its class. A loader ends in one of three ways: it imports a module and gives its
 * class, it gives undefined in silence through `missing`, or it tells the player and gives
 * undefined through `notBuilt`. Whoever opens a screen must therefore handle undefined as well as
 * a class. Which of the two quiet outcomes fits depends on whether the player asked for the screen
 * or the game brought it up.
 */
import { tellUnbuilt } from './stubs/Unbuilt.ts';

/** Not built yet, and nobody misses it: part of a scene, or a sight on the way. */
const missing = async () => undefined;
/** Not built yet: the player who asked for it reads so. */
const notBuilt = async () => {
  // Runs each time the loader is called, so a loader of this kind shouldn't be used to preload or
  // probe a screen: the player would read the message without having asked.
  tellUnbuilt();
  return undefined;
};

/** Screens that others than their own feature open, by name. Their code loads when they first open. */
export const viewLoaders = {
  // what scenes consist of
  StatusBar: async () => (await import('./scenes/StatusBar.ts')).StatusBar,
  // Written out in full because the folder doesn't follow from the name, and because bundlers can
  // split code reliably only when the path is a literal.
  StoryBattleView: async () => (await import('./scenes/StoryBattleView.ts')).StoryBattleView,
  // The module system keeps a loaded module, so opening this a second time gives the same class
  // without running its code again.
  BattleView: async () => (await import('../campaign/levels/BattleView.ts')).BattleView,
  BottomMoreView: async () => (await import('../home/BottomMoreView.ts')).BottomMoreView,
  BottomNavigateView: async () => (await import('../home/BottomNavigateView.ts')).BottomNavigateView,
  ChatMainView: missing,
  ChatMiniComponent: missing,
  // If the import fails, the promise is rejected instead of giving undefined. A failed load thus
  // stays distinct from a screen that has no code.
  CloudView: async () => (await import('../battle/presentation/stage/CloudView.ts')).CloudView,
  CreateRoleStoryView: missing,
  FirstLoginAwardView: missing,
  GuideView: missing,
  GunFightSceneView: missing,
  // The three home views here have separate imports, so a scene that needs them all can start the
  // loads together and wait once.
  HomeBaseView: async () => (await import('../home/HomeBaseView.ts')).HomeBaseView,
  HomeHeadView: async () => (await import('../home/HomeHeadView.ts')).HomeHeadView,
  HomeTopView: async () => (await import('../home/HomeTopView.ts')).HomeTopView,
  LegionWarSceneView: missing,
  NewbieTaskbarView: missing,
  // Loads only the screen. The playback object behind `services.reportPlayer` comes from a static
  // import in services.ts and is there before this view opens.
  ReportPlayerView: async () =>
    (await import('../battle/presentation/reports/screen/ReportPlayerView.ts')).ReportPlayerView,
  RoleSelectView: missing,
  StoryView: missing,

  // pop-ups of the interface kit
  AvatarScoreView: async () => (await import('../ui/hero/AvatarScoreView.ts')).AvatarScoreView,
  // The compiler checks that the module exports this name, but it can't tell whether the key
  // matches the name callers use, so both have to be changed together.
  CommExchangePopupView: async () => (await import('../ui/popups/CommExchangePopupView.ts')).CommExchangePopupView,
  CommonAwardPreview: async () => (await import('../ui/popups/CommonAwardPreview.ts')).CommonAwardPreview,
  CommonBuyChallNumView: async () => (await import('../ui/popups/CommonBuyChallNumView.ts')).CommonBuyChallNumView,
  CommonBuyItemView: async () => (await import('../ui/popups/CommonBuyItemView.ts')).CommonBuyItemView,
  CommonHelpView: async () => (await import('../ui/popups/CommonHelpView.ts')).CommonHelpView,
  CommonRankRewardView: async () => (await import('../ui/popups/CommonRankRewardView.ts')).CommonRankRewardView,
  CommonReceAwardView: async () => (await import('../ui/popups/CommonReceAwardView.ts')).CommonReceAwardView,
  CommonTipView: async () => (await import('../ui/popups/CommonTipView.ts')).CommonTipView,
  // Lives with the items and not with the other pop-ups, so its path has a different folder from
  // its neighbours.
  GetArticleView: async () => (await import('../ui/items/GetArticleView.ts')).GetArticleView,

  // what comes by itself
  AirdropBuffTipsView: async () => (await import('../campaign/airdrop/AirdropBuffTipsView.ts')).AirdropBuffTipsView,
  AirdropQAView: async () => (await import('../campaign/airdrop/AirdropQAView.ts')).AirdropQAView,
  AirdropView: async () => (await import('../campaign/airdrop/AirdropView.ts')).AirdropView,
  BossIntrduceView: async () => (await import('../battle/presentation/results/BossIntrduceView.ts')).BossIntrduceView,
  // Winning and losing have separate modules, so a battle's end loads just the screen that its
  // result calls for.
  BattleResultLoseView: async () => (await import('../battle/presentation/results/BattleResultLoseView.ts')).BattleResultLoseView,
  BattleResultWinView: async () => (await import('../battle/presentation/results/BattleResultWinView.ts')).BattleResultWinView,
  CommonWarReportLoseView: async () =>
    (await import('../battle/presentation/reports/results/CommonWarReportLoseView.ts')).CommonWarReportLoseView,
  CommonWarReportView: async () =>
    (await import('../battle/presentation/reports/results/CommonWarReportView.ts')).CommonWarReportView,
  HeroReplaceMainView: missing,
  HeroReplaceResultView: missing,
  ModuleStudyAwardView: missing,
  RecruitResultPopView: missing,
  VipProtEffectView: missing,

  // what routes lead to
  RecruitMainView: notBuilt,
  HeroMainView: notBuilt,
  EmailListView: notBuilt,
  SettingMainView: notBuilt,
  VipPrivilegeView: notBuilt,
  ActivityView: notBuilt,
  AddTableView: notBuilt,
  AddView: notBuilt,
  AppearanceView: notBuilt,
  ArenaView: notBuilt,
  ArmsMainView: notBuilt,
  AuthorView: notBuilt,
  AvatarInfoPopView: notBuilt,
  BagBoxQuickUseView: notBuilt,
  BagView: notBuilt,
  BraveTrialsMainView: notBuilt,
  CrossServerHallView: notBuilt,
  DungeonsHallMainView: notBuilt,
  EquipMainView: notBuilt,
  EquipReplaceView: notBuilt,
  EquipWearPanelView: notBuilt,
  ExpeditionMainView: notBuilt,
  FirstChargeView: notBuilt,
  FollowView: notBuilt,
  FortMainView: notBuilt,
  GrowthTrialsView: notBuilt,
  HeroAvatarUpView: notBuilt,
  HeroEmbattleView: notBuilt,
  HeroModuleMainView: notBuilt,
  HookGfitView: notBuilt,
  // A route with a real screen among those that only tell the player. Giving another route its
  // screen means replacing `notBuilt` by an import like this one; the name that callers use stays.
  IdleAutoClickView: async () => (await import('../campaign/boosters/IdleAutoClickView.ts')).IdleAutoClickView,
  IdleAwardsView: async () => (await import('../campaign/levels/IdleAwardsView.ts')).IdleAwardsView,
  InviteView: notBuilt,
  LegionJoinView: notBuilt,
  LimitGiftView: notBuilt,
  MechaMainView: notBuilt,
  ModuleInfoView: notBuilt,
  // The three morale screens are loaded one by one: opening this one doesn't ask for the other two
  // through this table.
  MoraleRestoreView: async () => (await import('../campaign/levels/MoraleRestoreView.ts')).MoraleRestoreView,
  MoraleRetrieveView: async () => (await import('../campaign/levels/MoraleRetrieveView.ts')).MoraleRetrieveView,
  MoraleView: async () => (await import('../campaign/levels/MoraleView.ts')).MoraleView,
  MysterySupplyView: notBuilt,
  OpenSeverBuffView: notBuilt,
  PromoteDrawView: notBuilt,
  PromoteRechargeView: notBuilt,
  PromoteSignView: notBuilt,
  PromoteSingleView: notBuilt,
  OnlineGiftView: notBuilt,
  RankListView: notBuilt,
  RepayShopMainView: notBuilt,
  ShopCartView: notBuilt,
  ShopMainView: notBuilt,
  SurGiftMenuPopView: notBuilt,
  WorkMainView: notBuilt,
};
