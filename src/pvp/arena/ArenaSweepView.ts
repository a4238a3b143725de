import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { FortUtils } from '../../fort/FortUtils.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { type ArenaOpponent, ArenaViewModel } from './ArenaViewModel.ts';
import { showOpponent } from './opponents.ts';

const Text = { power: 1684, sweep: 1693, sweepAll: 1696, legion: 1697, rank: 1698, left: 1702 } as const;
const Sweep = { once: 1, all: 2 } as const;
const GAP = 6;

export interface ArenaSweepView extends Skins.ArenaSweepSkin {}

/** Somebody who stands below the player: they are beaten without a fight. */
@UIDef('skins.ArenaSweepSkin', Layer.UI_Popup_Top)
export class ArenaSweepView extends PopupView {
  readonly #rules = ArenaViewModel.getInst();
  #opponent: ArenaOpponent | undefined;

  protected override init(): void {
    super.init();
    this.lbGrpTip.text = i18n(Text.legion);
    this.lbPowerTip.text = i18n(Text.power);
    this.lbRankTip.text = i18n(Text.rank);
    this.btnSweep.label = i18n(Text.sweep);
    this.btnOneSweep.label = i18n(Text.sweepAll);
    for (const [button, kind] of [[this.btnSweep, Sweep.once], [this.btnOneSweep, Sweep.all]] as const) {
      button.addComponent(Click).trigger = () => this.#opponent && this.#rules.sweep(kind, this.#opponent.arenaData.r);
    }
  }

  override open(opponent: ArenaOpponent): void {
    super.open(opponent);
    this.#opponent = opponent;
    showOpponent(opponent, { head: this.headPortrait, legion: this.lbGrp, power: this.lbPower, rank: this.lbRank });
    this.lbName.text = opponent.arenaData.n;
    showIconRow(this.grpHeroCamp, FortUtils.getBattleArrayData(opponent.body), { isBottom: true, gap: GAP });
    this.grpAward3.showAwards(keyValues.str2kv(TableReader.getInit('arena_init').victory));
  }

  override close(): void {
    super.close();
    this.#opponent = undefined;
    this.grpHeroCamp.clear();
  }

  @observer protected updateTimes(): void {
    this.labTimes.text = i18n(Text.left, user.arena.challengeCount, this.#rules.fightInitCount);
  }
}
