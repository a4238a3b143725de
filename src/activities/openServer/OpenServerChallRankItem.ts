import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { IconPlace } from '../../ui/icons/IconPlace.ts';
import type { ChallengeRank } from './OpenServerChallengeModel.ts';

const HERO = 2;
const UNIT = { width: 66, height: 70, iconScale: 0.6 };

export interface OpenServerChallRankItem extends Skins.OpenServerChallRankItemSkin {}

/** Somebody who has beaten the boss: when, and with whom. */
export class OpenServerChallRankItem extends ListRow<ChallengeRank | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { r, n, icon, t, s, ph } = this.data;
    this.head.init(TableReader.row('skin_base', icon)?.picture);
    this.labRank.text = r;
    this.labName.text = n;
    this.labCostTime.text = dateOf(t);
    this.labPower.text = BigNumUtils.format(s);
    this.grpZrList.removeChildren();
    // by position
    for (const { n: name = '', ic = '', q = 1, lv, s: star, a: adv, awk } of Object.values(ph)) {
      const unit = this.grpZrList.addChild(Object.assign(new IconPlace(), UNIT));
      unit.show({ itemData: { id: 1, name, icon: ic, type: HERO, quality: q }, isClick: false, extra: { lv, star, adv, break: awk } });
    }
  }
}

function dateOf(time: number) {
  const date = new Date(time);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('.');
}
