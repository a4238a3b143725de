import { checkSystemOpenConditionStr } from '../../core/gates/gates.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { AREA, type DungeonCard, DungeonsViewModel } from './DungeonsViewModel.ts';

const Text = { locked: 33, title: 154, go: 413 } as const;
const SECOND = 1000;
/** Days, hours and minutes; below a day seconds too. */
const DURATION = 7;
const ICON = { scale: 0.8, width: 110, gap: 14 };

export interface DungeonsHallMainView extends Skins.DungeonsHallMainSkin {}

/** The way to the modes that wait below the base. */
@UIDef(['skins.DungeonsHallMainSkin', 'skins.DungeonsItemRendererSkin'], Layer.UI_Main_Top)
export class DungeonsHallMainView extends UIView {
  #list!: ListBind;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: DungeonsItemRenderer, renderSkin: 'skins.DungeonsItemRendererSkin', layout: new VerticalLayout({ gap: 12 }), arrowShow: false,
    });
  }

  override open(): void {
    super.open();
    DungeonsViewModel.getInstance().meetTrials().catch(() => {});
    this.#list.setListData(DungeonsViewModel.getInstance().loadData());
  }
}

interface DungeonsItemRenderer extends Skins.DungeonsItemRendererSkin {}

class DungeonsItemRenderer extends ListRow<DungeonCard> {
  #icons!: CommIconContainer;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#icons = CommIconContainer.addContainer(this.grpIcon);
    Object.assign(this.#icons, { scaleX: ICON.scale, scaleY: ICON.scale });
    this.btnLink.label = i18n(Text.go);
    this.btnLink.addComponent(Click).trigger = () => route(this.data.link);
    this.btnLink.addComponent(Reddot).listener = () => this.data?.reddot();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#icons.clear();
    App.TimerMgr.removeAll(this);
  }

  protected override dataChanged(): void {
    const { background, rule, itemsStr, systemId, isOpen, remaT = 0, reddot } = this.data;
    this.imgBg.source = background;
    this.labName.text = TableReader.row('open_system', systemId)?.name ?? '';
    this.labRule.textFlow = tr2(rule);
    this.#icons.clear();
    this.#icons.push(keyValues.str2kv(itemsStr).map(({ k, v }) => CommIcon.create({ itemData: ItemConfig.getData(k), count: v })));
    this.#icons.combineDrawCall(ICON.width, ICON.gap);
    this.btnLink.getComponent(Reddot)!.listener = reddot;
    App.TimerMgr.removeAll(this);
    const reason = checkSystemOpenConditionStr(systemId);
    this.#showState(reason ? i18n(Text.locked, reason) : '', TextColor.GREEN);
    // a grey one still answers: the mode itself says why it is closed
    UIUtils.setGrayFilter(this.btnLink, !isOpen);
    if (reason || !(remaT > 0)) return;
    App.TimerMgr.doTimer(SECOND, 0, this.#countDown, this);
    this.#countDown();
  }

  #countDown() {
    const { data } = this;
    if (data.link !== AREA) return;
    if (!(data.remaT! > 0)) {
      App.TimerMgr.removeAll(this);
      this.#showState('');
      user.forbidArea.reqForbidRemaTOrNextRemaT(this.btnLink).catch(() => {});
      return;
    }
    data.remaT! -= SECOND;
    this.#showState(i18n(data.i18!, DateUtils.formatByType(data.remaT!, DURATION)), TextColor.YELLOW_LIGHT);
  }

  #showState(text: string, textColor: number = TextColor.WHITE) {
    Object.assign(this.labText, { text, textColor });
    this.imgTextBg.visible = text !== '';
  }
}
