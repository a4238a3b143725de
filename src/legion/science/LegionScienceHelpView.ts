import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionViewModel } from '../LegionViewModel.ts';
import type { LegionHelpRecord } from './LegionScienceRecord.ts';
import { LegionScienceViewModel } from './LegionScienceViewModel.ts';

const Text = { help: 1402, left: 1409, level: 1418, none: 1429, studying: 1430, helped: 1431, helpAll: 1922 } as const;
const GAP = 5;

export interface LegionScienceHelpView extends Skins.LegionScienceHelpSkin {}

/** Comrades whose research the player can speed up. */
@UIDef(['skins.LegionScienceHelpSkin', 'skins.LegionScienceHelpRendererSkin'], Layer.UI_Popup_Top)
export class LegionScienceHelpView extends PopupView {
  readonly #science = LegionScienceViewModel.getInst();
  #list!: ListBind<LegionScienceHelpRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionScienceHelpRenderer, renderSkin: 'skins.LegionScienceHelpRendererSkin', arrowShow: true, layout: new VerticalLayout({ gap: GAP }),
      waits: true, nothing: [this.labEmpty],
    });
    this.labEmpty.text = i18n(Text.none);
    Object.assign(this.btnHelpAll, { label: i18n(Text.helpAll), onclick: () => user.legionScience.helpFriSpeedScienstudy() });
    this.btnHelpAll.addComponent(Reddot).listener = () => this.#science.isCanHelpStudyScinRed;
  }

  override open(): void {
    super.open();
    void user.legionScience.loadCanHelpScienList();
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#science.scienHelpDatas);
  }

  @observer protected updateLeft(): void {
    const most = Number(LegionConfig.getInitValue('techgive'));
    this.labLeft.textFlow = tr2(i18n(Text.left, `${most - this.#science.scienHelpSumNum}/${most}`));
  }
}

interface LegionScienceHelpRenderer extends Skins.LegionScienceHelpRendererSkin {}

class LegionScienceHelpRenderer extends ListRow<LegionHelpRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    Object.assign(this.btnHelp, { label: i18n(Text.help), onclick: () => user.legionScience.helpFriSpeedScienstudy(this.data.hid) });
    this.btnHelp.addComponent(Reddot).listener = () =>
      this.data && !this.data.b && LegionScienceViewModel.getInst().judeCanHelpStudyScien(this.data.hn);
  }

  protected override dataChanged(): void {
    const { i, aid, n, lv, sid, hn, b } = this.data;
    const most = Number(LegionConfig.getInitValue('techhelp'));
    this.player.init(i ? AvatarUtils.getAvatarHead(i) : '', LegionViewModel.getInst().getLegionVoByAid(aid)?.lv ?? 0);
    this.labName.text = n;
    this.labLv.text = i18n(Text.level, lv);
    this.labScience.text = LegionConfig.getLegionskillConfById(sid)?.name ?? '';
    this.labDesc.text = i18n(Text.studying);
    this.labCount.textFlow = tr2(`<font color='${hn >= most ? TextColor._RED : TextColor._WHITE}'>${hn}/${most}</font>`);
    this.btnHelp.visible = !b;
    this.labHelped.text = b ? i18n(Text.helped) : '';
    this.btnHelp.getComponent(Reddot)?.redUpdate();
  }
}
