import type { Bitmap } from '../../engine/display/Bitmap.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { resources } from '../../engine/resources/resources.ts';
import { LoginUtil } from '../LoginUtil.ts';
import type { ServerRecord } from '../MainData.ts';
import { fitText } from './fitText.ts';

const SIZE = { width: 381, height: 64 };
const STATE_X = 18;
const NAME = { x: 90, size: 24, maxWidth: 164 };
const KIND = { x: 264, size: 24, textColor: 0xc3b9a5 };

/** One server on the login screen, with its state and why it is there. */
export class ServerBar extends Group {
  readonly #state: Bitmap;
  readonly #name = Object.assign(new Label(), { x: NAME.x, verticalCenter: 0 });

  constructor(kind: string) {
    super();
    Object.assign(this, SIZE, { horizontalCenter: 0 });
    this.addChild(LoginUtil.createBitmapByName('dl_img_fwqk_png'));
    this.#state = this.addChild(Object.assign(LoginUtil.createBitmapByName(''), { x: STATE_X, verticalCenter: 0 }));
    this.addChild(this.#name);
    this.addChild(Object.assign(new Label(kind), { ...KIND, verticalCenter: 0 }));
  }

  /** The state can be shown as another than the server's own. Without a server the bar invites to choose one. */
  show(server: ServerRecord | undefined, label = server?.label ?? '') {
    this.#state.texture = server && resources.get(LoginUtil.getLabelTag2(label));
    fitText(this.#name, server?.ne ?? LoginUtil.tr(14), NAME.size, NAME.maxWidth);
  }
}
