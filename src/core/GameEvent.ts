import type { MatrixMove } from '../activities/matrix/MatrixMapItem.ts';
import type { StarPlay } from '../activities/richStar/RichStarViewModel.ts';
import type { AirdropBuff } from '../battle/simulation/airdrops/AirdropBuffSystem.ts';
import type { DeployChoice } from '../growth/commands/DeployReplaceView.ts';
import type { StudyReply } from '../growth/modules/HeroModuleModel.ts';
import type { HeroSnapshot } from '../heroes/HeroVo.ts';
import type { ItemTap } from '../inventory/BagRoute.ts';
import type { FastPhrase } from '../social/chat/ChatInput.ts';
import type { AwardEntry } from './items/Item.ts';

/** The game's own events on the event bus. */
export const GameEvent = {
  BATTLE_CLICK: 'battle.click',
  BATTLE_BACKGROUND: 'battle.background',
  BATTLE_ON_SET_CLICK: 'battle.set.click',
  BATTLE_ON_SET_SUPER_CLICK: 'battle.set.superclick',
  BATTLE_RESET_HP: 'battle.reset.hp',
  BATTLE_FORMATION_RESET: 'battle.formation.reset',
  BATTLE_ENTITY_SORT: 'battle.entity.sort',
  BATTLE_AIRDROP_ATTR: 'battle.airdrop.attr',
  BATTLE_AIRDROP_HEAL: 'battle.airdrop.heal',
  BATTLE_CHANGE_SPEED: 'battle.change.speed',
  BATTLE_CHANGE_SPEED_SUCCESS: 'battle.change.speed.success',
  FROM_BAG: 'bag',
  FROM_BOX_CHOOSE: 'box.choose',
  UPDATE_BOX_CHOOSE: 'update.choose',
  FROM_EQUIP_BUILD: 'from.equip.build',
  FROM_EQUIP_WEAR: 'from.equip.wear',
  FROM_FORT: 'from.fort',
  FROM_GET: 'from.get',
  FROM_USE_BOX: 'from.use.box',
  UPDATA_BOX_RED: 'update.box.red',
  UPDATE_EQUIP_RED: 'update.equip.red',
  EQUIP_WEAR: 'equip.wear',
  HERO_ITEM_TAP: 'hero.item.tap',
  HERO_ADD_TAP: 'hero.add.tap',
  EQUIP_REPLACE_CALLBACK: 'equip.replace.callback',
  HOME_ACTIVITY_ICON_DEF_TAP: 'home.activity.icon.default',
  LUCKYDRAW_ITEM_TAP: 'luckydraw.item.tap',
  CHANGE_ROLE_NAME: 'change.role.name',
  CHANGE_ROLE_APPEARANCE: 'change.role.appearance',
  HERO_DEGREE_ACTIVE: 'hero.degree.active',
  CHAT_FAST_SEND: 'chat.fast.send',
  DEPLOY_REPLACE_CALLBACK: 'deploy.replace.callback',
  DEPLOY_REPLACE_SUCCESS_CALLBACK: 'deploy.replace.success.callback',
  APPEARANCE_CALLBACK: 'appearance.callback',
  HEROGASHAPON_PLAY_TWEEN: 'herogashapon.play.tween',
  HEROAVATARUP_PLAY_TWEEN: 'heroavatarup.play.tween',
  HEROUPGRAGE_PLAY_TWEEN: 'heroupgrade.play.tween',
  HEROBREAK_PLAY_TWEEN: 'herobreak.play.tween',
  HEROBDEGREE_PLAY_TWEEN: 'herodegree.play.tween',
  WORK_SMELT_CALLBACK: 'work.smelt.callback',
  EQUIP_SMELT_CALLBACK: 'equip.smelt.callback',
  EQUIP_UP_CALLBACK: 'equip.up.callback',
  MODULE_PADDATTRIDX: 'module.paddattridx',
  MODULE_BADDATTRIDX: 'module.baddattridx',
  BAG_GET_LINK_CALLBACK: 'bag.get.link.callback',
  WELFARE_OPEN_CALLBACK: 'welfare.open.callback',
  MODULE_STUDY: 'module_study',
  LEGIONWAR_DELETE_PLAYER: 'legionwar_delete_player',
  LEGIONWAR_DELETE_ENEMY: 'legionwar_delete_enemy',
  LEGIONWAR_CAMERA_MOVE: 'legionwar_camera_move',
  LEGIONWAR_DESTORY_BUILD: 'legionwar_destory_build',
  LEGIONWAR_UPDATE_BUILD: 'legionwar_update_build',
  MECHA_SKILL_CHANGE: 'mecha_skill_change',
  MECHA_SKILL_PLAYTWEEN: 'mecha_skill_playtween',
  FORT_BOSS_CLOSESHARE: 'fort_boss_closeshare',
  GUNFIGHT_DELETE_EVENT: 'gunfight_delete_event',
  GUNFIGHT_DESTORY_BUILD: 'gunfight_destory_build',
  SURGIFT_BATTLE_CLOSE: 'surgift_battle_close',
  CHOOSE_EUIPE: 'choose_equip',
  OPT_EQUIP: 'opt_equip',
  ACTIVE_POTENTIAL: 'active_potential',
  SCRATCHCARD_PLAYTWEEN: 'scratchcard_playtween',
  SCRATCHCARD_CLOSE_GETVIEW: 'scratchcard_close_getview',
  SHOW_OPEN_TWEEN: 'show_open_tween',
  USE_ITEM_SUCCESS: 'use_item_success',
  JIGSAW: 'JIGSAW',
  MATRIX_MOVE: 'matrix_move',
  BRAVETRAIN: 'bravetrain',
  LEISURELYFISH: 'leisurelyFish',
  RICHSTAR_PLAY: 'richstar_play',
  RICHSTAR_OPEN_SELECT: 'richstar_open_select',
  COMBINEDRAW_PLAY: 'combinedraw_play',
  OPEN_MEDAL_VIEW: 'open_medal_view',
  PROMOTE_DRAW_PLAY: 'promote_draw_play',
} as const;

