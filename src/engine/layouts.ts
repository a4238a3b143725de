import type { Group } from './Group.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { EngineObject } from './Dispatcher.ts';

export declare abstract class Layout extends EngineObject {
  gap: number;
  paddingLeft: number;
  paddingRight: number;
  paddingTop: number;
  paddingBottom: number;
  alignH: 'left' | 'center' | 'right' | 'justify';
  alignV: 'top' | 'middle' | 'bottom' | 'justify';
  /** Size of the first row measured, 0 until then. */
  readonly typicalWidth: number;
  readonly typicalHeight: number;
  readonly target: Group | undefined;
}
export type LayoutOptions = Partial<
  Pick<Layout, 'gap' | 'paddingLeft' | 'paddingRight' | 'paddingTop' | 'paddingBottom' | 'alignH' | 'alignV'>
>;
/** Base of the layouts that can place rows which do not exist yet. */
export declare abstract class LinearLayout extends Layout {
  constructor(options?: LayoutOptions);
  protected updateDisplayListVirtual(width: number, height: number): void;
  protected updateDisplayListReal(width: number, height: number): void;
  protected measureReal(): void;
  protected getStartPosition(index: number): number;
  protected getIndexInView(): boolean;
  protected elementSize(index: number): number;
  protected totalSize(): number;
  protected indexAt(position: number): number;
  elementAdded(index: number): void;
  elementRemoved(index: number): void;
}
export declare class HorizontalLayout extends LinearLayout {}
export declare class VerticalLayout extends LinearLayout {}
export declare class TileLayout extends Layout {
  constructor(options?: LayoutOptions & { gapH?: number; gapV?: number; columns?: number; rows?: number; order?: 'rows' | 'columns' });
  gapH: number;
  gapV: number;
  columns: number;
  rows: number;
  order: 'rows' | 'columns';
}
export type RowElement = DisplayObject;
