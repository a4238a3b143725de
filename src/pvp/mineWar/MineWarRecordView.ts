import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { MineWarBattleRecord } from './MineWarRecords.ts';
import { CROSS_SERVER, type MineWar, OWN_SERVER } from './wars.ts';

const Text = { attack: 671, defence: 672, none: 9331 } as const;
const Tab = { attack: 0, defence: 1 } as const;
const TABS_WIDTH = 604;
const DATE = 2;
const SKINS = ['skins.MineWarRecordViewSkin', 'skins.MineWarRecordItemSkin'] as const;

export interface MineWarRecordView extends Skins.MineWarRecordViewSkin {}

/** The player's fights for mines, and what became of their own. */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class MineWarRecordView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;
  #list!: ListBind<MineWarRecordItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpaCont.addComponent(ListBind).initialize({
      render: MineWarRecordItem, renderSkin: 'skins.MineWarRecordItemSkin', layout: new VerticalLayout({ gap: 6 }),
    });
  }

  override open(wanted: number = Tab.attack): void {
    super.open();
    const choose = (tab: number) => this.updateView(tab);
    openTabs(this, this.prefab, [
      { id: Tab.attack, name: i18n(Text.attack), onButtonClick: choose }, { id: Tab.defence, name: i18n(Text.defence), onButtonClick: choose },
    ], TABS_WIDTH, wanted);
  }

  override close(): void {
    super.close();
    this.prefab.dispose();
  }

  /** Shows what is known, and asks for what is new: it shows with the next tab. */
  updateView(tab: number): number {
    const { war } = this;
    const store = user[war.store];
    void store.openMineRecordReq();
    const records = tab === Tab.attack ? store.aRecord : store.mRecord;
    this.#list.setListData(records.map((record) => ({ record, war, tab })));
    this.#list.itemList.scrollToTop();
    if (records.length) this.hint.hide();
    else this.hint.show(i18n(Text.none));
    return tab;
  }
}

interface MineWarRecordItem extends Skins.MineWarRecordItemSkin {}
class MineWarRecordItem extends ListRow<{ record: MineWarBattleRecord; war: MineWar; tab: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnReplay.addComponent(Click).trigger = () => {
      const { record, war, tab } = this.data;
      return services[war.service].watchRecord(record.uid!, tab);
    };
  }

  protected override dataChanged(): void {
    const { record: { t, sn, n, a, s, win, uid }, war } = this.data;
    const { won, lost, ended } = war.texts;
    const time = DateUtils.formatByType(t * 1000, DATE);
    const name = escapeMarkup(n);
    const words = war === OWN_SERVER ? [`${time} `, `${name} `, a, s] : [time, escapeMarkup(sn), name, a, s];
    this.lbTip.textFlow = tr1(win === 1 ? won : win === -1 ? lost : ended, ...words);
    this.btnReplay.visible = Boolean(uid);
  }
}

/** The same on the player's own server. */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class LocalMineWarRecordView extends MineWarRecordView {
  override readonly war = OWN_SERVER;
}
