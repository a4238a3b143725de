import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { GunFightRankType } from '../GunFightDefine.ts';
import type { GunFightRankRecord } from '../GunFightRecord.ts';

const Text = { kills: 3248, score: 3249 } as const;
const NAME = { comrade: 0x6ce2f4, enemy: 0xf33737 } as const;

/** With the server that they come from. */
export const fullName = ({ svrn, n }: GunFightRankRecord) => (svrn ? `${svrn}.${n}` : n);

export interface GunFightSceneRankItem extends Skins.GunFightSceneRankItemSkin {}

/** One of the best, beside the map. */
export class GunFightSceneRankItem extends ListRow<{ type: number; dataVo: GunFightRankRecord } | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.GunFightSceneRankItemSkin';
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { type, dataVo } = data;
    const { c, v = 0, aid } = dataVo;
    this.nameTxt.text = fullName(dataVo);
    this.nameTxt.textColor = c === user.gunFight.bc ? NAME.comrade : NAME.enemy;
    this.valueTxt.text = type === GunFightRankType.KILL ? i18n(Text.kills, v) : i18n(Text.score, BigNumUtils.format(v));
    this.bgImg.visible = aid === user.userInfo.userId;
  }
}
