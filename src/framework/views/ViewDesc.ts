import type { BaseUiView } from './BaseUiView.ts';

/** A class of views: a screen or a pop-up that can be opened. */
export interface ViewClass<T extends BaseUiView = BaseUiView> {
  new (...args: any[]): T;
}

export interface ViewDesc {
  key: number;
  view: ViewClass;
  /** Name of the layer that its views lie in. */
  layer: string;
}

// where `UIDef` keeps what it was told, on the class
export const KEY_VIEW = '__vhash';
export const KEY_LAYER = '__layerId';
export const KEY_SKIN = '__skName';

export interface ViewMarks {
  [KEY_VIEW]?: number;
  [KEY_LAYER]?: string;
  [KEY_SKIN]?: string | readonly string[];
}

let lastKey = -1;

export function nextViewKey(): number {
  return (lastKey += 1);
}

/** The first skin of a class is its own. */
export function skinOf(type: Function): string | undefined {
  return [(type as unknown as ViewMarks)[KEY_SKIN]].flat()[0];
}
