import type { NaturalRoundVo } from '../FightReport.ts';
import { AsyncBlockingQueue } from './AsyncBlockingQueue.ts';
import { BattlePersonRound } from './BattlePersonRound.ts';
import { IReportRound } from './IReportRound.ts';

/** A natural round: one unit's turn after another. */
export class ReportRound extends IReportRound<NaturalRoundVo> {
  async play() {
    const { context, data } = this;
    context.processNaturalRound(data);
    context.processEffects(data.bes);
    const turns = new AsyncBlockingQueue();
    data.prl.forEach((turn, i) => {
      turns.enqueue(new BattlePersonRound(context, turn).getRoundBlock(`PersonalRound ${i} ${turn.uid}`));
    });
    await turns.block();
    context.processEffects(data.ees);
  }
}