declare global {
  interface BusData {
    [GameEvent.BATTLE_BACKGROUND]: boolean;
    [GameEvent.BATTLE_ON_SET_SUPER_CLICK]: { speed: number; totalTime: number };
    [GameEvent.BATTLE_RESET_HP]: unknown;
    /** None: it is over. */
    [GameEvent.BATTLE_AIRDROP_ATTR]: AirdropBuff | undefined;
    [GameEvent.BATTLE_AIRDROP_HEAL]: AirdropBuff;
    [GameEvent.FROM_BOX_CHOOSE]: ItemTap;
    [GameEvent.UPDATE_BOX_CHOOSE]: ItemTap;
    [GameEvent.EQUIP_WEAR]: string | number | undefined;
    [GameEvent.HERO_ITEM_TAP]: { id: number };
    [GameEvent.EQUIP_REPLACE_CALLBACK]: { id?: number; uid?: string | number };
    [GameEvent.CHAT_FAST_SEND]: FastPhrase;
    [GameEvent.DEPLOY_REPLACE_CALLBACK]: DeployChoice;
    [GameEvent.HEROGASHAPON_PLAY_TWEEN]: AwardEntry[];
    [GameEvent.HEROUPGRAGE_PLAY_TWEEN]: { hid: number };
    [GameEvent.HEROBREAK_PLAY_TWEEN]: HeroSnapshot;
    [GameEvent.HEROBDEGREE_PLAY_TWEEN]: { adv?: number };
    [GameEvent.EQUIP_UP_CALLBACK]: { pos: number[] };
    [GameEvent.MODULE_PADDATTRIDX]: { idx: number };
    [GameEvent.MODULE_BADDATTRIDX]: { idx: number };
    [GameEvent.WELFARE_OPEN_CALLBACK]: { id: number };
    [GameEvent.MODULE_STUDY]: StudyReply;
    [GameEvent.LEGIONWAR_DELETE_PLAYER]: { id: number };
    [GameEvent.LEGIONWAR_DELETE_ENEMY]: { id: number };
    [GameEvent.LEGIONWAR_DESTORY_BUILD]: { id: number };
    [GameEvent.GUNFIGHT_DELETE_EVENT]: { uid: string };
    [GameEvent.GUNFIGHT_DESTORY_BUILD]: { id: number };
    [GameEvent.CHOOSE_EUIPE]: { uid: string | number };
    [GameEvent.SCRATCHCARD_PLAYTWEEN]: { num: number };
    [GameEvent.USE_ITEM_SUCCESS]: { useId: number };
    [GameEvent.JIGSAW]: { indexArr: number[] };
    [GameEvent.MATRIX_MOVE]: MatrixMove;
    [GameEvent.RICHSTAR_PLAY]: StarPlay;
    [GameEvent.COMBINEDRAW_PLAY]: { index: number };
    [GameEvent.PROMOTE_DRAW_PLAY]: { targetIndex: number };
  }
}
