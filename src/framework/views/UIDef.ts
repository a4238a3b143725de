import type { Layer } from '../../ui/views/Layer.ts';
import { singleton } from '../singleton.ts';
import { KEY_LAYER, KEY_SKIN, KEY_VIEW, nextViewKey, type ViewClass, type ViewMarks } from './ViewDesc.ts';
import { ViewMgr } from './ViewMgr.ts';

type Marks<Parts> = (type: abstract new (...args: any[]) => Parts, context?: ClassDecoratorContext<any>) => void;

type SkinName = keyof SkinParts;
export type LayerName = Extract<(typeof Layer)[keyof typeof Layer], string>;

/**
 * Declares a view: its skin, followed by those of its rows, and the layer it opens in. A tab page has no layer.
 * The class must have the parts of its skin: `interface DepotView extends Skins.DepotViewSkin {}`.
 */
export function UIDef<Name extends SkinName>(skin: Name | readonly [Name, ...SkinName[]], layer?: LayerName): Marks<SkinParts[Name]>;
export function UIDef(skin: undefined, layer: LayerName): Marks<object>;
export function UIDef(skin: string | readonly string[] | undefined, layer?: string): Marks<any> {
  return function (type) {
    const marks = type as unknown as ViewMarks;
    if (skin) marks[KEY_SKIN] = skin;
    if (!layer) return;
    marks[KEY_VIEW] = nextViewKey();
    marks[KEY_LAYER] = layer;
    injectView(type as unknown as ViewClass);
  };
}

export function injectView(type: ViewClass) {
  const marks = type as unknown as ViewMarks;
  singleton(ViewMgr).register(marks[KEY_VIEW]!, type, marks[KEY_LAYER]!);
}
