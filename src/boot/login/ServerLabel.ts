import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { type AccountRole, MainData, type ServerRecord } from '../MainData.ts';
import { fitText } from './fitText.ts';

const SIZE = { width: 432, height: 84 };
const STATE_X = 18;
/** Between the state on the left and as much room on the right. */
const NAME = { size: 26, sizeWithRole: 24, aboveMiddle: 16, maxWidth: 256 };
const ROLE = { size: 20, belowMiddle: 18, textColor: 0xc3b9a5 };
/** The label whose picture stands for the way back into the game. */
export const BACK_LABEL = '5';

/** A server in the list, with the account's role there. */
export class ServerLabel extends Group {
  constructor(readonly data: ServerRecord) {
    super();
    Object.assign(this, SIZE);
    const { isBackAct, newServer } = MainData.accountData;
    const label = isBackAct && String(newServer?.id) === String(data.id) ? BACK_LABEL : data.label;
    const state = LoginUtil.createBitmapByName(LoginUtil.getLabelTag2(label));
    const role = LoginUtil.getRoleByServerId(data.id);
    this.addChild(LoginUtil.createBitmapByName('dl_btn_fwqlb_png'));
    this.addChild(Object.assign(state, { x: STATE_X, verticalCenter: 0 }));
    const name = this.addChild(Object.assign(new Label(), {
      horizontalCenter: 0, verticalCenter: role ? -NAME.aboveMiddle : 0,
    }));
    fitText(name, data.ne, role ? NAME.sizeWithRole : NAME.size, NAME.maxWidth);
    if (!role) return;
    const { size, belowMiddle, textColor } = ROLE;
    const player = this.addChild(Object.assign(new Label(), { textColor, horizontalCenter: 0, verticalCenter: belowMiddle }));
    fitText(player, roleText(role), size, NAME.maxWidth);
  }
}

/** Name and campaign stage; a role that has no stage yet shows its name alone. */
function roleText({ name, expand = '' }: AccountRole) {
  const second = expand.replace('{', '').replace('}', '').split(',')[1];
  const stage = Number.parseInt(second?.split(':')[1] ?? '', 10);
  return Number.isNaN(stage) ? name : `${name}   ${LoginUtil.tr(25, stage)}`;
}
