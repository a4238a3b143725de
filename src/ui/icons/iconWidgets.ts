import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { CommIcon } from './CommIcon.ts';
import type { CommIconData } from './CommIconData.ts';
import type { LayerName } from './iconParts.ts';

/** A further mark on icons that are drawn as a row. */
export interface IconWidgetPort {
  readonly display: DisplayObject;
  orginCoord: { x: number; y: number };
  readonly frameName: LayerName;
  updateData(icon: CommIcon, data: CommIconData | undefined): void;
  onEnable(): void;
  onDisable(): void;
}

abstract class IconWidget<T extends DisplayObject = UiImage> implements IconWidgetPort {
  orginCoord = { x: 0, y: 0 };
  readonly frameName: LayerName = 'grpRed';

  constructor(readonly display: T) {
    display.touchEnabled = false;
  }

  abstract updateData(icon: CommIcon, data: CommIconData | undefined): void;
  onEnable(): void {}
  onDisable(): void {}
}

function picture(source: string) {
  return new UiImage(source);
}

/** A dark veil over the icon with a picture on it. */
function veil(source: string, place: object) {
  const group = Object.assign(new Group(), { width: 110, height: 111, touchChildren: false });
  group.addChild(Object.assign(new Rect(), {
    width: 104, height: 105, corner: 16, fillColor: 0, fillAlpha: 0.6, horizontalCenter: 0, verticalCenter: 0,
  }));
  group.addChild(Object.assign(picture(source), place));
  return group;
}

class ChooseWidget extends IconWidget<Group> {
  constructor() {
    super(veil('zr_img_dg_png', { horizontalCenter: 0, verticalCenter: 0 }));
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.visible = data?.widget?.selected === true;
  }
}

class SelectedWidget extends IconWidget {
  override orginCoord = { x: -8, y: -7 };
  override readonly frameName = 'grpFrame';

  constructor() {
    super(picture('zz_img_xzk_png'));
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.visible = data?.widget?.selected === true;
  }
}

class LabelWidget extends IconWidget {
  override orginCoord = { x: -4, y: -4 };
  override readonly frameName = 'grpBorder';

  constructor() {
    super(new UiImage());
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.source = data?.widget?.icon;
    this.orginCoord = data?.widget?.pos ?? this.orginCoord;
    Object.assign(this.display, this.orginCoord);
  }
}

class GrayWidget extends IconWidget<Group> {
  constructor() {
    super(veil('cj_fonts_yyy_png', { x: -2, y: -2 }));
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.visible = data?.widget?.gray === true;
  }
}

class LockedWidget extends IconWidget<Group> {
  constructor() {
    super(veil('com_img_lock_png', { width: 48, height: 48, horizontalCenter: 0, verticalCenter: 0 }));
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.visible = data?.widget?.locked === true;
  }
}

class IsNewWidget extends IconWidget {
  override orginCoord = { x: 72, y: -5 };

  constructor() {
    super(picture('cj_fonts_new_png'));
  }

  updateData(_icon: CommIcon, data: CommIconData | undefined) {
    this.display.visible = data?.widget?.isNew === true;
  }
}

export const iconWidgets = {
  choose: ChooseWidget,
  selected: SelectedWidget,
  label: LabelWidget,
  isGray: GrayWidget,
  isNew: IsNewWidget,
  locked: LockedWidget,
};
export type WidgetName = keyof typeof iconWidgets;

export function addWidget(icon: CommIcon, type: new () => IconWidgetPort): void {
  const widget = new type();
  widget.onEnable();
  widget.updateData(icon, icon.data);
  icon.extraWidget.push(widget);
}

export function removeWidget(widgets: IconWidgetPort[]): void {
  for (const widget of widgets.splice(0)) {
    widget.display.removeSelf();
    widget.onDisable();
  }
}
