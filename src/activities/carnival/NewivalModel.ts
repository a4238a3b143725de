/*
 * Binds activity 10054 to its own request codes and to its main view by name; `CarnivalModel`
 * supplies the behaviour.
 */
import { activityConf } from '../framework/activityConf.ts';
import { CarnivalModel } from './CarnivalModel.ts';

/** The carnival of a new server. */
export class NewivalModel extends CarnivalModel {
  protected override readonly codes = { task: 2226, grade: 2227, day: 2229, points: 2230, exchange: 2231, gift: 2232 } as const;
}

export const NewivalConf = activityConf(10054, NewivalModel, 'NewivalMainView');
