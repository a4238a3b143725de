import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import type { CommIconContainer } from '../../../ui/icons/CommIconContainer.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ForbidAreaConfig } from '../ForbidAreaConfig.ts';

const Text = { title: 2774, power: 2811 } as const;
const HERO = 2;
const PITCH = { width: 100, gap: 25 };
const ICON_HEIGHT = 138;

export interface ForBidEmyTroopView extends Skins.ForBidEmyTroopSkin {}

/** Who waits at a stage. */
@UIDef('skins.ForBidEmyTroopSkin', 'UI_Popup_Top')
export class ForBidEmyTroopView extends PopupView {
  override open(stage?: number): void {
    super.open();
    if (!stage) return;
    this.setTitle(i18n(Text.title, stage));
    this.labEmyPower.text = i18n(Text.power, BigNumUtils.format(ForbidAreaConfig.getForbidBarreConfById(stage)?.power ?? 0));
    const { ws = {} } = user.forbidArea.emBattleInfo[stage] ?? {};
    this.#show(this.grp1, [1, 2, 3].flatMap((position) => ws[position] ?? []));
    this.#show(this.grp2, [4, 5, 6].flatMap((position) => ws[position] ?? []));
  }

  override close(): void {
    super.close();
    this.grp1.clear();
    this.grp2.clear();
  }

  #show(row: CommIconContainer, units: readonly { n: string; ic: string; q: number }[]) {
    row.clear();
    for (const { n: name, ic: icon, q: quality } of units) {
      row.push(CommIcon.create({ itemData: { id: 1, name, icon, type: HERO, quality } as never, isBottom: true, isClick: false }));
    }
    row.combineDrawCall(PITCH.width, PITCH.gap);
    row.size(Math.max(0, units.length * (PITCH.width + PITCH.gap) - PITCH.gap), ICON_HEIGHT);
  }
}
