/*
 * Lists the commands that may be given up in a replacement, split by tab into worn and unworn. A
 * tap on a row's button sends the command out as an event, and the popup listens to that same
 * event to close itself. Listener and tabs are set up on opening and taken down on closing, so the
 * two have to stay in step.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { linesOf, showAttributes } from './attributeLines.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployChooseType } from './deployKinds.ts';
import type { DeployChoice } from './DeployReplaceView.ts';
import { type DeployCommandData, DeployViewModel } from './DeployViewModel.ts';

const Text = { choose: 414, worn: 1673, none: 74016 } as const;
const STRIP = 586;

export interface DeployReShowView extends Skins.DeployReShowViewSkin {}

/** The commands that can be given up for another. */
@UIDef(['skins.DeployReShowViewSkin', 'skins.DeployReShowItemSkin'], 'UI_Popup_Top')
export class DeployReShowView extends PopupView {
  readonly #model = DeployViewModel.getInst();
  #list!: ListBind<DeployReShowItem>;

  protected override init(): void {
    super.init();
    this.#list = this.container.addComponent(ListBind)
      .initialize({ render: DeployReShowItem, renderSkin: 'skins.DeployReShowItemSkin', layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    // DeployReChooseView sends the same event, so a choice made there closes this popup too.
    EventMgr.inst.on(GameEvent.DEPLOY_REPLACE_CALLBACK, this.closeWidget, this);
    openTabs(this, this.prefab, this.#model.btnTabShowDatas, STRIP);
    // Used for the scroll; it returns true in each case and so refuses nothing.
    this.prefab.checkSuccess = () => {
      this.#list.itemList.scrollToTop();
      return true;
    };
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    // Names the same function and owner as in open, so that the listener added there is the one
    // that goes.
    EventMgr.inst.remove(GameEvent.DEPLOY_REPLACE_CALLBACK, this.closeWidget, this);
    this.prefab.dispose();
  }

  @observer protected updateView(): void {
    const isWorn = this.prefab.currentId === 1;
    // Tab 1 keeps the worn commands, another tab the rest: a state of 12 gives true and shows on
    // tab 1 only, a state of 0 gives false and shows elsewhere.
    const commands = this.#model.getReplaceShowList(DeployChooseType.DEPLOY_CHOOSE1)
      .filter(({ uid }) => (this.#model.getCommandVoState(uid) > 0) === isWorn);
    // Set even when empty, so that the last tab's rows do not stay under the hint.
    this.#list.setListData(commands);
    if (commands.length) this.hint.hide();
    else this.hint.show(i18n(Text.none));
  }
}

interface DeployReShowItem extends Skins.DeployReShowItemSkin {}

class DeployReShowItem extends ListRow<DeployCommandData | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.label = i18n(Text.choose);
    this.hasWearTxt.text = i18n(Text.worn);
    this.btn.onclick = () => {
      if (!this.data) return;
      const { uid, data } = this.data;
      // Carries the uid as well, since several commands may share a tid.
      const choice: DeployChoice = { uid, tid: data.tid, type: DeployChooseType.DEPLOY_CHOOSE1 };
      EventMgr.inst.event(GameEvent.DEPLOY_REPLACE_CALLBACK, choice);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const row = this.data && DeployConfig.getDeployBaseVo(this.data.data.tid);
    if (!row) return;
    const { uid, data } = this.data!;
    const { lv, star } = data;
    // A state above 0 is the id of the hero who wears the command.
    this.hasWearImg.visible = this.hasWearTxt.visible = DeployViewModel.getInst().getCommandVoState(uid) > 0;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.itemGrp.show({ itemData: row, showIcon: row.item, isClick: false, extra: { lv, star } });
    showAttributes(linesOf(this), data, uid);
  }
}
