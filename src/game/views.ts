import { tellUnbuilt } from './stubs/Unbuilt.ts';

/** Not built yet, and nobody misses it: part of a scene, or a sight on the way. */
const missing = async () => undefined;
/** Not built yet: the player who asked for it reads so. */
const notBuilt = async () => {
  tellUnbuilt();
  return undefined;
};

/** Screens that others than their own feature open, by name. Their code loads when they first open. */
export const viewLoaders = {
  // what scenes consist of
  StatusBar: async () => (await import('./scenes/StatusBar.ts')).StatusBar,
  StoryBattleView: async () => (await import('./scenes/StoryBattleView.ts')).StoryBattleView,
  BattleView: missing,
  BottomNavigateView: missing,
  ChatMainView: missing,
  ChatMiniComponent: missing,
  CloudView: missing,
  CreateRoleStoryView: missing,
  FirstLoginAwardView: missing,
  GuideView: missing,
  GunFightSceneView: missing,
  HomeBaseView: missing,
  HomeHeadView: missing,
  HomeTopView: missing,
  LegionWarSceneView: missing,
  NewbieTaskbarView: missing,
  ReportPlayerView: missing,
  RoleSelectView: missing,
  StoryView: missing,

  // pop-ups of the interface kit
  AvatarScoreView: async () => (await import('../ui/hero/AvatarScoreView.ts')).AvatarScoreView,
  CommExchangePopupView: async () => (await import('../ui/popups/CommExchangePopupView.ts')).CommExchangePopupView,
  CommonAwardPreview: async () => (await import('../ui/popups/CommonAwardPreview.ts')).CommonAwardPreview,
  CommonBuyChallNumView: async () => (await import('../ui/popups/CommonBuyChallNumView.ts')).CommonBuyChallNumView,
  CommonBuyItemView: async () => (await import('../ui/popups/CommonBuyItemView.ts')).CommonBuyItemView,
  CommonHelpView: async () => (await import('../ui/popups/CommonHelpView.ts')).CommonHelpView,
  CommonRankRewardView: async () => (await import('../ui/popups/CommonRankRewardView.ts')).CommonRankRewardView,
  CommonReceAwardView: async () => (await import('../ui/popups/CommonReceAwardView.ts')).CommonReceAwardView,
  CommonTipView: async () => (await import('../ui/popups/CommonTipView.ts')).CommonTipView,
  GetArticleView: async () => (await import('../ui/items/GetArticleView.ts')).GetArticleView,

  // what comes by itself
  AirdropView: missing,
  CommonWarReportLoseView: missing,
  CommonWarReportView: missing,
  HeroReplaceMainView: missing,
  HeroReplaceResultView: missing,
  ModuleStudyAwardView: missing,
  RecruitResultPopView: missing,
  VipProtEffectView: missing,

  // what routes lead to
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
  IdleAutoClickView: notBuilt,
  IdleAwardsView: notBuilt,
  InviteView: notBuilt,
  LegionJoinView: notBuilt,
  MechaMainView: notBuilt,
  ModuleInfoView: notBuilt,
  MoraleRestoreView: notBuilt,
  MoraleRetrieveView: notBuilt,
  MoraleView: notBuilt,
  MysterySupplyView: notBuilt,
  PromoteDrawView: notBuilt,
  PromoteRechargeView: notBuilt,
  PromoteSignView: notBuilt,
  PromoteSingleView: notBuilt,
  RankListView: notBuilt,
  RepayShopMainView: notBuilt,
  ShopCartView: notBuilt,
  ShopMainView: notBuilt,
  WorkMainView: notBuilt,
};
