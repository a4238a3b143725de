import { openViewWithin } from '../../../core/views.ts';

/** Clouds have closed over the screen by then, and stay closed for as long. */
export const CLOUDED_MS = 800;

/** Clouds that come later would close over what has taken the old place already. */
export const openClouds = () => openViewWithin(CLOUDED_MS, 'CloudView');
