/*
 * Shows one long channel text at a time in a scrolling panel with a picture title. doProtoText()
 * opens the view under a kind before the text is there, and dealRes() fills it when the reply
 * comes. The kind field links the two, so a reply for a text no longer open is dropped. Closing
 * hides the view and empties it, but keeps it for the next opening.
 */
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { markup } from '../../engine/text/markup.ts';
import { resources } from '../../engine/resources/resources.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { Field } from './Field.ts';
import { Shade } from './Shade.ts';

/** What the view can show. */
export const ProtocolKind = { AGREEMENT: 1, PRIVACY: 2, AGE_TIPS: 3 } as const;

const TITLES: Record<number, string> = {
  [ProtocolKind.AGREEMENT]: 'dl_fonts_yhxy_png',
  [ProtocolKind.PRIVACY]: 'dl_fonts_yszc_png',
  [ProtocolKind.AGE_TIPS]: 'dl_fonts_slts_png',
};
const PANEL = { width: 644, height: 741 };
const TITLE_TOP = 6;
const TEXTS = { width: 480, height: 620, bottom: 30 };
/**
 * Leaves 30 beside the texts, 6 below them and 22 above: the field reaches from 24 to 672 over the
 * panel's bottom, the texts from 30 to 650.
 */
const FIELD = { width: 540, height: 648, bottom: 24, horizontalCenter: 0 };
const CLOSE = { right: 4, top: -2 };
const PARAGRAPH = { width: TEXTS.width, size: 24, lineSpacing: 8 };
const GAP = 5;
const PARAGRAPH_END = '#@#@';

/** Long texts of the channel: user agreement, privacy policy, age tips. */
export class ProtocolView extends Group {
  /** What is open; nothing while the view is closed. */
  kind: number | undefined;
  readonly #title = Object.assign(LoginUtil.createBitmapByName(''), { top: TITLE_TOP, horizontalCenter: 0 });
  readonly #list = Object.assign(new Group(), {
    layout: new VerticalLayout({ gap: GAP, paddingTop: GAP }),
  });

  constructor() {
    super();
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 });
    const shade = this.addChild(new Shade());
    shade.on(TOUCH_TAP, this.doCloseProtocol, this);
    const panel = this.addChild(Object.assign(new Group(), { ...PANEL, horizontalCenter: 0, verticalCenter: 0 }));
    const back = panel.addChild(LoginUtil.createBitmapByName('dl_img_smtc_png'));
    // Only the middle region stretches when the picture is sized to the panel, so its corners keep
    // their shape.
    back.scale9Grid = { x: 89, y: 61, width: 405, height: 116 };
    Object.assign(back, PANEL);
    panel.addChild(this.#title);
    const close = panel.addChild(Object.assign(LoginUtil.createBitmapByName('dl_btn_gggb_png'), CLOSE));
    LoginUtil.setBtnEffect(close);
    close.on(TOUCH_TAP, this.doCloseProtocol, this);
    panel.addChild(new Field(FIELD));
    panel.addChild(Object.assign(new Scroller(), { ...TEXTS, viewport: this.#list, horizontalCenter: 0 }));
  }

  doProtoText(kind: number): void {
    // The list is not cleared here; doCloseProtocol() has done that, so the title stands over an
    // empty field until the reply.
    this.kind = kind;
    this.#title.texture = resources.get(this.protoTitle(kind));
    this.visible = true;
  }

  protoTitle(kind: number): string {
    return TITLES[kind] ?? '';
  }

  /** Takes the reply that was asked for under a kind; the player may have gone on since. */
  dealRes(kind: number, { s, r }: { s?: number; r?: Record<string, string> }): void {
    if (s !== 0) {
      console.warn('账号服获取用户协议出错!');
      return;
    }
    // If the agreement is closed and the privacy policy opened before the first reply, kind 1
    // meets 2 and is dropped. After closing, undefined matches no kind.
    if (kind !== this.kind) return;
    const text = r?.user_agreement ?? r?.privacy_policy ?? r?.age_tips ?? '';
    this.#list.removeChildren();
    for (const paragraph of text.split(PARAGRAPH_END)) {
      const label = this.#list.addChild(Object.assign(new Label(), PARAGRAPH));
      label.textFlow = markup.parse(paragraph);
    }
    // The list is reused, so without this a new text could open at the old scroll position.
    this.#list.scrollV = 0;
  }

  doCloseProtocol(): void {
    this.kind = undefined;
    this.#list.removeChildren();
    this.visible = false;
  }
}
