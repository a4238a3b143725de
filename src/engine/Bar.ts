import type { DisplayObject } from './DisplayObject.ts';
import type { Label } from './Label.ts';
import { Component } from './Component.ts';

export declare class Bar extends Component {
  value: number;
  maximum: number;
  slideDuration: number;
  labelDisplay?: Label;
  thumb?: DisplayObject;
  labelFunction: ((value: number, maximum: number) => string) | undefined;
}
