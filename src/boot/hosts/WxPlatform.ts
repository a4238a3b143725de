/*
 * Fits the shared mini-game behaviour to WeChat. Initialisation runs the common set-up, asks for
 * the consent state and connects bus events to inherited methods, so game code reaches them
 * without knowing the host. The function switches are set last. Two overrides choose the video
 * position and add an identity query after a role is reported.
 */
import { adapterSettings } from './AdapterSettings.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { page } from '../HostPage.ts';
import { MainEvent } from '../MainEvent.ts';
import { MiniGamePlatform } from './MiniGamePlatform.ts';

const HAS = [
  FunctionID.SUBSCRIBE_MESSAGE, FunctionID.INVITATION, FunctionID.ADDTABLE, FunctionID.FOLLOW, FunctionID.ADDMINI,
  FunctionID.CHECK_BP, FunctionID.SDK_VIDEO, FunctionID.SHIELD_SHARE,
];

/** A mini-game in WeChat. */
export class WxPlatform extends MiniGamePlatform {
  protected override get app() {
    return page.wx;
  }

  override init(): boolean {
    super.init();
    // The answer comes through a callback that sets the AUTHORIZATION switch, so that switch may
    // change after init has returned.
    this.authorization();
    const bus = EventMgr.inst;
    bus.on(MainEvent.CREATEAUTHBUTTON, this.createAuthButton, this);
    bus.on(MainEvent.CONVERSATION, this.conversation, this);
    bus.on(MainEvent.SUBSCRIBE_MSG, this.subscribeMsg, this);
    bus.on(MainEvent.GETREALNAME, this.getRealname, this);
    bus.on(MainEvent.GOREALNAME, this.goRealname, this);
    bus.on(MainEvent.SUBSCRIBE, this.subscribe, this);
    bus.on(MainEvent.SHARE, this.share, this);
    bus.on(MainEvent.CHATMONITOR, this.chatMonitor, this);
    bus.on(MainEvent.SHARETOFRIEND, this.shareToFriend, this);
    bus.on(MainEvent.SHAREMESSAGETOFRIEND, this.shareMessageToFriend, this);
    bus.on(MainEvent.CLOSE_SHAREMESSAGETOFRIEND, this.closeShareMessageToFriend, this);
    bus.on(MainEvent.CHANGE_SHARETOFRIEND, this.changeShareToFriend, this);
    bus.on(MainEvent.CREATEVIDEO, this.createVideo, this);
    this.disableFunc(FunctionID.KEFU_VIEW);
    this.disableFunc(FunctionID.FOLLOW_WIN);
    for (const id of HAS) this.enableFunc(id);
    return true;
  }

  protected override videoPosition(type: number) {
    // Kinds count from 1 and the list from 0, so type 1 takes the first entry; a type beyond the
    // list gives undefined.
    return adapterSettings().wxVideos[type - 1];
  }

  protected override afterEntering() {
    // No callback is passed, so a confirmed identity merely sets wxActivityData.isRealname.
    this.getRealnameInfo();
  }
}
