import type { DisplayObject } from './DisplayObject.ts';

/** "default.thm.json": skin name to its markup (begins with "<") or to the file that holds it. */
export interface ThemeFile { skins: Record<string, string> }

export declare const theme: {
  load(path: string, done?: () => void): void;
  loadSkin(file: string, done?: () => void): void;
  has(name: string): boolean;
};
/** Lets skins name a class by text, which survives minifying. */
export declare function registerSkinClass(name: string, type: new () => DisplayObject | object): void;
