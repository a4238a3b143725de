import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { onReset } from '../../engine/reset.ts';

type Barrier = Tables['bravetrial_barrier'];
type Fatigue = Tables['bravetrial_fatigue'];

const MINUTE = 60_000;
const LAST = -1;

/** The tables of the trials. */
export class BraveTrialsConfig {
  static _initData: Record<string, string> = {};
  /** Milliseconds of a period of income. */
  static updateProfitTime = 0;
  /** Its minutes as texts name them: "a minute", "5 minutes". */
  static showOutputIncome = '';
  static _fatigue: Fatigue[] = [];

  static load(): void {
    BraveTrialsConfig._initData = TableReader.getInit('bravetrial_init');
    const { outputIncome } = BraveTrialsConfig._initData;
    BraveTrialsConfig.updateProfitTime = Number(outputIncome) * MINUTE;
    BraveTrialsConfig.showOutputIncome = outputIncome === '1' ? '' : outputIncome;
    BraveTrialsConfig._fatigue = TableReader.rows('bravetrial_fatigue');
  }

  static getInit = () => BraveTrialsConfig._initData;
  static getBarrierLevelData = (barrier: number): Barrier | undefined => TableReader.row('bravetrial_barrier', barrier);
  /** From the top there is no way on. */
  static isTop = (barrier: number): boolean => BraveTrialsConfig.getBarrierLevelData(barrier)?.nextid === LAST;
  static getPassRewards = () => TableReader.table('bravetrial_passrewards');

  static get fatigueData(): Fatigue[] {
    return BraveTrialsConfig._fatigue;
  }

  static getFatigueValueData(fatigue: number): Fatigue | undefined {
    return BraveTrialsConfig._fatigue.find(({ region }) => {
      const [least, most] = region.split(',').map(Number);
      return least <= fatigue && fatigue <= most;
    });
  }

  /** What the next quick income costs while so many can still be bought; past the list's end, its last price. */
  static getQuickCostData(left: number): KeyValue {
    const { quickNum, quickCost } = BraveTrialsConfig._initData;
    const total = Number(user.userVip.currentVipConfig?.moptime ?? 0) + Number(quickNum);
    const prices = quickCost.replaceAll(';', '').split('|').map((entry) => entry.split(','));
    const [, price] = prices.find(([ordinal]) => Number(ordinal) === total - left + 1) ?? prices.at(-1)!;
    return keyValues.toPair(price);
  }
}

onReset(() => {
  Object.assign(BraveTrialsConfig, { _initData: {}, updateProfitTime: 0, showOutputIncome: '', _fatigue: [] });
});
