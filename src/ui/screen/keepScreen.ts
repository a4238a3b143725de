import { App } from '../../framework/App.ts';
import { keepPicture } from '../../framework/views/wholeViews.ts';
import { Layer } from '../views/Layer.ts';

/** All that the player sees now stays there, as a picture below the tips, while something else takes its place. What this answers takes it away. */
export const keepScreen = (): (() => void) => keepPicture(App.StageUtils.getUIStage(), Layer.UI_Tips, 0);
