import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { handDown, hasPutAway, isAgain } from '../../engine/display/taps.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { App } from '../../framework/App.ts';
import { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { BindingAdapter } from '../../framework/behaviors/BindingAdapter.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
import { type HelpSource, isFrame, PanelBehavior } from '../popups/PanelBehavior.ts';
import { chosenTabs, returnToTabs } from '../tabs/chosenTabs.ts';
import { FragmentTransaction } from './FragmentTransaction.ts';

/**
 * Base of the game's windows and pop-ups. `init` runs once, when the skin's parts are there, `open`
 * and `close` each time; methods marked with `@observer` follow their data while the view shows.
 * The frame in its skin has its title from there (`titleStr="@9901"`), and closes the view.
 */
export class UIView extends BaseUiView {
  #isInit = false;
  /** The button that closes it. */
  #exit: DisplayObject | undefined;
  #transaction: FragmentTransaction | undefined;

  constructor() {
    super();
    // handed out as a handler of buttons and frames
    this.closeWidget = this.closeWidget.bind(this);
  }

  static openCheck(_argument?: unknown): boolean {
    return true;
  }

  isInit(): boolean {
    return this.#isInit;
  }

  closeWidget(): void {
    if (this.#isResult) hasPutAway();
    App.ViewMgr.leave(this);
  }

  onBackPressed(): void {
    this.closeWidget();
  }

  /** Of a whole page no shade is seen: a tap on its empty ground isn't meant for it. */
  override onShadowTouchClose(_event: FingerEvent): void {
    if (!this.fillsScreen() && !this.#isResult) this.closeWidget();
  }

  /** For one beside which all stays in sight: the tap that closes it is also for what lies there, unless players tap on at one place: they may not have seen it come. */
  protected closeFor(event: FingerEvent): void {
    const { stage } = this;
    this.closeWidget();
    if (stage && !isAgain()) handDown(stage, event);
  }

  override fillsScreen(): boolean {
    return this.getComponent(PanelBehavior)?.panel?.fillsScreen() ?? false;
  }

  /** For what only closes it: an X that is none of a frame's, a "no". Whatever lies below then takes no tap that was one too many. */
  protected closesBy(...exits: DisplayObject[]): void {
    [this.#exit] = exits;
    for (const exit of exits) {
      exit.taps = 'exit';
      (exit.getComponent(Click) ?? exit.addComponent(Click)).trigger = this.closeWidget;
    }
  }

  /** A tap anywhere closes it, but on what has a tap of its own. */
  protected closesAnywhere(): void {
    this.taps = 'exit';
    this.hollow = false;
    Object.assign(this.addComponent(Click), {
      trigger: this.closeWidget,
      onClickBefore: (event: FingerEvent) => !this.#isResult && !this.#isAnswered(event),
    });
  }

  /** What was won shows a button that closes it: nothing else does, since players tap on where they have paid for it, and a thumb slips. */
  get #isResult(): boolean {
    return this.holds() === 'moment' && this.#exit?.visible === true;
  }

  #isAnswered(event: FingerEvent) {
    for (let at = event.target as DisplayObject | undefined; at && at !== this; at = at.parent) {
      // such as the icon of an award that only shows it
      const isDropped = at.getComponent(Click)?.onClickBefore?.(event) === false;
      if (at.has(TOUCH_TAP) && !isDropped) return true;
    }
    return false;
  }

  /** Players come back to the tabs that they have left, also within a page. */
  override keepChoice(): () => void {
    const tabs = chosenTabs(this);
    const ofPages = this.#transaction?.chosenTabs();
    return () => {
      const view = App.ViewMgr.getOpenView(this.constructor as ViewClass<UIView>);
      if (!view) return;
      if (ofPages?.size) view.getTransaction().returnToTabs(ofPages);
      returnToTabs(view, tabs);
    };
  }

  override open(argument?: any): void {
    super.open(argument);
    this.#transaction?.onResume();
  }

  /** The manager of the tab pages, which go into the group that `getContainer` names. */
  getTransaction(): FragmentTransaction {
    this.#transaction ??= new FragmentTransaction(this);
    return this.#transaction;
  }

  override destroy(): void {
    super.destroy();
    BindingAdapter.dataBindDestroy(this);
    this.#transaction?.destroy();
    this.#transaction = undefined;
  }

  /** For a title that differs from time to time: all others stand in the skin. */
  protected setTitle(text: string): void {
    this.getComponent(PanelBehavior)!.setTitle(text);
  }

  /** What the help button of the frame tells. A function is asked at each tap; without rules there is no button. */
  protected setHelp(rules: HelpSource | undefined): void {
    this.getComponent(PanelBehavior)!.setTip(rules);
  }

  /** Overridable: once, when the skin's parts are there. */
  protected init(): void {}

  protected override childrenCreated(): void {
    super.childrenCreated();
    if (Object.values(this).some(isFrame)) this.addComponent(PanelBehavior);
    BindingAdapter.dataBindInit(this);
    this.init();
    this.#isInit = true;
  }
}
