import { user } from '../../../core/user.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { BattleMgr, type LastEnemyEntry } from '../../simulation/BattleMgr.ts';
import type { StatisticsRow } from './BattleStatisticsItemRenderer.ts';
import { BattleViewModel, LEAD_KEY, type WaveDamageStat } from './BattleViewModel.ts';
import { StatisticsView } from './StatisticsView.ts';

/** What each unit has done in the last wave of the campaign. */
@UIDef('skins.BattleStatisticsSkin', Layer.UI_Popup_Top)
export class BattleStatisticsView extends StatisticsView {
  override open(argument: { resultInfo: WaveDamageStat; battleResNpcDatas: readonly LastEnemyEntry[] }) {
    super.open(argument);
    const { resultInfo, battleResNpcDatas } = argument;
    const isWon = resultInfo.state === 'BattleOver';
    const { lastChapter, chapter } = user.levels;
    this.showSides(
      isWon,
      { name: user.userInfo.name, rows: ownRows(resultInfo) },
      { name: (isWon ? lastChapter : chapter).bossname, rows: enemyRows(resultInfo, battleResNpcDatas) },
    );
  }
}

function ownRows({ act_dmg, act_defDmg }: WaveDamageStat): StatisticsRow[] {
  const model = BattleViewModel.getInstance();
  const dealt = model.dealActDmgHurtPerById(act_dmg);
  const taken = model.dealActDefDmgPerById(act_defDmg);
  const heroes = BattleMgr.getInst().actArray.getHeroUnits().map((hero) => {
    const { id, pos, ic, quality: qa } = hero.getInfo();
    return { ic, qa, key: `${id}_${pos}` };
  });
  return [{ ic: user.appearance.headPicture, qa: 0, key: LEAD_KEY }, ...heroes]
    .map(({ key, ...unit }) => ({ ...unit, dp: dealt[key] ?? 0, bp: taken[key] ?? 0 }));
}

function enemyRows({ pas_dmg, pas_defDmg }: WaveDamageStat, enemies: readonly LastEnemyEntry[]): StatisticsRow[] {
  const model = BattleViewModel.getInstance();
  const dealt = model.dealPassDmgPerById(pas_dmg, enemies);
  const taken = model.dealPassDefDmgPerById(pas_defDmg, enemies);
  return enemies.map(({ ic, quality: qa, idAddPos: key }) => ({ ic, qa, dp: dealt[key], bp: taken[key] }));
}
