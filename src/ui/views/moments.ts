import { onReset } from '../../engine/reset.ts';
import { App } from '../../framework/App.ts';
import { UIView } from './UIView.ts';

/** Draws that run. */
const draws = new Set<object>();

export const beginDraw = (draw: object): unknown => draws.add(draw);
export const endDraw = (draw: object): unknown => draws.delete(draw);

/** Whether a draw runs, somebody new arrives or something is celebrated: nothing else speaks meanwhile. */
export const isMoment = (): boolean =>
  draws.size > 0 || [...App.ViewMgr._opens.values()].some((view) => view.stage && view instanceof UIView && view.isMoment());

onReset(() => draws.clear());
