import { MainData } from '../../boot/MainData.ts';

/** What this edition of the game leaves out. */
export const edition = { isReduced: false };

/** Whether some features are hidden or worded otherwise. */
export const versionDisable = () => edition.isReduced;

/** Systems that sell something: callers hide them where nothing can be bought. */
export const PAY_SYSTEM_IDS: readonly number[] = [41, 49, 63, 64, 85];

/** The account server's switches for video and sharing, in this order. */
const isClosed = (index: number) => MainData.accountData?.closeVideoOrShare?.split(',')[index] === 'true';

export const isCloseVideo = () => isClosed(0);
export const isCloseShare = () => isClosed(1);
