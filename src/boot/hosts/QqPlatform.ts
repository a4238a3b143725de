/*
 * Fits the shared mini-game behaviour to QQ by supplying the host object and the video position.
 * Initialisation runs the common set-up first, then lets the bus reach the inherited sharing and
 * video methods and sets the function switches.
 */
import { adapterSettings } from './AdapterSettings.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { page } from '../HostPage.ts';
import { MainEvent } from '../MainEvent.ts';
import { MiniGamePlatform } from './MiniGamePlatform.ts';

const HAS = [FunctionID.ADDTABLE, FunctionID.SDK_VIDEO, FunctionID.ADDMINI, FunctionID.QQ, FunctionID.SHIELD_SHARE];

/** A mini-game in QQ. */
export class QqPlatform extends MiniGamePlatform {
  protected override readonly reportLine = '角色上报,返回支付情况';

  protected override get app() {
    return page.qq;
  }

  override init(): boolean {
    super.init();
    EventMgr.inst.on(MainEvent.SHARE, this.share, this);
    EventMgr.inst.on(MainEvent.CREATEVIDEO, this.createVideo, this);
    for (const id of HAS) this.enableFunc(id);
    this.disableFunc(FunctionID.KEFU_BTN);
    return true;
  }

  /**
   * The kind of video is ignored here, so all of them use the one configured position.
   */
  protected override videoPosition() {
    return adapterSettings().qqVideo;
  }
}
