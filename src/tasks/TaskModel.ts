import { action, observable } from 'mobx';
import { OnlineGiftModel, type OnlineState } from '../activities/onlineGift/OnlineGiftModel.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { mapUpdate } from '../core/merge.ts';
import { socket } from '../core/socket.ts';
import type { Message } from '../framework/network/Message.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import type { TaskRecord, TaskRecords } from './TaskRecord.ts';

/** What the server tells of tasks; each reply and push carries some of it. */
interface TaskState {
  /** Daily tasks. */
  dt: TaskRecords;
  /** Glory tasks. */
  gt: TaskRecords;
  /** Tasks of new players that are still open. */
  mg: TaskRecords;
  /** Points of the day. */
  p: number;
  /** Gifts that were taken for them. */
  dg: number[];
  /** Glory points. */
  tc: number;
  /** Gifts that were taken for them. */
  tg: number[];
  /** The gift that comes next. */
  nid: number;
}
type Claimed = Partial<TaskState> & { ob: AwardEntry[]; am?: TaskRecords };
type Deltas = Record<string, Partial<TaskRecord> | null>;
/** After midnight the glory points have another name. */
type NewDay = Partial<Pick<TaskState, 'dt' | 'dg' | 'p'>> & { pt?: number };

declare global {
  interface Protocol {
    3771: () => TaskState & OnlineState;
    3772: () => NewDay & OnlineState;
    3773: () => { udt: Deltas };
    3774: (asked: { id: number }) => Claimed;
    3775: (asked: { id: number }) => Claimed;
    3776: (asked: { id: number }) => Claimed;
    3777: (asked: { id: number }) => Claimed;
    3779: () => { udt: Deltas };
    3780: () => { unt: Deltas };
    3781: (asked: { id: number }) => { ob: AwardEntry[]; id: number; sm?: TaskRecord };
  }
}

type Tasks = Map<number, TaskRecord>;

/** The tasks of new players, of the day, and for glory, with the points they bring and the gifts for those. */
export class TaskModel {
  readonly dailyTask: Tasks = observable.map();
  readonly glroyTask: Tasks = observable.map();
  /** Leave when they are claimed. */
  readonly newbieTask: Tasks = observable.map();
  /** Points of the day. */
  @observable accessor p: number | undefined;
  @observable accessor dailyGiftId: number[] = [];
  /** Glory points. */
  @observable accessor tc: number | undefined;
  readonly glroyGiftId = observable.set<number>();
  @observable accessor nid: number | undefined;
  /** Gifts for time in the game: they come with the tasks. */
  readonly onlineModel = new OnlineGiftModel();

  async loadData(): Promise<void> {
    const body = await socket.fetch(3771);
    this.#registerPushMsg();
    // claims only add to them
    if (body.tg) this.glroyGiftId.replace(body.tg);
    this.#merge(body);
    this.onlineModel.loadData(body);
  }

  async getDailytaskReq(id: number): Promise<void> {
    const { ob, p, am } = await socket.fetch(3774, { id });
    ItemUtils.showItems(ob);
    this.#merge({ p, dt: am });
  }

  async getGlroytaskReq(id: number): Promise<void> {
    const { ob, tc, am } = await socket.fetch(3775, { id });
    ItemUtils.showItems(ob);
    this.#merge({ tc, gt: am });
  }

  async getDailyGiftReq(id: number): Promise<void> {
    const { ob, dg } = await socket.fetch(3776, { id });
    // its window has shown them
    ItemUtils.showItems(ob);
    this.#merge({ dg });
  }

  async getGlroyGiftReq(id: number): Promise<void> {
    const { ob, tc, tg, nid } = await socket.fetch(3777, { id });
    ItemUtils.showItems(ob);
    this.#merge({ tc, tg, nid });
  }

  /** The next one of its chain takes its place. */
  async getNewbieTask(asked: number): Promise<void> {
    const { ob, id, sm } = await socket.fetch(3781, { id: asked });
    ItemUtils.showItems(ob);
    this.updateNewbieTaskPush({ ...(sm && { [sm.id]: sm }), [id]: null });
  }

  /** Partial records change what is known; null removes a task. */
  @action updateNewbieTaskPush(deltas: Deltas = {}): void {
    for (const [key, delta] of Object.entries(deltas)) {
      const id = Number(key);
      const known = this.newbieTask.get(id);
      if (!delta) this.newbieTask.delete(id);
      // a new record, so that its row is drawn again
      else this.newbieTask.set(id, { ...known, ...delta } as TaskRecord);
    }
  }

  #registerPushMsg() {
    const pushes: [3772 | 3773 | 3779 | 3780, (message: Message) => void][] = [
      [3772, this.#missionReset], [3773, ({ body }) => replace(this.dailyTask, body.udt)],
      [3779, ({ body }) => replace(this.glroyTask, body.udt)], [3780, ({ body }) => this.updateNewbieTaskPush(body.unt)],
    ];
    for (const [opcode, handler] of pushes) {
      socket.removeListener(opcode);
      socket.addListener(opcode, handler);
    }
  }

  readonly #missionReset = ({ body }: Message) => {
    const { dt, dg, p, pt } = body as NewDay;
    this.#merge({ dt, dg, p, tc: pt });
    this.onlineModel.Reset(body);
  };

  /** What is missing stays as it was. */
  @action #merge({ dt, p, dg, gt, tc, tg, nid, mg }: Partial<TaskState>) {
    if (dt) mapUpdate(this.dailyTask, dt);
    if (gt) mapUpdate(this.glroyTask, gt);
    if (mg) mapUpdate(this.newbieTask, mg);
    this.p = p ?? this.p;
    this.tc = tc ?? this.tc;
    this.nid = nid ?? this.nid;
    this.dailyGiftId = dg ?? this.dailyGiftId;
    for (const id of tg ?? []) this.glroyGiftId.add(id);
  }
}

const replace = action((tasks: Tasks, records: TaskRecords = {}) => {
  for (const [id, record] of Object.entries(records)) if (record) tasks.set(Number(id), record);
});
