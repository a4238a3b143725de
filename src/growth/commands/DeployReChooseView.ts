/*
 * Offers the commands that a given one can be turned into, as a grid with a confirm button. The
 * choice is not carried out here: the inherited view hands the chosen tid to take, which sends it
 * out as an event for whoever handles the replacement.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { BoxOption } from '../../core/items/boxes.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { ChooseEntry } from '../../inventory/bag/BoxChooseWidget.ts';
import { GridChoiceView, TargetGrid } from '../../inventory/bag/GridChoiceView.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployChooseType } from './deployKinds.ts';
import type { DeployChoice } from './DeployReplaceView.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { choose: 1669, confirm: 4 } as const;

class CommandGrid extends TargetGrid {
  override createItem(option: BoxOption): ChooseEntry {
    const showIcon = DeployConfig.getDeployBaseVo(Number(option.id))?.item;
    // These fields come after the spread so that they override the inherited entry; the count is
    // dropped.
    return { ...super.createItem(option), showIcon, count: undefined, widgetClazz: ['choose'], widget: { selected: false } };
  }
}

export interface DeployReChooseView extends Skins.DeployReChooseViewSkin {}

/** The commands that one can be turned into. */
@UIDef(['skins.DeployReChooseViewSkin', 'skins.ItemRendererSkin'], 'UI_Popup_Top')
export class DeployReChooseView extends GridChoiceView {
  protected readonly grid = new CommandGrid();

  protected override init(): void {
    super.init();
    this.descTxt.text = i18n(Text.choose);
    this.btn.label = i18n(Text.confirm);
    this.btn.onclick = () => this.confirm();
    this.container.addChild(this.grid);
  }

  /**
   * Only tid is used from the argument; the type is fixed to DEPLOY_CHOOSE2 below.
   */
  override open({ tid }: { type: number; tid?: number } = { type: DeployChooseType.DEPLOY_CHOOSE2 }): void {
    super.open();
    this.showChoices(DeployViewModel.getInst().getReplaceShowList(DeployChooseType.DEPLOY_CHOOSE2, tid).map(({ id }) => id));
  }

  protected override take(tid: number): void {
    // The choice is a configuration row without a uid of its own, so the tid fills both fields;
    // the type tells the listener which sort of choice it is.
    const choice: DeployChoice = { uid: tid, tid, type: DeployChooseType.DEPLOY_CHOOSE2 };
    EventMgr.inst.event(GameEvent.DEPLOY_REPLACE_CALLBACK, choice);
  }
}
