import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { QualityColor } from '../../core/values/QualityColor.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { ArenaFightRecord } from './ArenaInfo.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';

const Text = { none: 9325, unchanged: 1692, place: 1698 } as const;
const Mark = { won: 'jjc_fonts_sl_png', lost: 'jjc_fonts_sb_png' };
const Banner = {
  attack: { won: 'jjc_fonts_jgsl_png', lost: 'jjc_fonts_jgsb_png' }, defence: { won: 'jjc_fonts_fssl_png', lost: 'jjc_fonts_fssb_png' },
};
const Arrow = { up: 'jjc_img_jts_png', down: 'jjc_img_jtj_png' };

const headOf = (skin: number) => TableReader.row('skin_base', skin)?.picture;

export interface ArenaRecordView extends Skins.ArenaRecordSkin {}

/** Whom the player has challenged, and who has challenged them. */
@UIDef(['skins.ArenaRecordSkin', 'skins.ArenaRecItemSkin'], Layer.UI_Popup_Top)
export class ArenaRecordView extends PopupView {
  #list!: ListBind<ArenaRecItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.content.addComponent(ListBind).initialize({
      render: ArenaRecItemRenderer, renderSkin: 'skins.ArenaRecItemSkin', layout: new VerticalLayout({ gap: 3 }), waits: true, nothing: [this.hint],
    });
    this.hint.show(i18n(Text.none));
  }

  override open(): void {
    super.open();
    void this.#load();
  }

  async #load() {
    const records = await ArenaViewModel.getInst().getRankRecord();
    if (this.stage) this.#list.setListData([...records]);
  }
}

interface ArenaRecItemRenderer extends Skins.ArenaRecItemSkin {}

class ArenaRecItemRenderer extends ListRow<ArenaFightRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lbRank.text = i18n(Text.place);
    this.btnReplay.addComponent(Click).trigger = () => ArenaViewModel.getInst().watchRecord(this.data.uuid, 'ArenaRecordView');
  }

  protected override dataChanged(): void {
    const { ai, ah, an, dh, nh, dn, w, ar, time } = this.data;
    this.headAtk.init(headOf(ah));
    this.labAtk.text = an;
    this.headDef.init(dh ? headOf(dh) : nh);
    this.labDef.text = dn;
    const isAttack = ai === user.userInfo.userId;
    const hasWon = isAttack === Boolean(w);
    const own = isAttack ? this.imgAtkFlag : this.imgDefFlag;
    this.imgAtkFlag.visible = this.imgDefFlag.visible = false;
    Object.assign(own, { visible: true, source: hasWon ? Mark.won : Mark.lost });
    this.imgFlag.source = Banner[isAttack ? 'attack' : 'defence'][hasWon ? 'won' : 'lost'];
    this.labDate.text = DateUtils.formatByType(time);
    this.#showChange(hasWon ? ar : -ar);
  }

  #showChange(change: number) {
    this.imgArrow.visible = change !== 0;
    if (!change) {
      Object.assign(this.labChange, { text: i18n(Text.unchanged), textColor: TextColor.WHITE });
      return;
    }
    const isUp = change > 0;
    this.imgArrow.source = isUp ? Arrow.up : Arrow.down;
    Object.assign(this.labChange, { text: isUp ? `+${change}` : String(change), textColor: isUp ? QualityColor.GREEN : TextColor.RED });
  }
}
