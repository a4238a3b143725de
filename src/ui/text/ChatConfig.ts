import { TableReader } from '../../core/tables/TableReader.ts';

/** The emoji of chat lines, by their names of two characters. */
export const ChatConfig = {
  getEmojiSource(name: string): string {
    const rows = (TableReader.getConfig().chat_emoj?.values() ?? []) as Iterable<{ name_chi: string; imgname: string }>;
    for (const row of rows) if (row.name_chi === name) return row.imgname;
    return '';
  },
};
