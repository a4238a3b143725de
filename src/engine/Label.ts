import type { TextFlow } from './markup.ts';
import { DisplayObject } from './DisplayObject.ts';

export interface TextLine { width: number; height: number; elements: TextFlow }

export declare class Label extends DisplayObject {
  constructor(text?: string);
  get text(): string;
  set text(value: string | number | undefined);
  textFlow: TextFlow | undefined;
  size: number;
  get textColor(): number;
  set textColor(value: number | string);
  bold: boolean;
  underline: boolean;
  fontFamily: string | undefined;
  stroke: number;
  get strokeColor(): number;
  set strokeColor(value: number | string);
  lineSpacing: number;
  textAlign: 'left' | 'center' | 'right';
  verticalAlign: 'top' | 'middle' | 'bottom';
  maxWidth: number | undefined;
  multiline: boolean;
  readonly lines: TextLine[];
}
