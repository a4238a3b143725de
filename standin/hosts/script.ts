import { build } from 'esbuild';
import { gameCfg } from '../account/settings.ts';

/** `config.js` of the stand-ins: the client's configuration, and an invented host with a player who is logged in. */
export async function configScript(server: string): Promise<string> {
  const { outputFiles: [host] } = await build({
    entryPoints: ['standin/hosts/page.ts'], bundle: true, write: false, format: 'iife', target: 'es2022', logLevel: 'error',
  });
  return `globalThis._gameCfg_ = ${JSON.stringify(gameCfg(server))};\n${host.text}`;
}
