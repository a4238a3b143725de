import { i18n } from '../core/i18n.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { viewOf } from '../core/views.ts';
import { observer } from '../engine/state.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { TabbedView } from '../ui/tabs/TabbedView.ts';
import { TaskConst } from './TaskConst.ts';
import { getFragmentCtor, TaskPage } from './taskPages.ts';

/** The size of who hands out the tasks: milestones may not cover his face, nor his feet show below the progress. */
const SPEAKER: Record<number, number> = { [TaskKind.DAILY]: 232, [TaskKind.GLROY]: 310 };
const USUAL = 330;

/** All of them: who comes back from another one finds each task where it was. */
const PAGES_KEPT = 4;

export interface TaskMianView extends Skins.TaskMainViewSkin {}

/** The window of all tasks. */
@UIDef('skins.TaskMainViewSkin', 'UI_Popup_Top')
export class TaskMianView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  /** Players come back to the same rows, too. */
  override keepChoice(): () => void {
    const chooseTabs = super.keepChoice();
    const kind = this.#kind;
    const returnTo = this.#page?.keepPlace();
    return () => {
      chooseTabs();
      const view = viewOf('TaskMianView');
      if (view?.tabView.currentId === kind && view.#page) returnTo?.(view.#page);
    };
  }

  protected override init(): void {
    super.init();
    this.setHelp(() => ({ desc: i18n(TaskConst.tipCodes[this.#kind]) }));
  }

  override open(): void {
    super.open();
    const { task } = services;
    // pages come and go with their systems, but not while the player looks
    this.setPages(this.tabView, task.btnTabDatas.map(({ id, name }) => ({
      id, name, page: getFragmentCtor(id), condition: () => task.lockOf(id), isRed: () => task.btnTabReds[id].redFlag,
    })), PAGES_KEPT);
    this.pages.open(task.curIndex);
    if (this.#kind !== task.curIndex) task.isPageUnlock(task.curIndex, true);
  }

  override close(): void {
    super.close();
    services.task.init();
  }

  @observer protected changeView(): void {
    const kind = this.#kind;
    const size = SPEAKER[kind] ?? USUAL;
    Object.assign(this.taskBgImg, { source: TaskConst.bgImgs[kind], width: size, height: size });
    this.setTitle(services.task.nameOf(kind));
  }

  get #page() {
    const page = this.getTransaction().getFragment(this.#kind);
    return page instanceof TaskPage ? page : undefined;
  }

  get #kind() {
    return this.tabView.currentId ?? services.task.curIndex;
  }
}
