import { Group } from '../engine/components/Group.ts';
import { Label } from '../engine/text/Label.ts';
import { VerticalLayout } from '../engine/layout/layouts.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';

/** Colours of the game's texts and fields. */
export const INK = { normal: 0xfff3d6, quiet: 0xc3b9a5, dark: 0xfff3d6, gain: 0x9be27a, lack: 0xf0806c };

export function label(text: string, options: Partial<Label> = {}): Label {
  return Object.assign(new Label(text), { textColor: INK.normal }, options);
}

/** A page's sections, one below the other. */
export function column(page: Group) {
  const group = new Group();
  Object.assign(group, { left: 24, right: 24, top: 84, bottom: 16, layout: new VerticalLayout({ gap: 12 }) });
  return page.addChild(group);
}

/** A caption, and below it a field of the given height for whatever shows there. */
export function section(parent: Group, caption: string, height: number, ...children: DisplayObject[]) {
  parent.addChild(label(caption, { size: 18, textColor: INK.quiet }));
  const field = new Group();
  Object.assign(field, { width: '100%', height });
  for (const child of children) field.addChild(child);
  return parent.addChild(field);
}
