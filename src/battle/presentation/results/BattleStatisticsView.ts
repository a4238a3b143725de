import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import type { Container } from '../../../engine/Container.ts';
import { UIDef } from '../../../framework/UIDef.ts';
import { PanelBehavior } from '../../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { BattleMgr, type LastEnemyEntry } from '../../simulation/BattleMgr.ts';
import { BattleStatisticsItemRenderer, type StatisticsRow } from './BattleStatisticsItemRenderer.ts';
import { BattleViewModel, LEAD_KEY, type WaveDamageStat } from './BattleViewModel.ts';

const Text = { title: 185, dealt: 186, taken: 187 } as const;
const WON = 'zjm_fonts_s_png';
const LOST = 'zjm_fonts_b_png';

export interface BattleStatisticsView extends Skins.BattleStatisticsSkin {}

/** Each unit's share of the damage that its side has dealt and taken. */
@UIDef('skins.BattleStatisticsSkin', Layer.UI_Popup_Top)
export class BattleStatisticsView extends PopupView {
  protected override init() {
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.labOutDamage.text = i18n(Text.dealt);
    this.labBearDamage.text = i18n(Text.taken);
  }

  override open(argument: { resultInfo: WaveDamageStat; battleResNpcDatas: readonly LastEnemyEntry[] }) {
    super.open(argument);
    const { resultInfo, battleResNpcDatas } = argument;
    const isWon = resultInfo.state === 'BattleOver';
    const { lastChapter, chapter } = user.levels;
    this.imgOwn.source = isWon ? WON : LOST;
    this.imgEnemy.source = isWon ? LOST : WON;
    this.labOwn.text = user.userInfo.name;
    this.labEnemy.text = (isWon ? lastChapter : chapter).bossname;
    showRows(this.grpOwns, ownRows(resultInfo));
    showRows(this.grpEnemys, enemyRows(resultInfo, battleResNpcDatas));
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

function showRows(group: Container, rows: readonly StatisticsRow[]) {
  group.removeChildren();
  for (const row of rows) {
    const item = new BattleStatisticsItemRenderer();
    group.addChild(item);
    item.updateWarReportData(row);
  }
}
