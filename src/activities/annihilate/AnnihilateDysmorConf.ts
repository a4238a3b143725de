import type { IActBuildConf } from '../framework/activityRegistry.ts';
import { AnnihilateDysmorModel } from './AnnihilateDysmorModel.ts';

export class AnnihilateDysmorConf implements IActBuildConf {
  static readonly openAcId = 10021;
  readonly activityId = AnnihilateDysmorConf.openAcId;

  static createModel() {
    return new AnnihilateDysmorModel();
  }

  enterView() {
    return 'AnnihilateDysmorMainView' as const;
  }
}
