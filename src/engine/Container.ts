import { DisplayObject } from './DisplayObject.ts';

export declare class Container extends DisplayObject {
  readonly numChildren: number;
  touchChildren: boolean;
  /** Empty areas let touches through. */
  hollow: boolean;
  autoSort: boolean;
  /** Drawn as one picture until something in it changes. */
  cached: boolean;
  addChild<T extends DisplayObject>(child: T): T;
  addChildAt<T extends DisplayObject>(child: T, index: number): T;
  removeChild(child: DisplayObject | undefined): void;
  removeChildren(): void;
  getChildAt(index: number): DisplayObject | undefined;
  getChildIndex(child: DisplayObject): number;
  setChildIndex(child: DisplayObject, index: number): void;
  getChildByName(name: string): DisplayObject | undefined;
  contains(object: DisplayObject): boolean;
  sortChildren(): void;
}
