import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../../core/values/DateUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { escapeMarkup } from '../../../engine/text/markup.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { openTabs } from '../../../ui/tabs/openTabs.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import '../../flag/LegionFlag.ts';
import { LegionUtils } from '../../LegionUtils.ts';
import { LegionWarScorePage } from '../LegionWarDefine.ts';
import type { LegionWarBattleRecord } from '../LegionWarRecord.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { nameOf } from './nameOf.ts';

const Text = { labelled: 212, power: 2377, won: 2923, lost: 2924, own: 2925, victory: 2926, defeat: 2927 } as const;
const RESULT = { won: 'jtzb_fonts_jgsl_png', lost: 'jtzb_fonts_jgsb_png' } as const;

export interface LegionWarScoreView extends Skins.LegionWarScoreViewSkin {}

/** The wars of a legion: those that it began, and those that came to it. */
@UIDef(['skins.LegionWarScoreViewSkin', 'skins.LegionWarScoreItemSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionWarScoreView extends PopupView {
  readonly #war = LegionWarViewModel.getInst();
  #list!: ListBind<LegionWarScoreItem>;

  protected override init(): void {
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: LegionWarScoreItem, renderSkin: 'skins.LegionWarScoreItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }),
      waits: true, nothing: [this.noneTxt],
    });
  }

  override open({ tgLegId }: { tgLegId: number }): void {
    super.open();
    this.#war.legionWarCheckRecords(tgLegId);
    const onButtonClick = (index: number) => (this.#war.curScorePage = index);
    openTabs(this, this.tabView, this.#war.btnTabDatas.map((tab) => ({ ...tab, onButtonClick })), this.tabView.width);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.tabView.dispose();
  }

  @observer protected updateList(): void {
    const { ars = [], drs = [] } = user.legionWar;
    const rows = [...(this.#war.curScorePage === LegionWarScorePage.PAGE_1 ? ars : drs)];
    this.#list.setListData(rows).startAt(0, this.#war.curScorePage);
  }
}

interface LegionWarScoreItem extends Skins.LegionWarScoreItemSkin {}

class LegionWarScoreItem extends ListRow<LegionWarBattleRecord> {
  protected override dataChanged(): void {
    const { aln, asa, als, alf, dln, dsa, dls, dlf, w, t } = this.data;
    const power = (value: number | string) => tr1(Text.labelled, i18n(Text.power), TextColor._GRAY, BigNumUtils.format(value));
    const [first, second, third] = this.#names().map(escapeMarkup);
    this.descTxt.textFlow = tr1(
      w ? Text.won : Text.lost, TextColor._WHITE, first, TextColor._GRAY, second, TextColor._WHITE, third, TextColor._GRAY, i18n(w ? Text.victory : Text.defeat),
    );
    this.leftNameTxt.text = nameOf(asa, aln);
    this.rightNameTxt.text = nameOf(dsa, dln);
    this.leftFightTxt.textFlow = power(als);
    this.rightFightTxt.textFlow = power(dls);
    this.leftFlag.updateData(LegionUtils.getFlagData(alf));
    this.rightFlag.updateData(LegionUtils.getFlagData(dlf));
    this.resultImg.source = w ? RESULT.won : RESULT.lost;
    this.timeTxt.text = DateUtils.getFormatBySecond11(t, '.');
  }

  /** Who attacked whom, and who it ended well or badly for. The player's legion is "we" on its own pages. */
  #names(): [string, string, string] {
    const { ali, aln, dli, dln } = this.data;
    const { curScorePage, curScoreLid } = LegionWarViewModel.getInst();
    const own = user.legion.lvo?.lid;
    if (curScoreLid === own && curScorePage === LegionWarScorePage.PAGE_1 && ali === own) return [i18n(Text.own), dln, i18n(Text.own)];
    if (curScoreLid === own && curScorePage === LegionWarScorePage.PAGE_2 && dli === own) return [aln, i18n(Text.own), aln];
    return [aln, dln, aln];
  }
}
