import { readFileSync } from 'node:fs';
import { basename, dirname, parse } from 'node:path';
import { listFiles } from './files.ts';
import { folderOf, type Workshop } from './Workshop.ts';

/** Finished sounds: "common/com_click.mp3" is com_click_wav, whatever the form of the file. */
export function addSounds({ output }: Workshop) {
  for (const file of listFiles('resource/sounds')) {
    const url = `${folderOf(basename(dirname(file)))}/${basename(file)}`;
    output.add(url, readFileSync(file), { file, line: 1 }, `${parse(file).name}_wav`);
  }
}
