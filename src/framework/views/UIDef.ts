import { singleton } from '../singleton.ts';
import { KEY_LAYER, KEY_SKIN, KEY_VIEW, type ViewClass, type ViewMarks } from './ViewDesc.ts';
import { ViewMgr } from './ViewMgr.ts';

let nextKey = 0;

/** Declares a view: its skin, and the layer it opens in. A tab page has no layer. */
export function UIDef(skin: string | string[] | undefined, layer?: string) {
  return function (type: Function & { prototype: any }, _context?: ClassDecoratorContext<any>) {
    const marks = type as unknown as ViewMarks;
    if (skin) marks[KEY_SKIN] = skin;
    if (!layer) return;
    marks[KEY_VIEW] = nextKey++;
    marks[KEY_LAYER] = layer;
    injectView(type as unknown as ViewClass);
  };
}

export function injectView(type: ViewClass) {
  const marks = type as unknown as ViewMarks;
  singleton(ViewMgr).register(marks[KEY_VIEW]!, type, marks[KEY_LAYER]!);
}
