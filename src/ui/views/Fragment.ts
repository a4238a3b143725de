import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import { BindingAdapter } from '../../framework/behaviors/BindingAdapter.ts';

/** Base of the tab pages within a view. The view's `FragmentTransaction` makes, shows and drops them. */
export class Fragment extends BaseWidget {
  /** It is being made ready for `open`. */
  isOpening = false;
  isClosed = false;

  constructor(readonly id: number) {
    super();
  }

  /** Overridable, with `super`: once, when the page first lies in its container. */
  onCreateView(): void {
    BindingAdapter.dataBindInit(this);
  }

  /** Overridable: each time the page is shown. */
  open(_argument?: any): void {}

  /** Overridable: each time the page is hidden. */
  close(_argument?: any): void {}

  /** Overridable: the view was opened again with this page still in it. */
  onResume(): void {}

  /** Overridable, with `super`: the page is dropped. */
  onDestroyView(): void {
    BindingAdapter.dataBindDestroy(this);
  }
}
