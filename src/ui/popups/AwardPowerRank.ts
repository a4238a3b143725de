import { DateUtils } from '../../core/values/DateUtils.ts';
import { tr1 } from '../../core/i18n.ts';
import { App } from '../../framework/App.ts';
import { wholeSeconds } from '../../framework/timing/wholeSeconds.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';

const SECOND = 1000;
/** Days, hours and minutes; below a day seconds too. */
const DURATION = 7;
const Text = { rank: 636, timeLeft: 1750 } as const;

export interface AwardPowerRank extends Skins.AwardPowerRankSkin {}

/** A ranking's title, the player's value in it, and the time until it ends. */
export class AwardPowerRank extends BaseWidget {
  leftTime = 0;
  timerId: number | undefined;
  #passed = wholeSeconds();

  init(title: string, rotation: number): void {
    this.imgTitle.source = title;
    this.imgBg.rotation = rotation;
  }

  updateData(name: string, value: string | number, leftTime = 0): void {
    this.labTip.textFlow = tr1(Text.rank, name, value);
    this.#stop();
    this.leftTime = leftTime;
    this.labTime.visible = this.labTime.inLayout = leftTime > 0;
    if (!(leftTime > 0)) return;
    this.#show();
    this.#passed = wholeSeconds();
    this.timerId = App.TimerMgr.doTimer(SECOND, 0, this.#count, this);
  }

  #count() {
    this.leftTime -= this.#passed();
    if (this.leftTime > 0) this.#show();
    else this.#stop();
  }

  #show() {
    const time = DateUtils.formatByType(this.leftTime * SECOND, DURATION);
    // where it is narrow, the time has a line of its own
    this.labTime.textFlow = tr1(Text.timeLeft, this.skinState === 'narrow' ? `\n${time}` : time);
  }

  #stop() {
    App.TimerMgr.removeByHandler(this.timerId);
    this.timerId = undefined;
  }
}
