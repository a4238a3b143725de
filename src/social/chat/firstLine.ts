import { i18n } from '../../core/i18n.ts';
import { Group } from '../../engine/components/Group.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Label } from '../../engine/text/Label.ts';
import { escapeCodes } from '../../ui/text/emoji.ts';
import { RichText } from '../../ui/text/RichText.ts';
import type { ChatMessage } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';

const NAME = 1855;

/** For a width: however long the text is, it stays on one line. */
export const ENDLESS = -1;
/** Room that "..." needs, in sizes of its letters. */
const DOTS = 1;
/** How high pictures are at most, in sizes of the letters: other lines may stand close above and below. */
const PICTURE = 1.3;

/** The first line of a chat text, with "..." when there are more. Its links aren't active. */
export function firstLine(markup: string, width: number, size: number, look: Partial<Pick<Label, 'textColor' | 'stroke' | 'strokeColor'>> = {}): Group {
  const holder = Object.assign(new Group(), { touchEnabled: false, touchChildren: false });
  let text = parsed(markup, width, size);
  const isCut = (text.txtLabel?.lines.length ?? 0) > 1;
  if (isCut && width !== ENDLESS) {
    text.close();
    text = parsed(markup, width - DOTS * size, size);
  }
  const textFlow = [...(text.txtLabel?.lines[0]?.elements ?? []), ...(isCut ? [{ text: '...' }] : [])];
  const pictures = text.imgArray.filter(({ y }) => y <= 0);
  text.close();
  holder.addChild(Object.assign(new Label(), { size, multiline: false, ...look, textFlow }));
  for (const picture of pictures) holder.addChild(shrunk(picture, PICTURE * size));
  return holder;
}

/** The picture in the middle of the room that it had. */
function shrunk(picture: DisplayObject, highest: number): DisplayObject {
  const { x, y, width, height } = picture;
  const scale = Math.min(1, highest / height);
  return Object.assign(picture, {
    width: width * scale, height: height * scale, x: x + width * (1 - scale) / 2, y: y + height * (1 - scale) / 2,
  });
}

function parsed(markup: string, width: number, size: number): RichText {
  const text = new RichText(width, false, size);
  text.setParse(markup);
  // the line is filled to its end, also by a part of a long word
  if (text.txtLabel) text.txtLabel.keepWords = false;
  return text;
}

/** A message on one line: channel, name, words. */
export const messageLine = (message: ChatMessage): string =>
  ChatUtils.getTextByChannel(message.c, 1)
  + (message.sAct ? i18n(NAME, `${escapeCodes(message.sAct.n)}: `) : '')
  + ChatUtils.getMsgContent(message);
