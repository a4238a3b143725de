import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import type { LegionWarRankRecord } from '../LegionWarRecord.ts';

const NO_RANK = 1523;
/** Those have a number of their own. */
const FIRST = 3;
const GAIN = { restMs: 1500, fadeMs: 300 } as const;

export interface LegionWarSceneRankItem extends Skins.LegionWarSceneRankItemSkin {}

/** A member's score beside the land. The player's own row is there before they have any, and tells what each deed adds. */
export class LegionWarSceneRankItem extends ListRow<{ isMe: boolean; dataVo: LegionWarRankRecord | undefined }> {
  #score: number | undefined;
  /** What has come since the last pause. */
  #gain = 0;

  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneRankItemSkin';
    this.gainTxt.alpha = 0;
  }

  protected override dataChanged(): void {
    const { isMe, dataVo } = this.data;
    const { r = 0, n = '', p } = dataVo ?? {};
    const isFirst = r >= 1 && r <= FIRST;
    this.nameTxt.text = isMe ? user.userInfo.name : n;
    this.scoreTxt.text = BigNumUtils.format(p || 0);
    this.rankBit.visible = isFirst;
    this.rankBit.text = isFirst ? String(r) : '';
    this.rankTxt.visible = !isFirst;
    this.rankTxt.text = r || i18n(NO_RANK);
    if (isMe && dataVo) this.#showGain(Number(p || 0));
  }

  #showGain(score: number) {
    const gain = score - (this.#score ?? score);
    this.#score = score;
    if (gain <= 0) return;
    this.#gain += gain;
    this.gainTxt.text = `+${this.#gain}`;
    stopTweens(this.gainTxt);
    tween(this.gainTxt).set({ alpha: 1 }).wait(GAIN.restMs).to({ alpha: 0 }, GAIN.fadeMs).call(() => {
      this.#gain = 0;
    });
  }
}
