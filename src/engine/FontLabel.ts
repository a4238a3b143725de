import { DisplayObject } from './DisplayObject.ts';

/** Text in a font made of pictures. */
export declare class FontLabel extends DisplayObject {
  get text(): string;
  set text(value: string | number | undefined);
  /** A resource key or the loaded font. */
  font: string | object | undefined;
  letterSpacing: number;
  lineSpacing: number;
}
