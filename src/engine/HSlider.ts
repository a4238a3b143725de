import type { DisplayObject } from './DisplayObject.ts';
import { Component } from './Component.ts';

export declare class HSlider extends Component {
  minimum: number;
  maximum: number;
  value: number;
  track?: DisplayObject;
  thumb?: DisplayObject;
  protected setValue(value: number): void;
}
