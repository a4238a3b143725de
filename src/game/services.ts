/*
 * Maps each service name to a function without arguments that returns the object behind it. Some
 * functions ask a class for its instance, some hand out an imported value as it is, and the rest
 * return what the stub modules created when they loaded. The imports are read inside the
 * functions, so building the table asks none of them for anything; that happens when a name is
 * looked up. A stub object stays the same from call to call, so what one caller writes to its
 * fields is seen by later callers. The bare import of gameHost.ts binds no name: it is there for
 * what that module does when it loads.
 */
import { FlutterTextProcessor } from '../battle/presentation/effects/FlutterTextProcessor.ts';
import { ReportPlayer } from '../battle/presentation/reports/playback/ReportPlayer.ts';
import { SkillRenderManager } from '../battle/presentation/skills/SkillRenderManager.ts';
import { StoryRaid } from '../battle/presentation/stage/StoryRaid.ts';
import { World } from '../battle/presentation/World.ts';
import { BattleMgr } from '../battle/simulation/BattleMgr.ts';
import '../battle/simulation/gameHost.ts';
import { SkillConfig } from '../battle/simulation/skills/SkillConfig.ts';
import { MechaUtils } from '../growth/mecha/MechaUtils.ts';
import { AirdropModel } from '../campaign/airdrop/AirdropModel.ts';
import { AdManager } from '../campaign/boosters/AdManager.ts';
import { IdleViewModel } from '../campaign/levels/IdleViewModel.ts';
import { HeroAverageAttack } from '../heroes/HeroAverageAttack.ts';
import { HeroEmbattleViewModel } from '../heroes/HeroEmbattleViewModel.ts';
import { CreateVideoMgr } from '../home/CreateVideoMgr.ts';
import { HomeViewModel } from '../home/HomeViewModel.ts';
import { BagRoute } from '../inventory/BagRoute.ts';
import { BagUpdate } from '../inventory/BagUpdate.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import * as activities from './stubs/activities.ts';
import * as campaign from './stubs/campaign.ts';
import * as fort from './stubs/fort.ts';
import * as growth from './stubs/growth.ts';
import * as guide from './stubs/guide.ts';
import * as heroes from './stubs/heroes.ts';
import * as home from './stubs/home.ts';
import * as inventory from './stubs/inventory.ts';
import * as legion from './stubs/legion.ts';
import * as pay from './stubs/pay.ts';
import * as pvp from './stubs/pvp.ts';
import * as social from './stubs/social.ts';
import * as tasks from './stubs/tasks.ts';

