import { i18n } from '../../core/i18n.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { lastTapped, renew } from '../../engine/display/taps.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from './PopupView.ts';

type Call = () => unknown;

export interface CommonTipArgs {
  title?: string;
  /** Markup. */
  tipStr?: string;
  tipStrLineH?: number;
  tipAlign?: 'left' | 'center' | 'right';
  /** Centres the message vertically, with this offset. */
  tipStrVc?: number;
  /** An item in place of the message. */
  itemLabData?: { leftLab: string; itemSource: string; rightLab: string; bottomLab?: string };
  leftBtnStr?: string;
  rightBtnStr?: string;
  midBtnStr?: string;
  okCallBack?: Call;
  /** Given, there is one button instead of two. */
  midCallBack?: Call;
  closeCallBack?: Call;
  /** For the left button alone, where it says more than an X. */
  noCallBack?: Call;
  /** Given, there is a box to tick; called on agreement when it is ticked. */
  tickCallBack?: Call;
  tickStr?: string;
}

const Text = { title: 2, cancel: 3, confirm: 4, tick: 5, single: 7356 } as const;
const LINE_SPACING = 6;
const TOP = 136;
/** Below the head and above the buttons; a box to tick lies between them. */
const ROOM = { around: 270, tick: 76, least: 320, item: 340 };

export interface CommonTipView extends Skins.CommonTipSkin {}

/** Asks the player: yes or no, or just to take note. */
@UIDef('skins.CommonTipSkin', 'UI_Popup_Top')
export class CommonTipView extends PopupView {
  #args: CommonTipArgs = {};
  /** Of the button that has asked: it is busy with what players agree to. */
  #asker: Click | undefined;

  /** A question is answered only once. */
  override comesBack(): boolean {
    return false;
  }

  override closeWidget(): void {
    const { closeCallBack } = this.#args;
    super.closeWidget();
    run(closeCallBack);
  }

  protected override init(): void {
    super.init();
    this.tickGp.addComponent(Click).trigger = () => (this.tickImg.visible = !this.tickImg.visible);
    this.yesBtn.onclick = () => this.#agree(this.#args.okCallBack);
    this.btnSure.onclick = () => this.#agree(this.#args.midCallBack);
    this.noBtn.taps = 'exit';
    this.noBtn.onclick = () => this.#refuse();
  }

  override open(args?: CommonTipArgs): void {
    super.open();
    if (!args) return;
    this.#args = args;
    // each question has a yes of its own
    renew(this.yesBtn);
    // one question may lead to another: its own buttons are free for that
    this.#asker = lastTapped().find((object) => !this.contains(object) && object.getComponent(Click))?.getComponent(Click);
    this.setTitle(args.title ?? i18n(Text.title));
    this.noBtn.label = args.leftBtnStr ?? i18n(Text.cancel);
    this.yesBtn.label = args.rightBtnStr ?? i18n(Text.confirm);
    this.btnSure.label = args.midBtnStr ?? i18n(Text.single);
    this.btnSure.visible = args.midCallBack !== undefined;
    this.noBtn.visible = this.yesBtn.visible = !this.btnSure.visible;
    this.tickGp.visible = args.tickCallBack !== undefined;
    this.tickImg.visible = false;
    this.tickLb.textFlow = StringUtils.formatTextFlow(args.tickStr ?? i18n(Text.tick));
    this.#showMessage(args);
    this.#fitPanel();
  }

  override close(): void {
    super.close();
    this.#args = {};
    this.#asker = undefined;
  }

  #showMessage({ tipStr = '', tipAlign = 'left', tipStrLineH = LINE_SPACING, tipStrVc, itemLabData }: CommonTipArgs) {
    this.tipLb.visible = !itemLabData;
    this.grpItemLab.visible = this.labBottom.visible = itemLabData !== undefined;
    if (itemLabData) {
      const { leftLab, itemSource, rightLab, bottomLab = '' } = itemLabData;
      this.itemLab.setDes(leftLab);
      this.itemLab.icon = itemSource;
      this.itemLab.setContent(rightLab);
      Object.assign(this.labBottom, { lineSpacing: tipStrLineH, textFlow: StringUtils.formatTextFlow(bottomLab) });
      return;
    }
    Object.assign(this.tipLb, {
      textFlow: StringUtils.formatTextFlow(tipStr), lineSpacing: tipStrLineH, textAlign: tipAlign,
      verticalCenter: tipStrVc, top: tipStrVc === undefined ? TOP : undefined,
    });
  }

  #fitPanel() {
    const { around, tick, least, item } = ROOM;
    const words = this.tipLb.visible ? around + this.tipLb.height : item + this.labBottom.height;
    this.grpPanel.height = Math.max(least, words) + (this.tickGp.visible ? tick : 0);
  }

  #refuse() {
    const { noCallBack } = this.#args;
    const asker = this.#asker;
    this.closeWidget();
    if (!noCallBack) return;
    const done = settled(noCallBack);
    void asker?.goOnWith(done);
  }

  /** What was agreed to may take its time, and be refused: the buttons are free for the next question. */
  #agree(callback: Call | undefined) {
    const { tickCallBack } = this.#args;
    const asker = this.#asker;
    const isTicked = this.tickImg.visible;
    App.ViewMgr.closeView(this);
    const done = settled(() => {
      if (isTicked) tickCallBack?.();
      return callback?.();
    });
    void asker?.goOnWith(done);
  }
}

/** Nobody waits for it: its errors are told here. */
function run(callback: Call | undefined): void {
  void settled(callback);
}

const settled = async (callback: Call | undefined): Promise<void> => {
  try {
    await callback?.();
  } catch (error) {
    console.error(error);
  }
};
