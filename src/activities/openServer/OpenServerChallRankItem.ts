import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Label } from '../../engine/text/Label.ts';
import { IconPlace } from '../../ui/icons/IconPlace.ts';
import type { ChallengeRank } from './OpenServerChallengeModel.ts';

const HERO = 2;
const UNIT = { width: 66, height: 70, iconScale: 0.6 };
/** Above the picture: its corners say more of the hero. */
const SLOT = { y: -21, width: UNIT.width, textAlign: 'center', size: 18, bold: true, textColor: 0xffdc94, touchEnabled: false } as const;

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
    this.labCostTime.text = DateUtils.getFormatBySecond11(t, '.');
    this.labPower.text = BigNumUtils.format(s);
    this.grpZrList.removeChildren();
    for (const [place, { n: name = '', ic = '', q = 1, lv, s: star, a: adv, awk }] of Object.entries(ph)) {
      const unit = this.grpZrList.addChild(Object.assign(new IconPlace(), UNIT));
      unit.show({ itemData: { id: 1, name, icon: ic, type: HERO, quality: q }, isClick: false, extra: { lv, star, adv, break: awk } });
      unit.addChild(Object.assign(new Label(String(slotOf(Number(place)))), SLOT));
    }
  }
}

/** As players count them: the second place of a formation is the commander's. */
const slotOf = (place: number) => (place > 2 ? place - 1 : place);
