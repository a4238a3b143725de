// npm start: whatever is missing, then the servers and the client.
import { installPackages, run } from './setup.mjs';

installPackages();
run('node', ['tools/run.mjs', 'tools/pack.ts']);
process.argv.splice(2, 0, 'standin/main.ts');
await import('./run.mjs');
