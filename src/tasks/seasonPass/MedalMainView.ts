import { EventMgr } from '../../boot/EventMgr.ts';
import { clock } from '../../core/Clock.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { MedalView } from './MedalView.ts';
import { MedalMonthView, MedalWeekView } from './medalTaskPages.ts';

const Text = { help: 1217, ends: 1209 } as const;
/** Days with hours and minutes; seconds on the last day. */
const LONG = 7;
const getFragmentCtor = (page: number): FragmentClass => [MedalView, MedalWeekView, MedalMonthView][page];

export interface MedalMainView extends Skins.MedalMainViewSkin {}

/** The window of the season pass. */
@UIDef('skins.MedalMainViewSkin', 'UI_Popup_Top')
export class MedalMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const { medal } = services;
    this.setHelp({ desc: i18n(Text.help) });
    this.setPages(this.tabView, medal.btnTabDatas.map(({ id, name }) => ({
      id, name, page: getFragmentCtor(id), isRed: () => medal.btnTabReds[id].redFlag,
    })));
  }

  override open(): void {
    super.open();
    this.pages.open(services.medal.curIndex);
    void App.TimerMgr.nextFrame().then(() => EventMgr.inst.event(GameEvent.OPEN_MEDAL_VIEW));
  }

  @observer protected changeView(): void {
    const { medal } = services;
    const page = this.tabView.currentIndex;
    medal.curIndex = page;
    this.bgImg.source = medal.changeBg(page);
    this.setTitle(medal.getNameByIndex(page));
  }

  @observer protected updateTime(): void {
    void clock().passSecond;
    const left = DateUtils.getCD(user.medal.mcd, user.medal.mrcd);
    this.timeTxt.textFlow = left > 0 ? tr1(Text.ends, DateUtils.formatByType(left, LONG)) : [];
  }
}
