/*
 * Takes the player into activities and clears up after those that end. Opening goes from the
 * checks in `openActivity` to `enterActivity`, where the entrance's type decides on the window.
 * The constructor subscribes to the event bus, so news of closing, removal and viewing is handled
 * only once an instance exists. Both endings stop purchases under way, but only a removal closes
 * the activity's own screens.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { windowsOpen } from '../../core/attention.ts';
import { i18n } from '../../core/i18n.ts';
import { brought, viewsOfActivity } from '../../core/features.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, isOneOf, openView, type ViewName, viewOf } from '../../core/views.ts';
import { endWaysOver } from '../../core/wayBack.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActivityConfig, EntranceType } from './ActivityConfig.ts';
import { ActivityEvent } from './ActivityEvent.ts';
import { isReached } from './ActivityViewModel.ts';

const Text = { notOpen: 16, closed: 86, removed: 87 } as const;

interface ActivityNews {
  data: number;
}

/** Opens activities, and tells the player when one ends. */
export class ActivityManager {
  static getInst(): ActivityManager {
    return singleton(ActivityManager);
  }

  constructor() {
    EventMgr.inst.on(ActivityEvent.CLOSE, this.#onClose, this);
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemove, this);
    EventMgr.inst.on(ActivityEvent.OPEN_VIEW, this.#onOpenView, this);
  }

  /** `subId` is for the activity's screen: one of its tabs, for instance. */
  openActivity(activity: number, subId?: unknown): void {
    const model = user.activity.models[activity];
    // Unknown and banned activities end here without a word; only those hidden or not yet reached
    // get the message below.
    if (!model || user.activity.isActBanned(activity)) return;
    if (!model.isActVisible() || !isReached(model)) {
      ToastUtils.showTipsDownToUp(i18n(Text.notOpen));
      return;
    }
    const entrance = ActivityConfig.getActEntrance(activity);
    if (entrance === undefined) console.error(`Activity ${activity} has no entrance: no row of "activity_entrance" names it`);
    else this.enterActivity(entrance, activity, subId);
  }

  /**
   * `activity` matters only to a SHARED entrance: the other types take theirs from the row. HIDDEN
   * matches no branch and opens nothing.
   */
  enterActivity(entrance: number, activity?: number, subId?: unknown): void {
    const data = ActivityConfig.getEnreanceDataMsg(entrance);
    if (!data) return;
    const { type, linke } = data;
    if (type === EntranceType.SHARED) {
      void openView('ActivityView', { data, subActId: activity, subId });
    } else if (type === EntranceType.LINKED) {
      // The window gets the row of `linke`, but begins with the activity of this entrance. `subId`
      // isn't passed on.
      void openView('ActivityView', { data: ActivityConfig.getEnreanceDataMsg(linke)!, subActId: data.activity });
    } else if (type === EntranceType.OWN) {
      // Sent before the view is looked up, so it goes out even where no view is registered and
      // `route` takes over.
      EventMgr.inst.event(ActivityEvent.OPEN_VIEW, Number(data.activity));
      const view = ActivityConfig.facades.get(entrance)?.enterView();
      if (view) void openView(view, (subId === undefined ? undefined : { subId }) as never);
      else route(linke);
    }
  }

  closeActivity(activity: number): void {
    const { type } = ActivityConfig.getEnreanceDataMsg(ActivityConfig.getActEntrance(activity) ?? 0) ?? {};
    if (type !== EntranceType.OWN) return;
    EventMgr.inst.event(ActivityEvent.SINGLETON_REMOVE, activity);
    // nothing in it works any more
    const view = ActivityConfig.activityFacade.get(activity)?.enterView();
    if (view) closeView(view);
  }

  /** Closes what the player was about to buy on its screen. If they have gone on, nothing leads back there. */
  stopSelling(activity: number): void {
    const { section, lastSection } = services.activityView;
    if (section === activity || viewsOfActivity(activity).some(viewOf)) {
      for (const view of brought.counters) closeView(view);
      return;
    }
    // Closing the shared window empties `section`, so `lastSection` has to tell whether the player
    // came from there. After leaving the page of 7, `section` is undefined and `lastSection` 7:
    // 'ActivityView' still counts among the screens of 7.
    endWaysOver(screensOf(activity, lastSection), brought.counters);
  }

  #onClose({ data }: ActivityNews) {
    tellOf(data, Text.closed);
    this.stopSelling(data);
  }

  #onRemove({ data }: ActivityNews) {
    if (!user.activity.models[data]?.isUsedUp) tellOf(data, Text.removed);
    this.stopSelling(data);
    // Has to come before the screens themselves close: `closePopUpsOver` finds the pop-ups by
    // their place above such a screen, and without one it returns at once.
    closePopUpsOver(screensOf(data, services.activityView.section));
    this.closeActivity(data);
    for (const view of viewsOfActivity(data)) closeView(view);
  }

  #onOpenView({ data }: ActivityNews) {
    const model = user.activity.models[data];
    if (model?.firstLoginReddot) model.cancelFirstLoginRed();
  }
}

/** `section`: the activity in the shared window. */
function screensOf(activity: number, section: number | undefined): ViewName[] {
  const own = ActivityConfig.activityFacade.get(activity)?.enterView();
  return [...viewsOfActivity(activity), ...(own ? [own] : []), ...(section === activity ? ['ActivityView' as const] : [])];
}

/** An item's details, for instance, don't stay when the page that has led to them goes. Whole pages do: the player has gone on to them. */
function closePopUpsOver(names: readonly ViewName[]) {
  // With windows [main, ActivityView, details, full page, tip], `place` is 1, `over` holds the
  // last three and `page` is 1 within them: only the details close. Views that hold a 'moment'
  // stay in any case.
  const windows = windowsOpen();
  const place = windows.findIndex((view) => isOneOf(view, names));
  if (place < 0) return;
  const over = windows.slice(place + 1);
  const page = over.findIndex((view) => view.fillsScreen());
  for (const view of page < 0 ? over : over.slice(0, page)) if (view.holds() !== 'moment') App.ViewMgr.closeView(view);
}

function tellOf(activity: number, text: number) {
  // Without a template there is no name to put into the text, so nothing is shown.
  const { actTemp } = user.activity.models[activity]?.data ?? {};
  if (actTemp) ToastUtils.showTipsDownToUp(i18n(text, actTemp.n));
}
