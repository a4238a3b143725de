/*
 * Shows the notice as a scrolling column of formatted lines over a shade that covers the login
 * screen. The constructor builds the fixed frame once, hidden, and setNoticeContent() replaces the
 * lines on each call. Closing is left to the callback, which both the shade and the close button
 * call.
 */
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { markup } from '../../engine/text/markup.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { Field } from './Field.ts';
import { Shade } from './Shade.ts';

const BACK_ALPHA = 0.9;
const CLOSE = { right: 4, centre: 38 };
/**
 * The field is 16 larger on each side: 94 to 736 in height around texts from 110 to 720, and 552
 * against 520 in width.
 */
const TEXTS = { width: 520, height: 610, top: 110 };
/** The panel lets the screen behind it shine through: the texts need a ground of their own. */
const FIELD = { width: 552, height: 642, top: 94, horizontalCenter: 0 };
const LINE = { firstY: 6, gap: 12 };
const TEXT = { width: 500, size: 22, lineSpacing: 12 };
const CONTENT_WIDTH = 506;

/** The host's notice to all players. */
export class NoticeView extends Group {
  readonly #content = new Group();

  constructor(close: () => void) {
    super();
    Object.assign(this, { name: 'noticeView', left: 0, right: 0, top: 0, bottom: 0, visible: false });
    const shade = this.addChild(new Shade());
    shade.on(TOUCH_TAP, close);
    const panel = this.addChild(Object.assign(new Group(), { horizontalCenter: 0, verticalCenter: 0 }));
    const back = panel.addChild(LoginUtil.createBitmapByName('dl_img_ggdt_png'));
    back.alpha = BACK_ALPHA;
    const button = panel.addChild(LoginUtil.createBitmapByName('dl_btn_gggb_png'));
    // verticalCenter counts from the middle, so a picture 700 high gives 38 - 350 = -312, which is
    // 38 below its top edge.
    Object.assign(button, { right: CLOSE.right, verticalCenter: CLOSE.centre - back.height / 2 });
    LoginUtil.setBtnEffect(button);
    button.on(TOUCH_TAP, close);
    panel.addChild(new Field(FIELD));
    panel.addChild(Object.assign(new Scroller(), {
      ...TEXTS, viewport: this.#content, policyH: 'off' as const, horizontalCenter: 0,
    }));
  }

  /** One text a line; the first, empty one is as high as all and so lets them scroll. */
  setNoticeContent(notice: unknown): void {
    this.#content.removeChildren();
    // Anything but a string leaves the notice empty, as the old lines are already gone.
    if (typeof notice !== 'string') return;
    const extent = this.#content.addChild(new Label());
    let y = LINE.firstY;
    for (const line of notice.split(/\r\n|\r|\n/)) {
      const label = this.#content.addChild(Object.assign(new Label(), { ...TEXT, y }));
      label.textFlow = markup.parse(line);
      y += label.height + LINE.gap;
    }
    Object.assign(extent, { width: CONTENT_WIDTH, height: y });
  }
}
