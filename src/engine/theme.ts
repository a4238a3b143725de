import type { DisplayObject } from './DisplayObject.ts';

export declare const theme: {
  load(path: string, done?: () => void): void;
  loadSkin(file: string, done?: () => void): void;
  has(name: string): boolean;
};
/** Lets skins name a class by text, which survives minifying. */
export declare function registerSkinClass(name: string, type: new () => DisplayObject | object): void;
