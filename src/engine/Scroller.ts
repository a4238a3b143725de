import type { Group } from './Group.ts';
import type { TouchScroll } from './TouchScroll.ts';
import { Component } from './Component.ts';

export declare class Scroller extends Component {
  viewport: Group | undefined;
  policyH: 'auto' | 'on' | 'off';
  policyV: 'auto' | 'on' | 'off';
  enabled: boolean;
  bounces: boolean;
  throwSpeed: number;
  scrollBarV?: Component & { autoHide: boolean };
  stopAnimation(): void;
  protected touchH: TouchScroll;
  protected touchV: TouchScroll;
  readonly movedByTouch: boolean;
  protected horizontalUpdateHandler(position: number): void;
  protected horizontalEndHandler(): void;
  protected verticalUpdateHandler(position: number): void;
  protected verticalEndHanlder(): void;
}
