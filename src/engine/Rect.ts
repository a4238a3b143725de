import { DisplayObject } from './DisplayObject.ts';

export declare class Rect extends DisplayObject {
  constructor(width?: number, height?: number, fillColor?: number);
  fillColor: number;
  fillAlpha: number;
  corner: number;
}
