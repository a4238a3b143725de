/*
 * Lays a real HTML field over a display object so that the browser handles typing, caret and
 * selection. The constructor places, styles and focuses the field at once; from then on edits flow
 * out through `changed`, and loss of focus through `left`. The owner pushes corrected text back
 * through `text` and must call `remove` itself, as losing focus doesn't take the field away.
 */
import { cssColour } from '../display/colours.ts';
import type { DisplayObject } from '../display/DisplayObject.ts';
import { own, screen } from '../display/own.ts';
import { stage } from '../display/Stage.ts';
import { fontOf, type DrawnStyle } from './textLayout.ts';

export interface PageInputOptions {
  text: string;
  isSelected: boolean;
  multiline: boolean;
  textAlign: string;
  style: DrawnStyle;
  changed(text: string): void;
  left(): void;
}

/** An input of the page that lies over an object while the player writes. */
export class PageInput {
  readonly #field: HTMLInputElement | HTMLTextAreaElement;

  constructor(over: DisplayObject, { text, isSelected, multiline, textAlign, style, changed, left }: PageInputOptions) {
    const field = document.createElement(multiline ? 'textarea' : 'input');
    this.#field = field;
    field.value = text;
    const canvas = screen.canvas!;
    // Page pixels per stage pixel: a canvas shown 960 wide for a stage of 1920 gives 0.5, so
    // letters of size 22 become 11.
    const scale = canvas.getBoundingClientRect().width / stage.stageWidth;
    const start = over.toStage(0, 0);
    const end = over.toStage(over.width, over.height);
    Object.assign(field.style, {
      position: 'fixed',
      boxSizing: 'border-box',
      left: `${canvas.offsetLeft + start.x * scale}px`,
      top: `${canvas.offsetTop + start.y * scale}px`,
      width: `${(end.x - start.x) * scale}px`,
      height: `${(end.y - start.y) * scale}px`,
      margin: '0',
      padding: '0',
      border: '0',
      outline: 'none',
      resize: 'none',
      background: 'transparent',
      color: cssColour(style.textColor),
      opacity: `${over[own].view.alpha}`,
      font: fontOf(style, style.size * scale),
      // lines as high as the label's, so that the text stays in its place
      lineHeight: multiline ? '1' : 'normal',
      textAlign,
    });
    field.addEventListener('input', (event) => {
      // a word that is still being put together is not an edit yet
      if (!(event as InputEvent).isComposing) changed(field.value);
    });
    // Input events were skipped during composition, so the finished word is reported here.
    field.addEventListener('compositionend', () => changed(field.value));
    field.addEventListener('blur', left);
    field.addEventListener('keydown', (event) => {
      const { key, isComposing } = event as KeyboardEvent;
      // Enter that confirms a composed word must not end the editing.
      if (key === 'Enter' && !multiline && !isComposing) field.blur();
    });
    // The field has to be in the document before it can take focus.
    canvas.after(field);
    field.focus();
    if (isSelected) field.select();
  }

  set text(value: string) {
    // Typed text comes back here through `changed`; assigning an equal value could still move the
    // caret.
    if (this.#field.value !== value) this.#field.value = value;
  }

  remove() {
    this.#field.remove();
  }
}
