// The features of the game, a line each; their order means nothing. `README.md` tells how one is written.
// They arrive right after the first scene, which is made of `firstFeatures.ts`.
export * as expedition from '../campaign/expedition/feature.ts';
export * as forbidArea from '../campaign/forbidArea/feature.ts';
export * as braveTrials from '../campaign/braveTrials/feature.ts';
export * as dungeons from '../campaign/dungeons/feature.ts';

export * as handbook from '../heroes/handbook/feature.ts';
export * as mastery from '../heroes/mastery/feature.ts';
export * as transformation from '../heroes/transformation/feature.ts';

export * as workshop from '../inventory/workshop/feature.ts';

export * as arms from '../growth/arms/feature.ts';
export * as heroArms from '../growth/heroArms/feature.ts';
export * as modules from '../growth/modules/feature.ts';

export * as sharing from '../home/sharing/feature.ts';

export * as seasonPass from '../tasks/seasonPass/feature.ts';
export * as findBack from '../tasks/findBack/feature.ts';

export * as friends from '../social/friends/feature.ts';
export * as mail from '../social/mail/feature.ts';
export * as notice from '../social/notice/feature.ts';
export * as playerCard from '../social/playerCard/feature.ts';

export * as legion from '../legion/feature.ts';
export * as legionScience from '../legion/science/feature.ts';
export * as legionSupport from '../legion/support/feature.ts';
export * as legionDungeon from '../legion/dungeon/feature.ts';
export * as legionWar from '../legion/war/feature.ts';

export * as gunFight from '../pvp/gunFight/feature.ts';
export * as mineWar from '../pvp/mineWar/feature.ts';
export * as ranking from '../pvp/ranking/feature.ts';
export * as buildPlan from '../activities/buildPlan/feature.ts';
export * as dailyPacks from '../activities/dailyPacks/feature.ts';
export * as dayRecharge from '../activities/dayRecharge/feature.ts';
export * as discounts from '../activities/discounts/feature.ts';
export * as limitedShop from '../activities/limitedShop/feature.ts';
export * as dragonBoatFull from '../activities/dragonBoatFull/feature.ts';
export * as dragonBoatGame from '../activities/dragonBoatGame/feature.ts';
export * as leisurelyFish from '../activities/leisurelyFish/feature.ts';
export * as luckRotary from '../activities/luckRotary/feature.ts';
export * as market from '../activities/market/feature.ts';
export * as eventRankings from '../activities/rankings/feature.ts';
export * as powerRank from '../activities/powerRank/feature.ts';
export * as rechargeGift from '../activities/rechargeGift/feature.ts';
export * as rechargePresents from '../activities/rechargePresents/feature.ts';
export * as sevenTreasure from '../activities/sevenTreasure/feature.ts';
export * as spendReturn from '../activities/spendReturn/feature.ts';
export * as rechargeRebate from '../activities/rechargeRebate/feature.ts';
export * as weekGift from '../activities/weekGift/feature.ts';
export * as annihilate from '../activities/annihilate/feature.ts';
export * as crossServer from '../pvp/crossServer/feature.ts';
export * as arena from '../pvp/arena/feature.ts';

export * as fort from '../fort/feature.ts';
export * as defense from '../fort/defense/feature.ts';
export * as spaceTime from '../fort/spaceTime/feature.ts';

export * as firstCharge from '../pay/firstCharge/feature.ts';
export * as vip from '../pay/vip/feature.ts';
export * as superVip from '../pay/superVip/feature.ts';
export * as coinSupply from '../pay/coinSupply/feature.ts';
export * as welfare from '../pay/welfare/feature.ts';
export * as repayShop from '../pay/repayShop/feature.ts';
export * as legionOrder from '../pay/legionOrder/feature.ts';
export * as surpriseMenu from '../pay/surpriseMenu/feature.ts';
export * as superRepay from '../pay/superRepay/feature.ts';
export * as limitRecharge from '../pay/limitRecharge/feature.ts';
export * as recharge from '../pay/recharge/feature.ts';
export * as cards from '../pay/cards/feature.ts';

export * as activityFramework from '../activities/framework/feature.ts';
export * as firstLogin from '../activities/firstLogin/feature.ts';
export * as rankRewards from '../activities/rankRewards/feature.ts';
export * as loginRewards from '../activities/loginRewards/feature.ts';
export * as comeback from '../activities/comeback/feature.ts';
export * as monopoly from '../activities/monopoly/feature.ts';
export * as luckyDraw from '../activities/luckyDraw/feature.ts';
export * as gashapon from '../activities/gashapon/feature.ts';
export * as festival from '../activities/festival/feature.ts';
export * as carnival from '../activities/carnival/feature.ts';
export * as combine from '../activities/combine/feature.ts';
export * as onlineGift from '../activities/onlineGift/feature.ts';
export * as shareGift from '../activities/shareGift/feature.ts';
export * as jigsaw from '../activities/jigsaw/feature.ts';
export * as matrix from '../activities/matrix/feature.ts';
export * as pirateTreasure from '../activities/pirateTreasure/feature.ts';
export * as riddle from '../activities/riddle/feature.ts';
export * as richStar from '../activities/richStar/feature.ts';
export * as scratchCard from '../activities/scratchCard/feature.ts';
export * as buildGift from '../activities/buildGift/feature.ts';
export * as chosenPacks from '../activities/chosenPacks/feature.ts';
export * as growthTrials from '../activities/growthTrials/feature.ts';
export * as mysterySupply from '../activities/mysterySupply/feature.ts';
export * as openServer from '../activities/openServer/feature.ts';
export * as promotion from '../activities/promotion/feature.ts';
