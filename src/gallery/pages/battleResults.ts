/*
 * Plays the idle battle for a while under held time, then opens one view over it, chosen by the
 * view parameter, with the winning one as default. The player's data and the award are filled in
 * before the battle starts. After that, time moves on only through play, so the page stops at the
 * wanted moment.
 */
import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { BattleMgr } from '../../battle/simulation/BattleMgr.ts';
import { Clock } from '../../core/Clock.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { App } from '../../framework/App.ts';
import { startIdleBattle } from '../idleBattle.ts';
import { startGameData } from '../items.ts';
import { holdTime, wantedMoment } from '../timeline.ts';

const FIGHT_MS = 4000;
/** Long frames, as this takes a while. */
const FRAME_MS = 50;
const BOSS = 29001;

/** What opens over the idle battle: `view=win`, `lose`, `statistics`, `boss` or `clouds`. */
export async function show(page: Group) {
  // Ids up to 100 go to the resources and not to the bag, so the player owns 1000 of resource 2.
  const user = await startGameData({ 2: '1000' });
  Object.assign(user.levels, { idleInfo: { oid: 10, w: 0, ms: [] } });
  page.addComponent(Clock).startTick();
  user.userInfo.parseData({ id: 1, n: '北风', ge: 0, cr: 0, rn: 0 });
  user.levels.currentChallengeAward = [{ k: 2, v: '3000' }, { k: 1001, v: '5' }, { k: 1011, v: '2' }];
  user.levels.chapterBeforeWin = TableReader.row('dragon_base', 9);
  BattleRaid.addRaid(page);
  const play = holdTime(FRAME_MS);
  startIdleBattle();
  await play(FIGHT_MS);
  const battle = BattleMgr.getInst();
  const stat = battle.getBattleStat();
  const view = new URLSearchParams(location.search).get('view') ?? 'win';
  if (view === 'boss') await openView('BossIntrduceView', { heroId: BOSS });
  else if (view === 'clouds') await openView('CloudView');
  else await openView(view === 'win' ? 'BattleResultWinView' : 'BattleResultLoseView', stat);
  await play(100);
  // The choice above opens the losing view for statistics too, so it is there to hand on its
  // resultInfo.
  if (view === 'statistics') {
    const { BattleStatisticsView } = await import('../../battle/presentation/results/BattleStatisticsView.ts');
    const { BattleResultLoseView } = await import('../../battle/presentation/results/BattleResultLoseView.ts');
    const { resultInfo } = App.ViewMgr.getOpenView(BattleResultLoseView) as unknown as { resultInfo: object };
    App.ViewMgr.open(BattleStatisticsView, { resultInfo, battleResNpcDatas: battle.pasArray.getHeroUnits().map((hero) => {
      const { id, pos, ic, quality } = hero.getInfo();
      return { id, ic, quality, idAddPos: `${id}_${pos}` };
    }) });
  }
  // The moment counts from here, after the battle and the opening of the view. Without one it is
  // 700 ms, while a moment of 0 is kept.
  await play(wantedMoment() ?? 700);
}
