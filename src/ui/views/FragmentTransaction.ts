import type { Container } from '../../engine/display/Container.ts';
import { Pair } from '../../framework/data/Pair.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import { skinOf } from '../../framework/views/ViewDesc.ts';
import { App } from '../../framework/App.ts';
import { chosenTabs, type ChosenTabs, returnToTabs } from '../tabs/chosenTabs.ts';
import type { Fragment } from './Fragment.ts';

export type FragmentClass = new (id: number) => Fragment;

/** The view that the pages belong to. */
interface PageContext {
  getContainer(): Container | undefined;
}

/** Makes, shows and drops the tab pages of one view. Unless told otherwise it shows one and keeps three. */
export class FragmentTransaction {
  readonly #pages = new Map<number, Pair<FragmentClass, Container>>();
  /** In the order in which they were made. */
  #loaded: Fragment[] = [];
  /** In the order in which they were shown. */
  #shown: Fragment[] = [];
  #stackSize = 3;
  #showLimit = 1;
  /** Tabs to choose on pages that are still to come. */
  #wanted = new Map<number, ChosenTabs>();

  constructor(private readonly context: PageContext) {}

  /** Names the class and the container of a page; that of the view if none is given. */
  add(id: number, type: FragmentClass, container = this.context.getContainer()): this {
    if (!container) throw new Error('Missing container while add widget !');
    this.#pages.set(id, new Pair(type, container));
    return this;
  }

  push(ids: readonly number[], typeOf: (id: number) => FragmentClass): void {
    for (const id of ids) this.add(id, typeOf(id));
  }

  /** Opens a page with the argument, in place of the one on screen. One that is on screen stays as it is. */
  show(id: number, argument?: unknown): void {
    if (this.#shown.some((page) => page.id === id)) return;
    const registered = this.#pages.get(id);
    if (!registered) {
      console.error(`No page has the id ${id}`);
      return;
    }
    this.#makeRoom();
    const kept = this.getFragment(id);
    const page = kept ?? this.#make(id, registered.k);
    Object.assign(page, { isOpening: true, isClosed: false, visible: true });
    this.#shown.push(page);
    this.#open(page, registered.v, !kept, argument);
  }

  hide(id: number, argument?: unknown): void {
    const page = this.#shown.find((shown) => shown.id === id);
    if (!page) return;
    this.#shown = this.#shown.filter((shown) => shown !== page);
    Object.assign(page, { isClosed: true, visible: false });
    page.removeSelf();
    page.close(argument);
  }

  onResume(): void {
    for (const page of [...this.#shown]) page.onResume();
  }

  /** Hides and drops a page, and forgets its class. */
  detach(id: number): void {
    this.hide(id);
    this.remove(id);
  }

  /** Drops a loaded page, given itself or by its id, and forgets its class. */
  remove(which: number | Fragment): void {
    const page = typeof which === 'number' ? this.getFragment(which) : which;
    this.#pages.delete(typeof which === 'number' ? which : which.id);
    if (page) this.#destroyView(page);
  }

  destroy(): void {
    for (const id of [...this.#pages.keys()]) this.detach(id);
    this.#loaded = [];
    this.#shown = [];
    this.#wanted.clear();
  }

  /** What is chosen in the rows of tabs on the pages that show. */
  chosenTabs(): Map<number, ChosenTabs> {
    return new Map(this.#shown.map((page) => [page.id, chosenTabs(page)]));
  }

  /** The player comes back to them: a page whose code is still to come chooses them when it shows. */
  returnToTabs(chosen: ReadonlyMap<number, ChosenTabs>): void {
    this.#wanted = new Map(chosen);
    for (const page of this.#shown) this.#returnTo(page);
  }

  /** How many pages stay loaded. */
  setStackSize(count: number): void {
    this.#stackSize = count;
    this.#checkStack();
  }

  /** How many pages show side by side. There is room for one more afterwards. */
  setShowLimit(count: number): void {
    this.#showLimit = count;
    this.#makeRoom();
  }

  getFragment(id: number): Fragment | undefined {
    return this.#loaded.find((page) => page.id === id);
  }

  #make(id: number, type: FragmentClass) {
    const page = new type(id);
    this.#loaded.push(page);
    this.#checkStack();
    return page;
  }

  #open(page: Fragment, container: Container, isNew: boolean, argument: unknown) {
    page.$setSkin(skinOf(page.constructor));
    // one without a size of its own fills its container
    if (!page.width) page.width = '100%';
    if (!page.height) page.height = '100%';
    container.addChild(page);
    if (isNew) page.onCreateView();
    page.isOpening = false;
    page.open(argument);
    // who turns the pages sees them whole
    page.getComponent(ObserverBehavior)?.startAll();
    // some choose their first tab a frame later
    if (this.#wanted.has(page.id)) void App.TimerMgr.nextFrame().then(() => this.#returnTo(page));
  }

  #returnTo(page: Fragment) {
    const chosen = this.#wanted.get(page.id);
    this.#wanted.delete(page.id);
    if (chosen && !page.isClosed) returnToTabs(page, chosen);
  }

  /** Hides the pages shown longest, until one more may show. */
  #makeRoom() {
    while (this.#shown.length && this.#shown.length >= this.#showLimit) this.hide(this.#shown[0].id);
  }

  /** Drops the pages made first, whenever they were last used. */
  #checkStack() {
    while (this.#loaded.length > this.#stackSize) {
      const [oldest] = this.#loaded;
      this.hide(oldest.id);
      this.#destroyView(oldest);
    }
  }

  #destroyView(page: Fragment) {
    page.onDestroyView();
    this.#loaded = this.#loaded.filter((loaded) => loaded !== page);
  }
}
