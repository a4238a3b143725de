import { TableReader } from '../tables/TableReader.ts';

/** When a system opens. */
export interface SystemRow {
  id: number;
  name?: string;
  /** The pass level that it needs; 0: none. */
  paper: number;
  /** The server's open day that it needs; below 1: none. */
  time: number;
  /** From this pass level on it shows, though it is locked; below 0: never. */
  papersee: number;
  /** The VIP level that opens it whatever else; 0: none. */
  vip: number;
  /** -1: no pop-up tells of its opening. */
  sysanimation: number;
  /** 1: each visit takes its red mark off. */
  daily: number;
  crossrule: string;
  systemicon?: string;
  location?: number;
  /** What it is good for, in a few words: told when it opens. */
  about?: string;
}

export const OpenConfig = {
  getInitValue: (name: keyof Tables['open_init']) => TableReader.getInit('open_init')[name],
  getOpenConfig: (id: number): SystemRow | undefined => TableReader.row('open_system', id),
  getOpenCrossruleConfig: (id: number) => TableReader.row('open_crossrule', id),
};
