import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { CommonPopView } from '../../framework/widgets/CommonPopView.ts';
import { CommPopTopView } from '../../framework/widgets/CommPopTopView.ts';
import type { UIView } from '../views/UIView.ts';
import { CommonUtils } from './CommonUtils.ts';

type Frame = CommonPopView | CommPopTopView;
type Help = { desc: string };
export type HelpSource = Help | (() => Help);

export const isFrame = (part: unknown): part is Frame => part instanceof CommonPopView || part instanceof CommPopTopView;

/** Ties the frame of a view to it: the title, the way out, and help. Every view with a frame has one. */
export class PanelBehavior extends Behavior {
  _title = '';
  closeHandle: (() => unknown) | undefined;
  panel: Frame | undefined;
  tipsData: HelpSource | undefined;

  init(title: string, closeHandle?: () => unknown): this {
    this._title = title;
    this.closeHandle = closeHandle;
    this.#apply();
    return this;
  }

  setTitle(title: string): void {
    this._title = title;
    this.panel?.setTitle(title);
  }

  /** What the help button tells; a function is asked at each tap. */
  setTip(help: HelpSource | undefined): void {
    if (!this.panel) return;
    this.tipsData = help;
    if (!help) return this.setTipEnable(false);
    this.panel.setTipHandler(() => CommonUtils.showHelp(typeof help === 'function' ? help() : help));
  }

  setTipEnable(flag: boolean): void {
    this.panel?.setTipBtnVisible(flag);
  }

  override onEnable(): void {
    super.onEnable();
    const owner = this.$owner as unknown as Record<string, unknown>;
    this.panel = isFrame(owner.panel) ? owner.panel : Object.values(owner).find(isFrame);
    // unless the view has given another one
    this._title ||= this.panel?.titleStr ?? '';
    this.#apply();
  }

  override onDestroy(): void {
    this._title = '';
    this.closeHandle = this.panel = this.tipsData = undefined;
  }

  #apply() {
    const { panel } = this;
    if (!panel) return;
    const owner = this.$owner as UIView;
    panel.titleStr = this._title;
    panel.setCloseHandler(this.closeHandle ?? owner.closeWidget, owner);
    panel.open(this._title);
    if (this.tipsData) this.setTip(this.tipsData);
  }
}
