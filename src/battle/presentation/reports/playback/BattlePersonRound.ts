/*
 * Plays the turn of one unit: its `bes` effects, then its actions through a queue of their own,
 * then its `ees`. Each action is told whether another follows, so of three the first two get true.
 */
import { FightInit } from '../../../simulation/FightInit.ts';
import type { PersonalRoundVo } from '../FightReport.ts';
import { AsyncBlockingQueue } from './AsyncBlockingQueue.ts';
import { BattleAction } from './BattleAction.ts';
import { IReportRound } from './IReportRound.ts';

/** A unit's turn: all its actions, and a breath after them. */
export class BattlePersonRound extends IReportRound<PersonalRoundVo> {
  async play() {
    const { context, data } = this;
    context.processEffects(data.bes);
    const actions = new AsyncBlockingQueue();
    data.as?.forEach((action, i, { length }) => {
      actions.enqueue(new BattleAction(context, action, data.uid).getActionBlock(i < length - 1));
    });
    await actions.block();
    context.processEffects(data.ees);
    if (actions.count) await context.wait(FightInit.runTime2);
  }
}
