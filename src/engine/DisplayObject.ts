import type { Container } from './Container.ts';
import type { Filter } from './filters.ts';
import type { Stage } from './Stage.ts';
import { Dispatcher } from './Dispatcher.ts';

export type Length = number | string | undefined;

export declare abstract class DisplayObject extends Dispatcher {
  x: number;
  y: number;
  /** Set a number, "50%" of the parent, or unset for automatic. Read: always a number. */
  get width(): number;
  set width(value: Length);
  get height(): number;
  set height(value: Length);
  scaleX: number;
  scaleY: number;
  /** Degrees clockwise, kept between -180 and 180. */
  rotation: number;
  anchorOffsetX: number;
  anchorOffsetY: number;
  alpha: number;
  visible: boolean;
  inLayout: boolean;
  blendMode: 'normal' | 'add';
  name: string;
  zIndex: number;
  readonly parent: Container | undefined;
  readonly stage: Stage | undefined;
  touchEnabled: boolean;
  left: Length;
  right: Length;
  top: Length;
  bottom: Length;
  horizontalCenter: number | undefined;
  verticalCenter: number | undefined;
  filters: Filter[] | undefined;
  mask: DisplayObject | undefined;
  toStage(x: number, y: number): { x: number; y: number };
  fromStage(x: number, y: number): { x: number; y: number };
  layoutNow(): void;
  removeSelf(): void;
  /** Overridable, with `super` first. */
  protected enteredStage(): void;
  protected leftStage(): void;
}
