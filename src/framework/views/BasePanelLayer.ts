import { Group } from '../../engine/components/Group.ts';

/** The band of the screen between the top bar and the bottom bar. */
export class BasePanelLayer extends Group {
  constructor() {
    super();
    Object.assign(this, {
      width: '100%', height: '87.96875%', top: '3.4375%', bottom: '8.59375%', touchEnabled: false,
    });
  }
}
