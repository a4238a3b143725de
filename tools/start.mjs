// npm start: whatever is missing, then the servers and the client.
import { installPackages, run } from './setup.mjs';

installPackages();
// a missing picture is named, but keeps nobody from playing
run('node', ['tools/run.mjs', 'tools/pack.ts', '--keep-going']);
process.argv.splice(2, 0, 'standin/main.ts');
await import('./run.mjs');
