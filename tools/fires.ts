import { openStudio } from './openStudio.ts';
import { COARSE, columnsOf, STRIPS } from './pack/clips.ts';
import { Faults } from './pack/faults.ts';
import { listFiles } from './pack/files.ts';
import { readRecipes } from './pack/recipes.ts';
import { savePhoto } from './pack/webp.ts';

/** npm run fires [-- zd_mc_blast]: photographs the fire and smoke of all clips, or of those whose names begin so. */
const PHOTOGRAPHED = ['blast', 'hit', 'muzzle', 'shell', 'missile', 'smoke', 'fire'];
const wanted = process.argv.slice(2);
const studio = await openStudio('fires');
const recipes = readRecipes({ files: listFiles('resource/clips', '.csv'), tables: {}, wanted: [], faults: new Faults() });
for (const { recipe } of recipes.values()) {
  const { name, template, width, height, icon } = recipe;
  // what falls, and what has a picture of its own, stays drawn
  if (!PHOTOGRAPHED.includes(template) || icon || (wanted.length && !wanted.some((start) => name.startsWith(start)))) continue;
  const frames = recipe.number('frames', 12);
  const colour = recipe.text('colour') ? recipe.colour('colour', '') : undefined;
  const taken = await studio.call('strip', template, { width, height, frames, colour, isCloud: recipe.flag('cloud') }, columnsOf(frames), recipe.text('ahead') === 'left');
  await savePhoto(`${STRIPS}/${name}.webp`, taken, 'moving', COARSE);
}
await studio.close();
