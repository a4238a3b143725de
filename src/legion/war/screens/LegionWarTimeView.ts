import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { DateUtils } from '../../../core/values/DateUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { WorkSelectItem } from '../../../ui/widgets/WorkSelectItem.ts';
import '../../flag/LegionFlag.ts';
import { LegionViewModel } from '../../LegionViewModel.ts';
import { LegionWarState } from '../LegionWarDefine.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';

const Text = {
  confirm: 4, officersOnly: 2919, changeLater: 2942, until: 2943, choose: 2944, hour: 2945, current: 2947,
} as const;
const PLACES = [[10, 30], [310, 30], [10, 90], [310, 90]] as const;
/** Until the server has told the day. */
const USUAL_DAY = 3;

export interface LegionWarTimeView extends Skins.LegionWarTimeViewSkin {}

/** At which hour the legion fights. */
@UIDef(['skins.LegionWarTimeViewSkin', 'skins.WorkSelectItemSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionWarTimeView extends PopupView {
  readonly #war = LegionWarViewModel.getInst();
  readonly #choices = new Map<string, WorkSelectItem>();
  curTime: string | undefined;

  protected override init(): void {
    this.btn.label = i18n(Text.confirm);
    this.descTxt.text = i18n(Text.choose);
    this.btn.onclick = () => this.#confirm();
    this.#war.atkHours.slice(0, PLACES.length).forEach((hour, place) => {
      const [x, y] = PLACES[place];
      const choice = this.itemGrp.addChild(Object.assign(new WorkSelectItem(), { x, y, width: 280 }));
      choice.addComponent(Click).trigger = () => this.#choose(hour);
      this.#choices.set(hour, choice);
    });
  }

  #choose(hour: string | undefined) {
    this.curTime = hour;
    for (const [of, choice] of this.#choices) choice.updateSelect(of === hour);
  }

  @observer protected updateFlag(): void {
    this.flag.updateData(LegionViewModel.getInst().flagData);
  }

  @observer protected updateTimes(): void {
    const { wd = USUAL_DAY, ah } = user.legionWar;
    const day = DateUtils.dayOfWeek(wd);
    this.timeTxt.textFlow = tr1(Text.until, `${day} ${this.#war.prepareEndTime}`);
    for (const [hour, choice] of this.#choices) {
      choice.updateName(i18n(Text.hour, `${day} ${hour}:00:00`, TextColor._GRAY, Number(hour) === ah ? i18n(Text.current) : ''));
    }
    this.#choose([...this.#choices.keys()].find((hour) => Number(hour) === ah));
  }

  #confirm() {
    if (user.legionWar.state !== LegionWarState.JOIN) return ToastUtils.showTipsDownToUp(i18n(Text.changeLater));
    if (!this.#war.isOfficer) return ToastUtils.showTipsDownToUp(i18n(Text.officersOnly));
    return this.curTime && this.#war.legionWarChangeTime(Number(this.curTime));
  }
}
