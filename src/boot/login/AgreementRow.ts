import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { FunctionID } from '../FunctionID.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { platform } from '../PlatformAdapter.ts';

const HEIGHT = 44;
const TEXT_SIZE = 22;
/** Fingers are larger than the box and the words. */
const TOUCH = 64;
const MARGIN = 10;
const TICKED_KEY = 'checkBool';

/** "I have read and agree to the user agreement and the privacy policy", with a box to tick. */
export class AgreementRow extends Group {
  /** Whether the box is ticked: without it nobody logs in. */
  checkBool = true;
  readonly #tick = LoginUtil.createBitmapByName('dl_img_dg_png');

  constructor(openAgreement: () => void, openPrivacy: () => void) {
    super();
    const box = this.addChild(LoginUtil.createBitmapByName('dl_img_dgd_png'));
    this.addChild(this.#tick);
    const finger = this.addChild(Object.assign(new Group(), { width: TOUCH, height: TOUCH, verticalCenter: 0 }));
    finger.x = (box.width - TOUCH) / 2;
    finger.on(TOUCH_TAP, this.#flip, this);
    let width = box.width + MARGIN;
    for (const [id, open] of [[40], [42, openAgreement], [43], [44, openPrivacy]] as [number, (() => void)?][]) {
      const label = this.addChild(Object.assign(new Label(), { size: TEXT_SIZE, x: width, verticalCenter: 0 }));
      label.textFlow = LoginUtil.tr2(id);
      label.touchEnabled = open !== undefined;
      if (open) {
        Object.assign(label, { height: TOUCH, verticalAlign: 'middle' as const });
        label.on(TOUCH_TAP, open);
      }
      width += label.width;
    }
    for (const part of [box, this.#tick]) part.verticalCenter = 0;
    Object.assign(this, { width, height: HEIGHT, horizontalCenter: 0 });
    // who has once ticked it need not do so again
    if (!platform.checkFuncON(FunctionID.CHECK_BP) && !platform.getLocalDataByKey(TICKED_KEY)) this.#show(false);
  }

  #flip() {
    this.#show(!this.checkBool);
    if (!platform.checkFuncON(FunctionID.CHECK_BP)) platform.saveLocalData(TICKED_KEY, true);
  }

  #show(isTicked: boolean) {
    this.checkBool = isTicked;
    this.#tick.visible = isTicked;
  }
}
