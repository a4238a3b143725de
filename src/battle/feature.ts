/*
 * Connects the battle to the rest of the game through exported tables of functions: services to
 * ask for, views to open, data to read, and a tick that drives the battle's transmission. `holds`
 * reports what kind of fight currently has the player, reading the playback, the scene and the
 * battle in that order. Importing `gameHost.ts` also sets the battle's host as a side effect.
 */
import type { Hold } from '../core/attention.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { App } from '../framework/App.ts';
import { FlutterTextProcessor } from './presentation/effects/FlutterTextProcessor.ts';
import { ReportPlayer } from './presentation/reports/playback/ReportPlayer.ts';
import { SkillRenderManager } from './presentation/skills/SkillRenderManager.ts';
import { StoryRaid } from './presentation/stage/StoryRaid.ts';
import { World } from './presentation/World.ts';
import { AirdropConfig } from './simulation/airdrops/AirdropConfig.ts';
import { BattleLog } from './simulation/BattleLog.ts';
import { BattleMgr } from './simulation/BattleMgr.ts';
import { FightInit } from './simulation/FightInit.ts';
import './gameHost.ts';
import { CharacterSkill } from './simulation/lead/CharacterSkill.ts';
import { SkillConfig } from './simulation/skills/SkillConfig.ts';
import { BossIntrduceView } from './presentation/results/BossIntrduceView.ts';
import { BattleResultLoseView } from './presentation/results/BattleResultLoseView.ts';
import { BattleResultWinView } from './presentation/results/BattleResultWinView.ts';
import { CloudView } from './presentation/stage/CloudView.ts';
import { ReportPlayerView } from './presentation/reports/screen/ReportPlayerView.ts';

/**
 * The entries are functions, so an instance is fetched when a service is asked for and not while
 * this module loads. `storyRaid` hands out the class itself.
 */
export const offers = {
  battle: () => BattleMgr.getInst(),
  skillConfig: () => SkillConfig.getInstance(),
  world: () => World.instance,
  skillRender: () => SkillRenderManager.getInst(),
  flutterText: () => FlutterTextProcessor.getInst(),
  storyRaid: () => StoryRaid,
  reportPlayer: () => ReportPlayer.getInst(),
};
/** The wave that is fought, while the player stands on their battlefield; elsewhere a played back fight that they have left and that goes on. */
export const holds = (): Hold | undefined => {
  // Playback is asked first, so a report that plays counts as a fight in whatever scene the player
  // is, even if the idle battle has a boss wave.
  if (services.reportPlayer.playingState) return 'fight';
  if (App.SceneMgr.getCurrScene() !== SceneId.IDLE) return undefined;
  // A boss wave counts as 'boss' once its preload has succeeded and while the player has not lost
  // here; until then it is an ordinary 'fight'.
  const isAwed = services.battle.isPreLoadSuccess() && services.battle.isBossBattle() && !services.idle.hasLostHere;
  return isAwed ? 'boss' : 'fight';
};
export const tick = (ms: number) => services.battle.updateTransMission(ms);
/**
 * Views imported above are wrapped in an object shaped like a module, so a caller can handle them
 * like the dynamic imports. They need no further loading when they open.
 */
export const views = {
  BattleStatisticsView: () => import('./presentation/results/BattleStatisticsView.ts'),
  BossIntrduceView: () => ({ BossIntrduceView }),
  BattleResultLoseView: () => ({ BattleResultLoseView }),
  BattleResultWinView: () => ({ BattleResultWinView }),
  CloudView: () => ({ CloudView }),
  CommonWarReportLoseView: () => import('./presentation/reports/results/CommonWarReportLoseView.ts'),
  CommonWarReportView: () => import('./presentation/reports/results/CommonWarReportView.ts'),
  ReportPlayerView: () => ({ ReportPlayerView }),
};
export const readTables = {
  fight: () => FightInit.load(),
  skills: () => SkillConfig.getInstance(),
  battleTexts: () => BattleLog.load(),
  leadSkills: () => CharacterSkill.getInst().load(),
  airdrops: () => AirdropConfig.load(),
};
