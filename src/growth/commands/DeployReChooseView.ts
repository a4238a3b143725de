import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { BoxChooseWidget, type ChooseEntry } from '../../inventory/bag/BoxChooseWidget.ts';
import type { BoxOption } from '../../inventory/bag/BagViewModel.ts';
import type { ItemTap } from '../../inventory/BagRoute.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployChooseType } from './deployKinds.ts';
import type { DeployChoice } from './DeployReplaceView.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { title: 1671, choose: 1669, confirm: 4 } as const;

class CommandGrid extends BoxChooseWidget {
  override createListParam() {
    return { ...super.createListParam(), height: 480 };
  }

  override createItem(option: BoxOption): ChooseEntry {
    const showIcon = DeployConfig.getDeployBaseVo(Number(option.id))?.item;
    return { ...super.createItem(option), showIcon, count: undefined, widgetClazz: ['choose'], widget: { selected: false } };
  }
}

export interface DeployReChooseView extends Skins.DeployReChooseViewSkin {}

/** The commands that one can be turned into. */
@UIDef(['skins.DeployReChooseViewSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class DeployReChooseView extends PopupView {
  readonly #grid = new CommandGrid();

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.descTxt.text = i18n(Text.choose);
    this.btn.label = i18n(Text.confirm);
    this.btn.onclick = () => this.#confirm();
    this.container.addChild(this.#grid);
  }

  override open({ tid }: { type: number; tid?: number } = { type: DeployChooseType.DEPLOY_CHOOSE2 }): void {
    super.open();
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    const rows = DeployViewModel.getInst().getReplaceShowList(DeployChooseType.DEPLOY_CHOOSE2, tid);
    this.#grid.setData(rows.map(({ id }) => ({ i: String(id), id: String(id), c: '1' })));
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#grid.setChooseId(undefined);
  }

  #choose({ data }: { data?: unknown }) {
    this.#grid.setChooseId(String((data as ItemTap).data.id));
  }

  #confirm() {
    const tid = Number(this.#grid.theChooseId);
    const choice: DeployChoice = { uid: tid, tid, type: DeployChooseType.DEPLOY_CHOOSE2 };
    if (tid) EventMgr.inst.event(GameEvent.DEPLOY_REPLACE_CALLBACK, choice);
    this.closeWidget();
  }
}
