import { EventMgr } from '../boot/EventMgr.ts';
import { FunctionID } from '../boot/FunctionID.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { untilAnswered } from '../boot/hosts/untilAnswered.ts';
import { socket } from '../core/socket.ts';
import { singleton } from '../framework/singleton.ts';

/** What a rewarded video is watched for. */
export const VideoType = {
  /** A booster. */
  VIDEO_TYPE1: 1,
  /** The video lottery. */
  VIDEO_TYPE2: 2,
  /** The key of a box, by the box's quality. */
  VIDEO_TYPE3: 3, VIDEO_TYPE4: 4, VIDEO_TYPE5: 5, VIDEO_TYPE6: 6, VIDEO_TYPE7: 7,
} as const;
export type VideoType = (typeof VideoType)[keyof typeof VideoType];

/** Rewarded videos of the host. Without them the reward comes at once. */
export class CreateVideoMgr {
  static readonly keep = true;

  static getInst(): CreateVideoMgr {
    return singleton(CreateVideoMgr);
  }

  /** The callback runs when the video was watched to its end. Done when the video is over, and what the callback asked for has come. */
  async createVideo(callback: (this: any) => unknown, callbackTarget: unknown, type: VideoType): Promise<void> {
    let reward: unknown;
    // phones close the line meanwhile
    const grant = () => {
      reward = socket.heard().then(() => callback.call(callbackTarget));
    };
    if (!platform.checkFuncON(FunctionID.SDK_VIDEO)) reward = callback.call(callbackTarget);
    else await untilAnswered((answered) => EventMgr.inst.event(MainEvent.CREATEVIDEO, { callback: grant, callbackTarget, type, answered }));
    await reward;
  }
}
