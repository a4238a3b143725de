import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GetArticleView } from '../../ui/items/GetArticleView.ts';

const Text = { placed: 8365, none: 8364 } as const;
const TITLE = 'xykt_fonts_gxhd_png';

/** What a draw has brought, and how many pieces have found their places. */
@UIDef('skins.GetArticleSkin', 'UI_Popup_Top')
export class JigsawGetAwardView extends GetArticleView {
  override open({ ob, resNum }: { ob: AwardEntry[]; resNum: number }): void {
    super.open({ ob, titleImg: TITLE, isSort: true, desc: resNum > 0 ? i18n(Text.placed, resNum) : i18n(Text.none) });
  }
}
