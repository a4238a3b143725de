import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import { Component } from '../../engine/components/Component.ts';
import { SCROLL_END } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import '../../ui/lists/CScroller.ts';
import '../../ui/lists/CVerticalLayout.ts';
import { ChatItemRenderer } from './ChatItemRenderer.ts';
import type { ChatMessage } from './ChatMessage.ts';

/** From here on upward the player reads older lines: they stay where they are. */
const READING = -100;
/** Height of an ordinary line. */
const LINE = 136;
/** However many lines come, they are drawn no more often: a flood leaves the game smooth. */
const PAUSE = 200;

export interface MessageList extends Skins.MessageListSkin {}

/** Messages, the newest at the bottom. Who reads older ones is told of new ones. */
export class MessageList extends Component {
  #messages: readonly ChatMessage[] = [];
  #wanted: readonly ChatMessage[] = [];
  #nextDrawing = 0;

  constructor() {
    super();
    this.skinName = 'skins.MessageListSkin';
    Object.assign(this.list, { rendererClass: ChatItemRenderer, rendererSkin: 'skins.ChatItemSkin', source: new ArrayCollection() });
    this.grpTip.visible = false;
    this.grpTip.addComponent(Click).trigger = () => this.scrollToEnd();
    this.scroller.on(SCROLL_END, this.#rested, this);
  }

  /** The oldest message first. */
  showMessages(messages: readonly ChatMessage[]): void {
    this.#wanted = messages;
    const wait = this.#nextDrawing - now();
    if (wait > 0) App.TimerMgr.doTimer(wait, 1, this.#draw, this);
    else this.#draw();
  }

  scrollToEnd(): void {
    this.scroller.init();
    this.grpTip.visible = false;
  }

  clear(): void {
    App.TimerMgr.remove(this.#draw, this);
    this.#messages = [];
    this.#nextDrawing = 0;
    this.list.source!.clear();
    this.scrollToEnd();
  }

  #draw() {
    const [messages, before] = [this.#wanted, this.#messages];
    if (messages.length === before.length && messages.every((message, index) => message === before[index])) return;
    this.#messages = messages;
    this.#nextDrawing = now() + PAUSE;
    const { scrollV } = this.list;
    this.list.source!.replaceAll(messages.toReversed());
    const known = new Set(before.map(({ id }) => id));
    const added = messages.length - 1 - messages.findLastIndex(({ id }) => known.has(id));
    if (scrollV >= READING || !added) return;
    this.grpTip.visible = true;
    this.list.scrollV = scrollV - LINE * added;
  }

  #rested() {
    if (this.list.scrollV > READING) this.grpTip.visible = false;
  }
}

registerSkinClass('MessageList', MessageList);
