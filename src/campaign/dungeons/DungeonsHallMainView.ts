import { checkSystemOpenConditionStr } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { App } from '../../framework/App.ts';
import { wholeSeconds } from '../../framework/timing/wholeSeconds.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { cardHeight } from '../../ui/screen/ModeCard.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { AREA, type DungeonCard, DungeonsViewModel } from './DungeonsViewModel.ts';

const Text = { locked: 33 } as const;
const GAP = 12;
const CARD = 372;
const SECOND = 1000;
/** Days, hours and minutes; below a day seconds too. */
const DURATION = 7;

export interface DungeonsHallMainView extends Skins.DungeonsHallMainSkin {}

/** The way to the modes that wait below the base. */
@UIDef(['skins.DungeonsHallMainSkin', 'skins.DungeonsItemRendererSkin', 'skins.ModeCardSkin'], Layer.UI_Main_Top)
export class DungeonsHallMainView extends PopupView {
  #list!: ListBind<DungeonsItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: DungeonsItemRenderer, renderSkin: 'skins.DungeonsItemRendererSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: false,
    });
  }

  override open(): void {
    super.open();
    void services.braveTrialsView.meetEnemies();
    const cards = DungeonsViewModel.getInstance().loadData();
    const height = cardHeight(cards.length, CARD, GAP);
    this.#list.setListData(cards.map((card) => ({ ...card, height })));
  }
}

interface DungeonsItemRenderer extends Skins.DungeonsItemRendererSkin {}

class DungeonsItemRenderer extends ListRow<DungeonCard & { height: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.card.leadsTo(() => route(this.data.link));
    this.card.btnLink.addComponent(Reddot).listener = () => this.data?.reddot();
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.removeAll(this);
  }

  protected override dataChanged(): void {
    const { background, rule, itemsStr, systemId, isOpen, remaT = 0, reddot, height } = this.data;
    this.height = height;
    // their figures stand at the right
    this.card.grow(height, 1);
    this.card.showMode(systemId, background, rule, keyValues.str2kv(itemsStr));
    this.card.btnLink.getComponent(Reddot)!.listener = reddot;
    App.TimerMgr.removeAll(this);
    const reason = checkSystemOpenConditionStr(systemId);
    this.card.showState(reason ? i18n(Text.locked, reason) : '', TextColor.GREEN);
    // a grey one still answers: the mode itself says why it is closed
    UIUtils.setGrayFilter(this.card.btnLink, !isOpen);
    if (reason || !(remaT > 0)) return;
    const passed = wholeSeconds();
    App.TimerMgr.doTimer(SECOND, 0, () => this.#countDown(passed()), this);
    this.#countDown(1);
  }

  #countDown(seconds: number) {
    const { data } = this;
    if (data.link !== AREA) return;
    if (!(data.remaT! > 0)) {
      App.TimerMgr.removeAll(this);
      this.card.showState('');
      void user.forbidArea.reqForbidRemaTOrNextRemaT(this.card.btnLink);
      return;
    }
    data.remaT = Math.max(0, data.remaT! - seconds * SECOND);
    this.card.showState(i18n(data.i18!, DateUtils.formatByType(data.remaT!, DURATION)), TextColor.YELLOW_LIGHT);
  }
}
