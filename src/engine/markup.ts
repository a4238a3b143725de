/**
 * Describes formatted text as a list of runs, each a string with an optional style, which `parse`
 * makes from markup.
 */
export interface TextStyle {
  textColor?: number;
  size?: number;
  underline?: boolean;
  bold?: boolean;
  stroke?: number;
  strokeColor?: number;
  href?: string;
}
export interface TextRun { text: string; style?: TextStyle }
export type TextFlow = TextRun[];

export declare const markup: { parse(text: string): TextFlow };
/** Makes text written by players safe inside markup. */
export declare function escapeMarkup(text: string): string;
