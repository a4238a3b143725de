import { OpenModel } from '../core/gates/OpenModel.ts';
import { ServerModel } from '../core/player/ServerModel.ts';
import { UserAppearanceModel } from '../core/player/UserAppearanceModel.ts';
import { UserInfoModel } from '../core/player/UserInfoModel.ts';
import { UserLevelModel } from '../core/player/UserLevelModel.ts';
import { UserPropertyModel } from '../core/player/UserPropertyModel.ts';
import { UserResourceModel } from '../core/player/UserResourceModel.ts';
import { UserVipModel } from '../core/player/UserVipModel.ts';
import { MechaModel } from '../growth/mecha/MechaModel.ts';
import { MainLevels } from '../campaign/levels/MainLevels.ts';
import { HeroModel } from '../heroes/HeroModel.ts';
import { Bag } from '../inventory/Bag.ts';
import {
  ActivityModel, BackModel, FirstLoginAwardModel, HeroGashaponModel, LuckyDrawModel, MonopolyModel,
} from './stubs/activities.ts';
import { ExpeditionModel, ForbidAreaModel } from './stubs/campaign.ts';
import { DefenseModel, FortModel, SpaceTimeModel } from './stubs/fort.ts';
import { ArmsModel, DeployModel, HeroArmsModel, HeroModuleModel } from './stubs/growth.ts';
import { GuideModel } from './stubs/guide.ts';
import {
  CommanderModel, IllustrateModel, MasteryModel, MercenaryTransformationModel, RecruitModel,
} from './stubs/heroes.ts';
import { SettingModel, WeChatModel } from './stubs/home.ts';
import { Equip, ShopModel, WorkModel } from './stubs/inventory.ts';
import {
  LegionDungeonModel, LegionModel, LegionScienceModel, LegionSupportModel, LegionWarModel,
} from './stubs/legion.ts';
import {
  CoinSupplyModel, DailySignModel, DailyWelfareModel, EveryDayLimitBuyModel, FlopGiftModel, HookGfitModel,
  LegionOrderModel, LimitRecharModel, LuxuryFundModel, RechargeModel, SingleRepayModel, SuperRepayModel,
  SuperVipModel, SurGiftMenuModel, VideoLotteryModel,
} from './stubs/pay.ts';
import { ArenaModel, GunFightModel, LocalMineWarModel, MineWarModel, RankModel } from './stubs/pvp.ts';
import { AvatarModel, Chat, EmailModel, FriendModel, NoticeModel } from './stubs/social.ts';
import { FindBackModel, MedalModel, TaskModel } from './stubs/tasks.ts';

/** Every store of the player's data, in the order in which they are made: `user` has one of each. */
export const storeClasses = {
  bag: Bag,
  userInfo: UserInfoModel,
  level: UserLevelModel,
  resource: UserResourceModel,
  userVip: UserVipModel,
  userProperty: UserPropertyModel,
  server: ServerModel,
  appearance: UserAppearanceModel,
  arena: ArenaModel,
  hero: HeroModel,
  recruit: RecruitModel,
  illustrate: IllustrateModel,
  friend: FriendModel,
  legion: LegionModel,
  legionScience: LegionScienceModel,
  legionDungeon: LegionDungeonModel,
  legionSupport: LegionSupportModel,
  fort: FortModel,
  rechargeModel: RechargeModel,
  levels: MainLevels,
  activity: ActivityModel,
  shop: ShopModel,
  chat: Chat,
  coinSupply: CoinSupplyModel,
  monopoly: MonopolyModel,
  task: TaskModel,
  equip: Equip,
  email: EmailModel,
  notice: NoticeModel,
  rank: RankModel,
  userSetting: SettingModel,
  work: WorkModel,
  medal: MedalModel,
  dailyWelfare: DailyWelfareModel,
  dailysign: DailySignModel,
  videolottery: VideoLotteryModel,
  flopgift: FlopGiftModel,
  arms: ArmsModel,
  everyDayLimBuy: EveryDayLimitBuyModel,
  deploy: DeployModel,
  mecha: MechaModel,
  expedition: ExpeditionModel,
  sinRepay: SingleRepayModel,
  luxuryFund: LuxuryFundModel,
  legionOrder: LegionOrderModel,
  surgiftMenu: SurGiftMenuModel,
  wechat: WeChatModel,
  minewar: MineWarModel,
  localMinewar: LocalMineWarModel,
  guide: GuideModel,
  open: OpenModel,
  spaceTime: SpaceTimeModel,
  forbidArea: ForbidAreaModel,
  hookGift: HookGfitModel,
  defense: DefenseModel,
  luckyDraw: LuckyDrawModel,
  avatar: AvatarModel,
  superRepay: SuperRepayModel,
  limitRechar: LimitRecharModel,
  firstLoginAward: FirstLoginAwardModel,
  commander: CommanderModel,
  mastery: MasteryModel,
  heroArms: HeroArmsModel,
  heroGashapon: HeroGashaponModel,
  heroModule: HeroModuleModel,
  legionWar: LegionWarModel,
  gunFight: GunFightModel,
  mercenaryTransformation: MercenaryTransformationModel,
  back: BackModel,
  superVip: SuperVipModel,
  findBack: FindBackModel,
};
