import { markup, type TextFlow } from '../engine/text/markup.ts';
import { onReset } from '../engine/reset.ts';

type Texts = Record<string, string>;

let texts: Texts | undefined;

/** Turns the markup of texts into what labels show. */
export const HTML_TEXT_PARSER = markup;

/** Installs the game's texts, once. */
export function setLocalsMessages(messages: Texts | undefined): void {
  if (texts) console.error('setLocalsMessages() Error,The "localsMessages" has been init.');
  else texts = messages;
}

/** The text of an id with its places filled. One that is missing shows as its id in braces. */
export function i18n(id: number | string, ...values: unknown[]): string {
  const text = texts?.[id];
  if (texts && text === undefined) console.error(new Error(`There is no text ${id}`));
  return text ? format(text, values) : `{${id}}`;
}

/** Fills "{0}", "{1}", ... wherever they stand. Places without a value stay. */
export function format(text: string, values: readonly unknown[]): string {
  return values.reduce<string>((filled, value, index) => filled.replaceAll(`{${index}}`, () => String(value)), text);
}

export function tr1(id: number | string, ...values: unknown[]): TextFlow {
  return htmlParser(i18n(id, ...values));
}

export function tr2(text: string, ...values: unknown[]): TextFlow {
  return htmlParser(format(text, values));
}

export function htmlParser(text: string): TextFlow {
  return HTML_TEXT_PARSER.parse(text);
}

onReset(() => {
  texts = undefined;
});
