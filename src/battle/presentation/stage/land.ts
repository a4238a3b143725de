import { resources } from '../../../engine/resources/resources.ts';

/** A scene's land: its far and its near picture. */
export const picturesOf = (scene: number | string | undefined): [far: string, near: string] => [`${scene}_map_02_jpg`, `${scene}_map_01_png`];

export const loadPictures = (land: readonly string[]): Promise<unknown> => Promise.all(land.map((picture) => resources.load(picture)));
