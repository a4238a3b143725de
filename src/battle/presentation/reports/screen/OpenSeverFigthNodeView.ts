/*
 * Wires one button of its skin to the view with the buffs, which it opens by name.
 */
import { openView } from '../../../../core/views.ts';
import { BaseWidget } from '../../../../framework/views/BaseWidget.ts';
import { Click } from '../../../../framework/behaviors/Click.ts';

export interface OpenSeverFigthNodeView extends Skins.OpenSeverFigthNodeSkin {}

/** The way to the buffs of the open-server challenge. */
export class OpenSeverFigthNodeView extends BaseWidget {
  constructor() {
    super();
    this.skinName = 'skins.OpenSeverFigthNodeSkin';
  }

  protected override childrenCreated() {
    super.childrenCreated();
    // This waits for childrenCreated because the button comes from the skin.
    this.btnBuff.addComponent(Click).trigger = () => openView('OpenSeverBuffView');
  }
}
