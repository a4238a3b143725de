/*
 * Adds rewarded videos and copying to what the phone app's builds share. A video request leaves
 * its callbacks in three fields and starts the native player; the native reply 'videoSuccess'
 * picks them up from there. One request is held at a time, a later one replaces it.
 */
import { host } from '../../engine/host.ts';
import { adapterSettings, isGame } from './AdapterSettings.ts';
import { AppPlatform } from './AppPlatform.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { MainEvent } from '../MainEvent.ts';
import type { VideoRequest } from '../Platform.ts';

/** The phone app as players have it: it also plays rewarded videos and has a clipboard. */
export class AndroidPlatform extends AppPlatform {
  videoCallback: (() => void) | undefined;
  videoTarget: unknown;
  videoAnswered: (() => void) | undefined;

  override init(): boolean {
    super.init();
    // After `super.init`, which turns `SDK_VIDEO` off.
    if (adapterSettings().appVideoGames.some(isGame)) {
      this.enableFunc(FunctionID.SDK_VIDEO);
      EventMgr.inst.on(MainEvent.CREATEVIDEO, this.createVideo, this);
    }
    host.listen('videoSuccess', (text) => {
      // Only 'success' grants the reward; `answered` hears of the end either way.
      if (text === 'success') this.videoCallback?.call(this.videoTarget);
      this.videoAnswered?.();
    });
    return true;
  }

  createVideo({ data }: { data: VideoRequest }): void {
    this.videoCallback = data.callback;
    this.videoTarget = data.callbackTarget;
    this.videoAnswered = data.answered;
    host.call('video', '');
  }

  override copyToClipboard(text: string): void {
    host.call('copyTo', text);
  }
}
