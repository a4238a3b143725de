import { i18n, tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { escapeMarkup, type TextFlow } from '../../engine/text/markup.ts';
import { MedalRankRow } from './MedalRankRow.ts';

const Text = { line: 212, server: 2514 } as const;

/** Somebody in a ranking of several servers, and his own one. */
export class ServerRankRow extends MedalRankRow {
  protected override aboutOf(server: string): TextFlow {
    return tr1(Text.line, i18n(Text.server), TextColor._YELLOW_LIGHT, escapeMarkup(server || user.server.serverSa));
  }
}
