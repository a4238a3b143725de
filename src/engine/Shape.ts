import { DisplayObject } from './DisplayObject.ts';

export declare class Shape extends DisplayObject {
  clear(): void;
  fill(colour: number, alpha?: number): void;
  endFill(): void;
  line(width: number, colour: number): void;
  moveTo(x: number, y: number): void;
  lineTo(x: number, y: number): void;
  rect(x: number, y: number, width: number, height: number): void;
  roundRect(x: number, y: number, width: number, height: number, corner: number): void;
  circle(x: number, y: number, radius: number): void;
  arc(x: number, y: number, radius: number, from: number, to: number, anticlockwise?: boolean): void;
}
