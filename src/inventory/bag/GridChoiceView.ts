/*
 * Lets the player pick one thing from a grid in a pop-up. Subclasses give the grid, fill it with
 * showChoices and say in take what happens to the choice. Taps arrive as a global event, which is
 * listened to only while the pop-up is open.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { ItemTap } from '../BagRoute.ts';
import { BoxChooseWidget } from './BoxChooseWidget.ts';

/** Things that something can be turned into. */
export class TargetGrid extends BoxChooseWidget {
  override createListParam() {
    return { ...super.createListParam(), height: 480 };
  }
}

/** One thing is taken from a grid: a tap marks it, the button takes it. */
export abstract class GridChoiceView extends PopupView {
  protected abstract readonly grid: BoxChooseWidget;

  protected abstract take(id: number): void;

  override open(..._given: unknown[]): void {
    super.open();
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#mark, this);
  }

  override close(): void {
    super.close();
    // Takes the same function and owner as in open, or the listener would stay.
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#mark, this);
    this.grid.setChooseId(undefined);
  }

  protected showChoices(ids: readonly (number | string)[]): void {
    // Option and item share one id here, so confirm can turn the chosen id straight back into a
    // number.
    this.grid.setData(ids.map((id) => ({ i: String(id), id: String(id), c: '1' })));
  }

  protected confirm(): void {
    const { theChooseId } = this.grid;
    // Without a choice the window just closes and take isn't called.
    if (theChooseId) this.take(Number(theChooseId));
    this.closeWidget();
  }

  #mark({ data }: { data?: unknown }) {
    this.grid.setChooseId(String((data as ItemTap).data.id));
  }
}
