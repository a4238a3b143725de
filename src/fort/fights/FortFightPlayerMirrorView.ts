import { tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig } from '../FortConfig.ts';
import type { FortFightArgs } from '../FortFightViewModel.ts';
import { FortUtils } from '../FortUtils.ts';
import { showAmount } from '../showAmount.ts';
import { FortFightPop } from './FortFightPop.ts';

const Text = { power: 1008, integral: 2367, forFight: 2368 } as const;
const GAP = { heroes: 6, rewards: 12 };
const REWARD = { size: 22, colour: 0xc3b9a5 };

export interface FortFightPlayerMirrorView extends Skins.FortFightPlayerMirrorSkin {}

/** Another player before their fort. */
@UIDef('skins.FortFightPlayerMirrorSkin', Layer.UI_Main_Top)
export class FortFightPlayerMirrorView extends FortFightPop {
  override open({ id, data }: FortFightArgs): void {
    super.open();
    this.labPower.textFlow = tr1(Text.power, BigNumUtils.format(data.s));
    const integral = FortConfig.getInitValue('enemyFortKillIntegral') ?? '0';
    this.btnChallenge.onclick = () => services.fort.reqChallengePlayer(id, integral);
    const mirror = user.fort.ff?.oe?.[id];
    if (!mirror) return;
    const { n, h, m } = mirror;
    this.grpAnim.show(m);
    showIconRow(this.grpHero, FortUtils.getBattleArrayData(data), { isBottom: true, gap: GAP.heroes });
    this.labName.text = n;
    this.avatar.setHead(AvatarUtils.getAvatarHead(h));
    this.labIntegral.textFlow = tr1(Text.integral, integral);
    const { k, v } = keyValues.toPair(FortConfig.getInitValue('enemyFortChallenge')!);
    const amount = String(v + FortUtils.getEnemyFortAwardAddPercent(data.s));
    showAmount(this.costReward, { ...REWARD, caption: Text.forFight, item: k, amount });
    showIconRow(this.grpReward, FortUtils.getPlayerMirrorWinRewardsData(), { gap: GAP.rewards });
  }

  override close(...given: Parameters<FortFightPop['close']>): void {
    super.close(...given);
    this.grpHero.clear();
    this.grpReward.clear();
    // the next one may have gone before its view opens
    this.labName.text = '';
    this.avatar.setHead();
    this.grpAnim.show();
  }
}
