import { DisplayObject } from './DisplayObject.ts';

/** A "..._fnt" resource. The picture lies beside it. */
export interface FontFile {
  file: string;
  lineHeight: number;
  /** By character: place in the picture (x, y, w, h), where it stands in the line (offset x, y), width of its step. */
  chars: Record<string, [number, number, number, number, number, number, number]>;
}

/** Text in a font made of pictures. */
export declare class FontLabel extends DisplayObject {
  get text(): string;
  set text(value: string | number | undefined);
  /** A resource key or the loaded font. */
  font: string | object | undefined;
  letterSpacing: number;
  lineSpacing: number;
}
