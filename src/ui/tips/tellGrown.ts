import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { isStillHere } from '../../framework/place.ts';
import { ToastUtils } from './ToastUtils.ts';

const Text = { active: 140, star: 21611, broken: 21612, advanced: 21613 } as const;

/** A line that tells how a hero or a thing has grown, for who doesn't see it on its page. */
export const tellGrown = (id: number, how: keyof typeof Text): void => ToastUtils.showTipsDownToUp(`${ItemConfig.getData(id)?.name} ${i18n(Text[how])}`);

/** The same right after the reply, where the page shows it to everybody who is still there. */
export const tellGrownLate: typeof tellGrown = (...grown) => void (isStillHere() || tellGrown(...grown));
