import { App } from '../../framework/App.ts';
import { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';

/** The full-size layers that hold all views, from the bottom to the top. */
export class Layer {
  /** Battles and the base's map. */
  static readonly Fight = 'Fight';
  /** What lies over a scene: chat, top bar, dialogues. */
  static readonly UI = 'UI';
  /** Main pages: heroes, bag, fort. */
  static readonly UI_Main = 'UI_Main';
  /** Pages over a main page. */
  static readonly UI_Main_Pop = 'UI_Main_Pop';
  /** Status bar and bottom navigation. */
  static readonly UI_Top = 'UI_Top';
  /** Windows of whole systems. */
  static readonly UI_Main_Top = 'UI_Main_Top';
  /** Pop-ups: most views. */
  static readonly UI_Popup_Top = 'UI_Popup_Top';
  static readonly UI_Guide = 'UI_Guide';
  /** Floating tips and whatever else lies over everything. */
  static readonly UI_Tips = 'UI_Tips';

  /** Makes the layers. Afterwards `LayerMgr` gives them by name. */
  static init(): void {
    const names = [
      Layer.Fight, Layer.UI, Layer.UI_Main, Layer.UI_Main_Pop, Layer.UI_Top,
      Layer.UI_Main_Top, Layer.UI_Popup_Top, Layer.UI_Guide, Layer.UI_Tips,
    ];
    for (const name of names) {
      const layer = new BaseUiLayer(name);
      LayerMgr.regLayer(layer);
      App.StageUtils.getUIStage().addChild(layer);
    }
  }
}
