import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';

interface Source {
  icon: string;
  name: string;
  isLocked?: boolean;
  /** Also called while it is locked: it says what opens it. */
  onTap(): unknown;
}

const OPEN = 1;
const LOCKED = 0.6;

export interface SourceRow extends Skins.SourceRowSkin {}

/** A place where something can be got, and the way there. */
export class SourceRow extends ListRow<Source | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.SourceRowSkin';
    this.addComponent(Click).trigger = () => this.data?.onTap();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { icon, name, isLocked = false } = data;
    Object.assign(this.imgIcon, { source: icon, alpha: isLocked ? LOCKED : OPEN });
    Object.assign(this.labName, { text: name, alpha: isLocked ? LOCKED : OPEN });
    this.imgArrow.visible = !isLocked;
    this.imgLock.visible = isLocked;
  }
}

registerSkinClass('SourceRow', SourceRow);
