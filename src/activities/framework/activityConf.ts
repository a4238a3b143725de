import type { ViewName } from '../../core/views.ts';
import type { ActBuildConfClass } from './activityRegistry.ts';
import type { ActModelBase } from './ActModelBase.ts';

interface ModelClass<Model> {
  new (): Model;
  getInst?(): Model;
}

/**
 * An activity in a line: its id, its model, and its screen, if it has one: a window of its own, or a page of the shared
 * window. `export const SupplyConf = activityConf(10065, SupplyModel, 'SupplyView')`.
 */
export const activityConf = <Model extends ActModelBase<any, any>>(
  id: number, Model: ModelClass<Model>, view?: ViewName,
): ActBuildConfClass<Model> => class {
    static readonly openAcId = id;
    readonly activityId = id;

    static createModel() {
      return Model.getInst?.() ?? new Model();
    }

    enterView() {
      return view;
    }
  };
