import { observer } from '../../engine/state.ts';
import type { Group } from '../../engine/components/Group.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { MechaHeader } from './MechaHeader.ts';
import { MechaViewModel } from './MechaViewModel.ts';

/** A page on which the chosen mecha grows for one kind of goods. */
export abstract class MechaGrowthPage extends Fragment {
  declare header: MechaHeader;
  declare grpIcon: Group;
  protected readonly model = MechaViewModel.getInst();
  protected icon: CommIcon | undefined;

  protected abstract drawCost(): void;

  override open(): void {
    this.icon = this.grpIcon.addChild(CommIcon.create());
    this.drawCost();
  }

  override close(): void {
    this.header.clear();
    CommIcon.release(this.icon);
    this.icon = undefined;
  }

  @observer protected drawMecha(): void {
    const { mecha } = this;
    if (mecha) this.header.show({ ...mecha });
  }

  protected get mecha() {
    return this.model.getMsDataVo(this.model.uid);
  }
}
