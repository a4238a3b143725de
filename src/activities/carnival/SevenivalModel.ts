/*
 * Binds activity 10006 to its own request codes and to its main view by name; `CarnivalModel`
 * supplies the behaviour.
 */
import { activityConf } from '../framework/activityConf.ts';
import { CarnivalModel } from './CarnivalModel.ts';

/** The carnival of seven days. */
export class SevenivalModel extends CarnivalModel {
  protected override readonly codes = { task: 2109, grade: 2110, day: 2112, points: 2113, exchange: 2114, gift: 2147 } as const;
}

export const SevenivalConf = activityConf(10006, SevenivalModel, 'SevenivalMainView');
