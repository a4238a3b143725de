import { i18n, tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { escapeMarkup, type TextFlow } from '../../engine/text/markup.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import type { CommRankData } from '../../ui/screen/CommRankRow.ts';
import { MedalRankRow } from './MedalRankRow.ts';

const Text = { line: 212, server: 2514 } as const;

/** Somebody in a ranking of several servers, and their own one. */
export class ServerRankRow extends MedalRankRow {
  protected override aboutOf(server: string): TextFlow {
    return tr1(Text.line, i18n(Text.server), TextColor._YELLOW_LIGHT, escapeMarkup(server || user.server.serverSa));
  }
}

/** A place in such a ranking, and its value in words. */
export const serverRank = ({ r, n, icon, srv }: RankEntry, value: string): CommRankData =>
  ({ rank: r, name: n, value, guild: srv, head: icon ? AvatarUtils.getAvatarHead(icon) : undefined });
