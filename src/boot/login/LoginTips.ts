import type { Bitmap } from '../../engine/display/Bitmap.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { markup } from '../../engine/text/markup.ts';
import { page } from '../HostPage.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData } from '../MainData.ts';
import { Field } from './Field.ts';
import { Shade } from './Shade.ts';

const PANEL = { width: 467, height: 314 };
/** The hero of the first picture stays free, and so does the agreement to be ticked. */
const PLACE = { horizontalCenter: 0, bottom: 168 };
const TEXT = { width: 400, height: 110, top: 80, size: 22, lineSpacing: 20 };
const FIELD = { width: 425, height: 116, top: 72, horizontalCenter: 0 };
const BUTTON = { width: 145, height: 66, top: 218 };

/** A message over the whole screen. A tap anywhere closes it and runs its one action. */
export class LoginTips extends Group {
  readonly label = Object.assign(new Label(), {
    width: TEXT.width, height: TEXT.height, top: TEXT.top, horizontalCenter: 0,
    size: TEXT.size, lineSpacing: TEXT.lineSpacing, textAlign: 'center' as const, verticalAlign: 'middle' as const,
  });
  #button: Bitmap | undefined;

  constructor(
    width: number, height: number, text: string,
    readonly callback?: () => void, readonly calltarget?: unknown,
  ) {
    super();
    Object.assign(this, { name: 'LoginTips', width, height });
    this.setTips(text);
    MainData.loginTips = this;
  }

  /** The lines of a long text move closer together, so that it stays clear of title and button. */
  setTips(text: string): void {
    this.label.textFlow = markup.parse(text);
    const { lines } = this.label;
    const free = lines.reduce((rest, { height }) => rest - height, TEXT.height);
    this.label.lineSpacing = Math.max(0, Math.min(TEXT.lineSpacing, free / (lines.length - 1)));
  }

  resetUI(): void {
    this.width = LoginUtil.getWidth();
    this.height = LoginUtil.getHeight();
  }

  doCloseTips(): void {
    // a tap on the button arrives here from both
    if (!this.stage) return;
    this.callback?.call(this.calltarget);
    this.removeSelf();
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const back = LoginUtil.createBitmapByName('dl_img_xytc_png');
    back.scale9Grid = { x: 156, y: 88, width: 155, height: 88 };
    const button = (this.#button = LoginUtil.createBitmapByName('dl_btn_qran_png'));
    const panel = Object.assign(new Group(), { ...PANEL, ...PLACE });
    panel.addChild(Object.assign(back, PANEL));
    panel.addChild(new Field(FIELD));
    panel.addChild(this.label);
    panel.addChild(Object.assign(button, {
      width: BUTTON.width, height: BUTTON.height, top: BUTTON.top, horizontalCenter: 0,
    }));
    this.addChild(new Shade());
    this.addChild(panel);
    LoginUtil.setBtnEffect(button);
    button.on(TOUCH_TAP, this.doCloseTips, this);
    this.on(TOUCH_TAP, this.doCloseTips, this);
  }

  protected override enteredStage() {
    super.enteredStage();
    page.removeLoading?.();
  }

  protected override leftStage() {
    super.leftStage();
    if (this.#button) LoginUtil.setBtnEffect(this.#button, false);
    if (MainData.loginTips === this) MainData.loginTips = undefined;
  }
}
