import { checkSystemOpenConditionStr } from '../../core/gates/gates.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { closeView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { Activity, LegionUtils } from '../LegionUtils.ts';
import { LegionViewModel } from '../LegionViewModel.ts';

interface ActivityRow {
  activity: Tables['legion_legionactivity'];
  /** Why it is locked, or when it goes on. */
  state: TextFlow;
}

const Text = { locked: 33, go: 1501 } as const;
const GAP = 8;
const LEGION = 1701;
const WAR = 5801;

export interface LegionActivityView extends Skins.LegionActivitySkin {}

/** What the members fight together. */
@UIDef(['skins.LegionActivitySkin', 'skins.LegionActivityItemRendererSkin'], Layer.UI_Main_Top)
export class LegionActivityView extends PopupView {
  #list!: ListBind;

  protected override init(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionActivityItemRenderer, renderSkin: 'skins.LegionActivityItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }),
    });
  }

  @observer protected updateList(): void {
    this.#list.setListData(LegionViewModel.getInst().activityItemDatas.map((activity): ActivityRow => {
      const reason = checkSystemOpenConditionStr(activity.openid);
      return { activity, state: reason ? tr2(i18n(Text.locked, reason)) : LegionUtils.getActivityDescById(activity.openid) };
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
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGo.label = i18n(Text.go);
    this.btnGo.addComponent(Click).trigger = () => this.#go();
    this.btnGo.addComponent(Reddot).listener = () => this.data && LegionUtils.getActivityRedById(this.data.activity.openid);
  }

  protected override dataChanged(): void {
    const { activity: { icon, explain, itemid }, state } = this.data;
    this.imgBg.source = icon;
    this.labDesc.textFlow = tr2(explain);
    this.awards.showAwards(keyValues.str2kv(itemid));
    this.labState.textFlow = state;
    this.imgState.visible = state.length > 0;
  }

  #go() {
    const { openid } = this.data.activity;
    if (openid === Activity.war) route(WAR);
    else if (openid === Activity.dungeon && services.legionDungeon.openLegionDungeon()) closeView('LegionActivityView');
  }
}
