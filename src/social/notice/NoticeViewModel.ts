import { action, observable } from 'mobx';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { ChatMessage } from '../chat/ChatMessage.ts';

/** Announcements wait here until each has run over the screen. */
export class NoticeViewModel extends ViewModel {
  /** The first one is on show. */
  noticeDatas: ChatMessage[] = [];
  isPlay = false;
  /** Off: the one on show goes on from where its strip was closed. */
  isNextPlay = true;
  /** For how many ms it has been shown before, and since when it is shown. */
  playTimes = 0;
  startTime = 0;
  @observable accessor notObserver = 0;

  static getInstance(): NoticeViewModel {
    return singleton(NoticeViewModel);
  }

  override init(): void {
    this.clearData();
  }

  clearData(): void {
    Object.assign(this, { noticeDatas: [], isPlay: false, isNextPlay: true, playTimes: 0 });
  }

  get playNoticeData(): ChatMessage | undefined {
    void this.notObserver;
    return this.noticeDatas[0];
  }

  @action notify(): void {
    this.notObserver++;
  }

  receiveNoticeStr(message: ChatMessage): void {
    const scene = App.SceneMgr.getCurrScene();
    this.noticeDatas.push(message);
    if (scene && scene !== SceneId.CREATE && !this.#isShown) {
      // reopened by a new one, the one on show begins again
      Object.assign(this, { isNextPlay: true, playTimes: 0 });
      void openView('NoticeView');
    }
    if (this.isPlay) return;
    this.isPlay = true;
    this.playNotice();
  }

  playNotice(): void {
    this.isNextPlay = true;
    this.playTimes = 0;
    this.notify();
  }

  playNextNotice(): void {
    this.noticeDatas.shift();
    if (this.noticeDatas.length) {
      this.playNotice();
      return;
    }
    this.clearData();
    closeView('NoticeView');
  }

  /** A scene has begun: a notice that the last one cut off goes on. */
  isPlayEnd(): void {
    if (!this.isPlay || this.#isShown) return;
    this.isNextPlay = false;
    void openView('NoticeView');
    this.notify();
  }

  get #isShown() {
    return viewOf('NoticeView')?.stage !== undefined;
  }
}
