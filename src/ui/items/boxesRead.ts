import { windowsSeen } from '../../core/attention.ts';
import { viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../views/Layer.ts';
import { type Box, boxesIn } from './freeBand.ts';

const TOP = 14;
/** So high is an announcement that runs along the upper edge. */
const NOTICE = 30;
/** The share of a battlefield that lies above the armies. */
const SKY = 0.36;

/** What floats over windows begins here: below the camera of a tall phone, and below an announcement. */
export function topOfWindows(): number {
  const notice = viewOf('NoticeView');
  return App.StageUtils.above + (notice?.stage && notice.grpStrip.visible ? NOTICE : TOP);
}

/** Whatever floats over a battlefield ends here: below it the armies fight. */
export const footOfSky = (): number => App.StageUtils.getHeight() * SKY;

/**
 * What is read or tapped where the player is now, also what lies over the windows: their money, who explains something, and
 * a new fight score. The shade of a pop-up lies over the money, too: there it is read only when it is counted up.
 */
export function boxesRead(isCounting = false): Box[] {
  const [bar, guide, score] = [viewOf('StatusBar'), viewOf('GuideView'), viewOf('AvatarScoreView')];
  const windows = windowsSeen();
  const purse = isCounting && !bar?.stage ? viewOf('HomeTopView')?.group : bar?.grpMoney;
  const money = windows[0]?.hasShade() && !isCounting ? undefined : purse;
  const over = [money, guide?.hand, guide?.talk, guide?.tip, score?.scoreGroup].filter((part) => part?.stage);
  return boxesIn([...windows, ...over.map((part) => part!)], LayerMgr.getLayer(Layer.UI_Tips)!);
}
