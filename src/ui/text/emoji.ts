import { TableReader } from '../../core/tables/TableReader.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';

/** The code of an emoji in a text: its name of two characters. */
const CODE = /@([\u4e00-\u9fa5]{2})@/g;

export const emoji = {
  /** The picture of an emoji; nothing when there is none of that name. */
  getSource: (name: string): string => TableReader.rows('chat_emoj').find((row) => row.name_chi === name)?.imgname ?? '',
};

/** What a player wrote, for a `RichText`: only emoji become pictures, all else shows as it was typed. */
export function escapeChat(text: string): string {
  let plainFrom = 0;
  let safe = '';
  for (const match of text.matchAll(CODE)) {
    if (!emoji.getSource(match[1])) continue;
    safe += escapeCodes(text.slice(plainFrom, match.index)) + match[0];
    plainFrom = match.index + match[0].length;
  }
  return safe + escapeCodes(text.slice(plainFrom));
}

/** A name or a value within a chat line: none of it is markup. */
export const escapeCodes = (text: unknown): string => escapeMarkup(String(text ?? '')).replaceAll('@', '&commat;');
