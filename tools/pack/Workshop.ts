import type { Faults } from './faults.ts';
import type { Output } from './Output.ts';
import type { Painter } from './Painter.ts';
import type { RoomRecipe } from './recipes.ts';

/** What the makers of pictures, clips, skeletons, fonts and sounds work with. */
export interface Workshop {
  output: Output;
  faults: Faults;
  painter: Painter;
  /** Keys that the client, its skins and its tables name. */
  wanted: ReadonlySet<string>;
  /** The recipes in a folder under `resource/`, by name. */
  recipes(folder: string): Map<string, RoomRecipe>;
}

/** Where the files of a room lie. What the login needs has a place of its own, for it loads first. */
export function folderOf(room: string) {
  return room === 'start' ? room : `assets/${room}`;
}
