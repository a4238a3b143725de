import { i18n, tr1 } from '../../core/i18n.ts';
import type { Label } from '../../engine/text/Label.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';

const Text = { score: 8403, unranked: 8404 } as const;
const COLOUR = { ranked: 0xfecb00, unranked: 0xff2525 };

/** The player's score and rank. */
export function showStanding({ labScore, labRank }: { labScore: Label; labRank: Label }): void {
  const { curScore, record } = RiddleViewModel.getInst();
  labScore.textFlow = tr1(Text.score, curScore);
  labRank.text = record?.r || i18n(Text.unranked);
  labRank.textColor = record?.r ? COLOUR.ranked : COLOUR.unranked;
}
