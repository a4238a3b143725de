import { transform } from 'esbuild';
import type { Plugin } from 'vite';

/**
 * Gives TypeScript files to esbuild. Vite's own transform leaves standard decorators as they
 * stand, and neither Node 20 nor browsers read them yet.
 */
export function typescript(): Plugin {
  return {
    name: 'typescript',
    enforce: 'pre',
    async transform(code, id) {
      const file = id.split('?', 1)[0];
      if (!file.endsWith('.ts') || file.includes('/node_modules/')) return;
      const result = await transform(code, {
        loader: 'ts',
        target: 'es2022',
        sourcefile: file,
        sourcemap: true,
        // `transform` does not read tsconfig.json
        tsconfigRaw: { compilerOptions: { useDefineForClassFields: false, verbatimModuleSyntax: true } },
      });
      return { code: result.code, map: result.map };
    },
  };
}
