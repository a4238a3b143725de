/*
 * Base of the pages on which the chosen mecha grows: it shows that mecha in the header and leaves
 * the cost to its subclasses, whose drawCost runs on every open.
 */
import { observer } from '../../engine/state.ts';
import type { IconPlace } from '../../ui/icons/IconPlace.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { MechaHeader } from './MechaHeader.ts';
import { MechaViewModel } from './MechaViewModel.ts';

/** A page on which the chosen mecha grows for one kind of goods. */
export abstract class MechaGrowthPage extends Fragment {
  /**
   * Only declared, so no field is created here that would overwrite the part with undefined.
   */
  declare header: MechaHeader;
  declare grpIcon: IconPlace;
  protected readonly model = MechaViewModel.getInst();

  protected abstract drawCost(): void;

  override open(): void {
    this.drawCost();
  }

  @observer protected drawMecha(): void {
    const { mecha } = this;
    // The spread reads every field of the mecha within the observer, not just those that the
    // header uses.
    if (mecha) this.header.show({ ...mecha });
  }

  protected get mecha() {
    return this.model.getMsDataVo(this.model.uid);
  }
}