/** Where `services.<name>` comes from: each is asked for anew, so that another role gets its own. */
export const serviceMakers = {
  // ToastUtils itself is handed out, not the result of a getter, so callers use its members
  // directly.
  tips: () => ToastUtils,

  // The getter runs inside the function, so loading this table doesn't by itself ask for a battle
  // manager. The other getInst and getInstance entries wait in the same way.
  battle: () => BattleMgr.getInst(),
  skillConfig: () => SkillConfig.getInstance(),
  // Reads the property on each call, so the caller gets what World.instance holds at that moment.
  // A reference kept from an earlier call doesn't follow a later change.
  world: () => World.instance,
  skillRender: () => SkillRenderManager.getInst(),
  flutterText: () => FlutterTextProcessor.getInst(),
  storyRaid: () => StoryRaid,
  reportPlayer: () => ReportPlayer.getInst(),

  ad: () => AdManager.getInstance(),
  airdrop: () => AirdropModel.getInstance(),
  // An instance of a class in the stubs, where `dungeons` and `expedition` below are plain
  // objects. Its update accepts the elapsed time and ignores it.
  braveTrials: () => campaign.braveTrialsModel,
  dungeons: () => campaign.dungeonsViewModel,
  expedition: () => campaign.expeditionViewModel,
  forbidArea: () => campaign.forbidAreaViewModel,
  idle: () => IdleViewModel.getInst(),

  appearance: () => heroes.appearanceViewModel,
  avatarConfig: () => heroes.avatarConfig,
  // The window's side of the heroes. The store under the same key in stores.ts is HeroModel, so
  // `services.hero` and `user.hero` are different objects with different members.
  hero: () => heroes.heroViewModel,
  heroAverageAttack: () => HeroAverageAttack,
  heroEmbattle: () => HeroEmbattleViewModel.getInst(),
  mastery: () => heroes.masteryViewModel,
  mercenaryTransformation: () => heroes.mercenaryTransformationViewModel,
  recruit: () => heroes.recruitViewModel,
  illustrate: () => heroes.illustrateViewModel,

  bagRoute: () => BagRoute,
  work: () => inventory.workViewModel,
  shop: () => inventory.shopViewModel,
  bag: () => inventory.bagViewModel,
  bagUpdate: () => BagUpdate.instance,
  build: () => inventory.buildViewModel,
  equipConfig: () => inventory.equipConfig,
  equipView: () => inventory.equipViewModel,
  equipSuit: () => inventory.equipSuit,
  shopConfig: () => inventory.shopConfig,
  // Returns the function without calling it. The service is therefore something to call, not an
  // object with methods, and calling the maker alone shows the player nothing.
  watchEquip: () => inventory.watchEquip,

  deploy: () => growth.deployViewModel,
  arms: () => growth.armsViewModel,
  heroArms: () => growth.heroArmsViewModel,
  heroModule: () => growth.heroModuleViewModel,
  watchHeroArms: () => growth.watchHeroArms,
  mecha: () => growth.mechaViewModel,
  mechaUtils: () => MechaUtils,

  home: () => HomeViewModel.getInst(),
  video: () => CreateVideoMgr.getInst(),
  setting: () => home.settingViewModel,
  // The service is a set of factories: the object is shared, but each call of one of its methods
  // makes a new display part, so two owners never compete for one child.
  homeParts: () => home.homeParts,
  open: () => home.openViewModel,

  createRole: () => guide.createRoleModel,
  guide: () => guide.guideViewModel,
  guideConfig: () => guide.guideConfig,
  // Its createSuccess is startPlaying from firstScene.ts, so this entry leads on into play
  // although it comes from the stubs.
  roleSelect: () => guide.roleSelectViewModel,
  story: () => guide.storyMgr,

  medal: () => tasks.medalViewModel,
  medalConfig: () => tasks.medalConfig,
  task: () => tasks.taskViewModel,

  chat: () => social.chatViewModel,
  chatRouter: () => social.chatRouter,
  friend: () => social.friendViewModel,
  notice: () => social.noticeViewModel,

  legion: () => legion.legionViewModel,
  legionScience: () => legion.legionScienceViewModel,
  legionSupport: () => legion.legionSupportViewModel,
  legionWar: () => legion.legionWarViewModel,

  crossServer: () => pvp.crossServerUtils,
  gunFight: () => pvp.gunFightViewModel,
  rank: () => pvp.rankViewModel,
  localMineWar: () => pvp.localMineWarViewModel,
  mineWar: () => pvp.mineWarViewModel,

  defense: () => fort.defenseViewModel,
  fort: () => fort.fortViewModel,
  spaceTime: () => fort.spaceTimeViewModel,

  hookGift: () => pay.hookGiftViewModel,
  limitGift: () => pay.limitGiftViewModel,
  // Kept apart from `limitGift` above: this one loads data through loadData, while the other holds
  // the list, the red dot and the timer method.
  limitGiftModel: () => pay.limitGiftModel,
  limitRechar: () => pay.limitRecharViewModel,
  recharge: () => pay.rechargeViewModel,
  membershipCard: () => pay.membershipCardViewModel,
  monthCard: () => pay.monthCardViewModel,
  coinSupply: () => pay.coinSupplyViewModel,
  vip: () => pay.vipPrivilegeViewModel,
  superVip: () => pay.superVipManager,
  surGiftMenu: () => pay.surGiftMenuViewModel,
  welfare: () => pay.welfareManager,

  // `activity` opens and enters activities, while `activityView` below answers which ones there
  // are and how long their icons have left.
  activity: () => activities.activityManager,
  activityConfig: () => activities.activityConfig,
  back: () => activities.backViewModel,
  activityView: () => activities.activityViewModel,
  buildGift: () => activities.buildGiftViewModel,
  combineSign: () => activities.combineSignViewModel,
  heroGashapon: () => activities.heroGashaponViewModel,
  onlineGift: () => activities.onlineGiftViewModel,
  // The key differs from the exported name. Callers know only the key, so the export can be
  // renamed by changing this line alone.
  shareGift: () => activities.wxShareGiftViewModel,
  jigsaw: () => activities.jigsawViewModel,
  matrix: () => activities.matrixViewModel,
  pirateTreasure: () => activities.pirateTreasureViewModel,
  richStar: () => activities.richStarViewModel,
  scratchCard: () => activities.scratchCardViewModel,
};
