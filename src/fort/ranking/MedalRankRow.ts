import { tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { escapeMarkup, type TextFlow } from '../../engine/text/markup.ts';
import { type CommRankData, CommRankRow } from '../../ui/screen/CommRankRow.ts';
import { FortConst } from '../FortConst.ts';

const LEGION = 2384;
const MEDALS = 3;
const MEDAL = { x: 16, verticalCenter: 0, width: 52, height: 52, touchEnabled: false };

/** The first three wear medals, and colours of their own. */
export class MedalRankRow extends CommRankRow {
  readonly #medal = this.addChild(Object.assign(new UiImage(), MEDAL));

  /** The player's own place, below the list. */
  showOwn(place: Omit<CommRankData, 'name' | 'head' | 'isOwn'>): void {
    this.data = { ...place, name: user.userInfo.name, head: user.appearance.headPicture, isOwn: true };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const hasMedal = data.rank > 0 && data.rank <= MEDALS;
    const { color, source } = FortConst.integralRankData[hasMedal ? data.rank as 1 : 4];
    this.#medal.source = hasMedal ? `jt_img_ph${data.rank}_png` : undefined;
    this.labRank.visible = !hasMedal;
    this.labName.textColor = color;
    this.labGuild.textFlow = this.aboutOf(data.guild ?? '');
    if (!data.isOwn) this.imgGround.source = source;
  }

  /** Overridable: where they belong, below their name. */
  protected aboutOf(guild: string): TextFlow {
    return tr1(LEGION, TextColor._YELLOW_LIGHT, escapeMarkup(guild));
  }
}
