/** What happens to activities, on the event bus; the data is the activity's id. */
export const ActivityEvent = {
  /** It is over, but still listed. */
  CLOSE: 'ON_ACTIVITY_CLOSE',
  /** It is gone, or hides itself. */
  REMOVE: 'ON_ACTIVITY_REMOVE',
  /** Its page or window shows. */
  OPEN_VIEW: 'ON_ACTIVITY_OPEN_VIEW',
  /** One with a window of its own is gone. */
  SINGLETON_REMOVE: 'ON_SINGLETON_ACT_REMOVE',
} as const;

declare global {
  interface BusData {
    [ActivityEvent.CLOSE]: number;
    [ActivityEvent.REMOVE]: number;
    [ActivityEvent.OPEN_VIEW]: number;
    [ActivityEvent.SINGLETON_REMOVE]: number;
  }
}
