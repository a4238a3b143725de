/*
 * Lists recent fights under two tabs. Choosing a tab asks the view model for the records of its
 * scope, and the observer fills the list from user.gunFight, so rows appear from whatever is
 * stored there and are replaced when the answer changes it. Each row turns its record round so
 * that the player's camp is shown first.
 */
import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { openTabs } from '../../../ui/tabs/openTabs.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { GunFightRecordScope } from '../GunFightDefine.ts';
import type { GunFightBattleRecord, GunFightSide } from '../GunFightRecord.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

const NONE = 2958;

export interface GunFightReportView extends Skins.GunFightReportViewSkin {}

/** The last fights on the lanes: all, or the player's own. */
@UIDef(['skins.GunFightReportViewSkin', 'skins.GunFightReportItemSkin'], Layer.UI_Popup_Top)
export class GunFightReportView extends PopupView {
  readonly #war = GunFightViewModel.getInst();
  #list!: ListBind<GunFightReportItem>;

  protected override init(): void {
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: GunFightReportItem, renderSkin: 'skins.GunFightReportItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }),
      waits: true, nothing: [this.noneTxt],
    });
    this.noneTxt.show(i18n(NONE));
  }

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    // Set before openTabs, so that the check is in place for the tab which that call opens.
    this.tabView.checkSuccess = (tab) => this.checkChangeView(tab);
    openTabs(this, this.tabView, this.#war.reportTabDatas, this.tabView.width, index);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.tabView.dispose();
  }

  /**
   * Used as the tab bar's check, but it refuses no tab: its work is to request the records and to
   * put the list back to its top.
   */
  checkChangeView(tab: number): boolean {
    this.#war.gunFightRecord(tab === 0 ? GunFightRecordScope.ALL : GunFightRecordScope.PERSONAL);
    this.#list.itemList.scrollToTop();
    return true;
  }

  @observer protected updateList(): void {
    // Until records have come both lists count as empty, so the list is given an empty array and
    // not undefined.
    const { acvos = [], mcvos = [] } = user.gunFight;
    // The same numbering as in checkChangeView: tab 1 is the personal one, any other shows all.
    // The copy keeps the list's array apart from the stored one.
    this.#list.setListData([...(this.tabView.currentIndex === 1 ? mcvos : acvos)]);
  }
}

interface GunFightReportItem extends Skins.GunFightReportItemSkin {}

/** The player's camp stands on the left. */
class GunFightReportItem extends ListRow<GunFightBattleRecord> {
  protected override dataChanged(): void {
    const { atk, def, win } = this.data;
    // With bc 2, an attacker of camp 1 and a defender of camp 2, the defender goes left. If the
    // attacker isn't of the player's camp, the defender is put left without a further check.
    const [own, enemy] = atk.c === user.gunFight.bc ? [atk, def] : [def, atk];
    // Fills one side's parts by building their names from the side, so the skin must have both
    // sets, such as leftNameTxt and rightNameTxt.
    const show = (side: 'left' | 'right', { c, name = '', sName, icon }: GunFightSide) => {
      this[`${side}NameTxt`].text = name;
      this[`${side}ServerTxt`].text = `【${sName}】`;
      this[`${side}Head`].init(AvatarUtils.getAvatarHead(icon));
      // win holds a camp, not a side or a role, so the mark stays right whichever way the two were
      // turned.
      this[`${side}WinImg`].visible = win === c;
    };
    show('left', own);
    show('right', enemy);
  }
}
