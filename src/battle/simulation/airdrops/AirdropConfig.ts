import { TableReader } from '../../../core/tables/TableReader.ts';

const rewards = () => TableReader.getConfig().airdrop_triggerrewards;

/** The tables of the airdrops. */
export class AirdropConfig {
  static triggerNum = 0;
  private static readonly descriptions = new Map<number, string>();

  static load() {
    this.triggerNum = Math.trunc(Number(TableReader.getInit('airdrop_init').triggerNum));
    this.descriptions.clear();
  }

  static getReward(id: number) {
    return rewards()?.get(id);
  }

  static getBuffDesc(id: number) {
    let text = this.descriptions.get(id);
    if (text === undefined) this.descriptions.set(id, (text = rewards()?.get(id)?.desc as string));
    return text;
  }

  static getBuffIcon(id: number): string {
    return rewards()?.get(id)?.icon ?? '';
  }

  static getBuffScript(id: number): string {
    return rewards()?.get(id)?.script ?? '';
  }

  /** A question with its right and its wrong answer. */
  static getQuestions(id: number): { q: string; t: string; f: string } | undefined {
    const row = TableReader.row('airdrop_questions', id);
    return row && { q: row.question, t: row.true, f: row.false };
  }
}
