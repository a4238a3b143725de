import { i18n, tr1 } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import type { BossKiller } from './SpaceTimeModel.ts';

const Text = { line: 212, power: 2377, nobody: 2566 } as const;
const SYSTEM = 55;

export interface SpaceTimeKillerItem extends Skins.SpaceTimeKillerItemSkin {}

/** Who has brought the boss down. */
export class SpaceTimeKillerItem extends ListRow<BossKiller | undefined> {
  /** It stands for itself. */
  override hasData = true;

  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeKillerItemSkin';
    this.noneTxt.text = i18n(Text.nobody);
  }

  protected override dataChanged(): void {
    const { data } = this;
    this.noneTxt.visible = !data;
    for (const part of [this.player, this.timeTxt, this.powerTxt, this.nameTxt]) part.visible = Boolean(data);
    if (!data) return;
    const { aid, sid, sn, n, s, t, i } = data;
    this.powerTxt.textFlow = tr1(Text.line, i18n(Text.power), TextColor._YELLOW_LIGHT, BigNumUtils.format(s));
    this.nameTxt.text = `【${sn}】${n}`;
    this.timeTxt.text = DateUtils.formatByType(t);
    this.player.setHead(AvatarUtils.getAvatarHead(i));
    AvatarUtils.setInfoEnabled(this.player, { tid: aid, tsid: sid, sysId: SYSTEM });
  }
}
