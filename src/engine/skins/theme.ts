import type { DisplayObject } from '../display/DisplayObject.ts';
import { uiHooks } from '../hooks.ts';
import { onReset } from '../reset.ts';
import { parseXml, type XmlElement } from './xml.ts';

/** "default.thm.json": skin name to its markup (begins with "<") or to the file that holds it. */
export interface ThemeFile { skins: Record<string, string> }

type SkinClass = new () => DisplayObject | object;

const classes = new Map<string, SkinClass>();
/** Markup, or what it was parsed to when the skin was first used. */
const skins = new Map<string, string | XmlElement>();

/** Lets skins name a class by text, which survives minifying. */
export function registerSkinClass(name: string, type: SkinClass): void {
  classes.set(name, type);
}

export function skinClass(name: string) {
  return classes.get(name);
}

/** The skin of that name, or the markup itself. Reports what is unknown or broken, and answers nothing. */
export function findSkin(name: string): XmlElement | undefined {
  const found = skins.get(name) ?? (name.trimStart().startsWith('<') ? name : undefined);
  if (typeof found === 'object') return found;
  if (found === undefined) console.error(`There is no skin "${name}"`);
  else {
    try {
      const root = parseXml(found);
      skins.set(name, root);
      return root;
    } catch (error) {
      console.error(`Skin "${name}":`, error);
    }
  }
  return undefined;
}

export const theme = {
  /** Loads the list of all skins. From `done` on every name in it resolves at once. */
  load(path: string, done?: () => void, failed?: () => void) {
    uiHooks.fetchTheme(path, (file: ThemeFile | undefined) => {
      if (!file) {
        failed?.();
        return;
      }
      const entries = Object.entries(file.skins);
      let left = entries.length;
      const count = () => {
        if (--left === 0) done?.();
      };
      if (!left) done?.();
      for (const [name, markup] of entries) {
        if (markup.startsWith('<')) {
          skins.set(name, markup);
          count();
        } else {
          uiHooks.fetchTheme(markup, (loaded) => {
            if (loaded !== undefined) skins.set(name, loaded);
            count();
          });
        }
      }
    });
  },

  /** Loads a single skin file. `done` gets the skin's name, or nothing when there is no such file. */
  loadSkin(file: string, done?: (name: string | undefined) => void) {
    uiHooks.fetchTheme(file, (text) => done?.(text === undefined ? undefined : theme.add(text, file)));
  },

  /** Adds a skin's markup under its own name, or that of its file. Answers the name. */
  add(markup: string, file = ''): string {
    const name = /^[^>]*\sname\s*=\s*["']([^"']+)/.exec(markup)?.[1]
      ?? `skins.${file.slice(file.lastIndexOf('/') + 1).replace(/\.\w+$/, '')}`;
    skins.set(name, markup);
    return name;
  },
};

onReset(() => skins.clear());
