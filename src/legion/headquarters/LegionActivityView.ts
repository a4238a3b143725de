import { checkSystemOpenConditionStr } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { closeView } from '../../core/views.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { cardHeight } from '../../ui/screen/ModeCard.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { Activity, LegionUtils } from '../LegionUtils.ts';
import { LegionViewModel } from '../LegionViewModel.ts';

interface ActivityRow {
  activity: Tables['legion_legionactivity'];
  /** Why it is locked, or when it goes on. */
  state: string | TextFlow;
  isLocked: boolean;
  height: number;
}

const LOCKED = 33;
const GAP = 8;
const CARD = 530;
const LEGION = 1701;
const WAR = 5801;

export interface LegionActivityView extends Skins.LegionActivitySkin {}

/** What the members fight together. */
@UIDef(['skins.LegionActivitySkin', 'skins.LegionActivityItemRendererSkin', 'skins.ModeCardSkin'], Layer.UI_Main_Top)
export class LegionActivityView extends PopupView {
  #list!: ListBind<LegionActivityItemRenderer>;

  protected override init(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionActivityItemRenderer, renderSkin: 'skins.LegionActivityItemRendererSkin', arrowShow: false,
      layout: new VerticalLayout({ gap: GAP }),
    });
  }

  @observer protected updateList(): void {
    const { activityItemDatas } = LegionViewModel.getInst();
    const height = cardHeight(activityItemDatas.length, CARD, GAP);
    this.#list.setListData(activityItemDatas.map((activity): ActivityRow => {
      const reason = checkSystemOpenConditionStr(activity.openid);
      return { activity, height, isLocked: Boolean(reason), state: reason ? i18n(LOCKED, reason) : LegionUtils.getActivityDescById(activity.openid) };
    }));
  }

  /** Closed by the player it leads back to headquarters. */
  override closeWidget(): void {
    super.closeWidget();
    route(LEGION);
  }
}

interface LegionActivityItemRenderer extends Skins.LegionActivityItemRendererSkin {}

class LegionActivityItemRenderer extends ListRow<ActivityRow> {
  btnGo!: Button;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGo = this.card.btnLink;
    this.card.leadsTo(() => this.#go());
    this.btnGo.addComponent(Reddot).listener = () => this.data && LegionUtils.getActivityRedById(this.data.activity.openid);
  }

  protected override dataChanged(): void {
    const { activity: { openid, icon, explain, itemid }, state, isLocked, height } = this.data;
    this.height = height;
    this.card.grow(height);
    this.card.showMode(openid, icon, explain, keyValues.str2kv(itemid));
    this.card.showState(state);
    // a tap still says why
    UIUtils.setGrayFilter(this.btnGo, isLocked);
  }

  #go() {
    const { openid } = this.data.activity;
    if (openid === Activity.war) route(WAR);
    else if (openid === Activity.dungeon && services.legionDungeon.openLegionDungeon()) closeView('LegionActivityView');
  }
}
