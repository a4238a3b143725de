import { DESIGN_WIDTH } from '../../core/screenBorders.ts';
import { openView, viewOf, type ViewName } from '../../core/views.ts';
import { callLater } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';

/** On wide screens so much room is left at each side of what stands in the middle. */
export const besideMiddle = () => Math.max(0, Math.ceil((App.StageUtils.getWidth() - DESIGN_WIDTH) / 2));

/** On wide screens a page is as wide as on a phone, in the middle. Answers how much room is left at each side. */
export function standInMiddle(page: BaseUiView): number {
  const side = besideMiddle();
  if (page.x !== side) Object.assign(page, side ? { x: side, width: DESIGN_WIDTH } : { x: 0, width: '100%' });
  return side;
}

/** Opens a window's page that is a view of its own: without a frame it wouldn't know where the window stands. */
export async function openPage(name: ViewName): Promise<void> {
  await openView(name);
  callLater(() => {
    const page = viewOf(name);
    if (page) standInMiddle(page);
  });
}
