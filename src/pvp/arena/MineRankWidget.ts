import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { byTheWay } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { markup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import { timesOf } from '../../ui/icons/CommIcon.ts';

const Text = { count: 1682, title: 1683, comesBack: 1913 } as const;
const CLOCK = 1;
const LIT = '#ffd45f';

export interface MineRankWidget extends Skins.ArenaMineRankSkin {}

/** The player's own place, what it pays, and the fights that are left. */
export class MineRankWidget extends BaseWidget {
  init(): void {
    this.labTip.text = i18n(Text.title);
    this.btnAdd.addComponent(Click).trigger = () => openView('ArenaPurchaseView');
  }

  updateData(rank: number, most: number, left: number, awards: readonly KeyValue[]): void {
    this.labRank.text = rank;
    this.labCount.textFlow = markup.parse(`${i18n(Text.count)}<font color='${LIT}'>${left}/${most}</font>`);
    for (const [i, line] of [this.award1, this.award2, this.award3].entries()) {
      const award = awards[i];
      line.visible = line.inLayout = award !== undefined;
      if (!award) continue;
      const item = ItemConfig.getData(award.k);
      line.icon = item?.icon ?? '';
      line.setText(timesOf(item, award.v) || BigNumUtils.format(award.v));
    }
  }

  /** Asks for the next fight when it should have come back. */
  updateTime(ms: number, most: number, left: number): void {
    const isOver = ms < 1;
    if (isOver && left < most) byTheWay(() => user.arena.refreshChallenge());
    this.labTime.visible = left < most;
    this.labTime.textFlow = tr1(Text.comesBack, DateUtils.formatByType(isOver ? 0 : ms, CLOCK));
  }
}
