import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { App } from '../../framework/App.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { DESIGN_WIDTH } from '../../core/screenBorders.ts';
import { SpaceTimeShowChatItem } from './SpaceTimeShowChatItem.ts';

const SECOND = 1000;
const FLIGHT_MS = 6000;

export interface SpaceTimeChatItem extends Skins.SpaceTimeChatItemSkin {}

/** A lane on which chat lines fly over the screen, one behind the other. */
export class SpaceTimeChatItem extends Component {
  waitList: ChatMessage[] = [];

  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeChatItemSkin';
  }

  /** Only what somebody says flies. */
  push(message: ChatMessage): void {
    if (message.sAct) this.waitList.push(message);
  }

  /** The next one flies when the last one has come in whole. */
  update(): void {
    const last = this.itemGrp.children.at(-1);
    if (!this.waitList.length || (last && last.x >= DESIGN_WIDTH - last.width)) return;
    const item = SpaceTimeShowChatItem.create(this.waitList.shift());
    Object.assign(item, { x: DESIGN_WIDTH, y: 0 });
    this.itemGrp.addChild(item);
    stopTweens(item);
    tween(item).to({ x: -item.width }, FLIGHT_MS, ease.linear).call(() => SpaceTimeShowChatItem.release(item));
  }

  protected override enteredStage(): void {
    super.enteredStage();
    App.TimerMgr.doTimer(SECOND, 0, this.update, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.update, this);
    for (const item of [...this.itemGrp.children]) SpaceTimeShowChatItem.release(item as SpaceTimeShowChatItem);
    this.waitList = [];
  }
}
