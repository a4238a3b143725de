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

export const offers = {
  battle: () => BattleMgr.getInst(),
  skillConfig: () => SkillConfig.getInstance(),
  world: () => World.instance,
  skillRender: () => SkillRenderManager.getInst(),
  flutterText: () => FlutterTextProcessor.getInst(),
  storyRaid: () => StoryRaid,
  reportPlayer: () => ReportPlayer.getInst(),
};
export const views = {
  BossIntrduceView: () => import('./presentation/results/BossIntrduceView.ts'),
  BattleResultLoseView: () => import('./presentation/results/BattleResultLoseView.ts'),
  BattleResultWinView: () => import('./presentation/results/BattleResultWinView.ts'),
  CloudView: () => import('./presentation/stage/CloudView.ts'),
  CommonWarReportLoseView: () => import('./presentation/reports/results/CommonWarReportLoseView.ts'),
  CommonWarReportView: () => import('./presentation/reports/results/CommonWarReportView.ts'),
  ReportPlayerView: () => import('./presentation/reports/screen/ReportPlayerView.ts'),
};
export const readTables = {
  fight: () => FightInit.load(),
  skills: () => SkillConfig.getInstance(),
  battleTexts: () => BattleLog.load(),
  leadSkills: () => CharacterSkill.getInst().load(),
  airdrops: () => AirdropConfig.load(),
};
