// npm run build: the game as a folder that any static file server can offer.
import { installPackages } from './setup.mjs';

installPackages();
process.argv.splice(2, 0, 'tools/build.ts');
await import('./run.mjs');
