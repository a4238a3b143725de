import { transform } from 'esbuild';
import type { Plugin } from 'vite';

/** In a decorated class esbuild sets fields without a value before it calls `super`. */
const FIELDS_TOO_EARLY = /((?:\n\s+this\.\w+ = void 0;)+)(\n\s+super\(\.\.\.arguments\);)/g;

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
      return { code: result.code.replace(FIELDS_TOO_EARLY, '$2$1'), map: result.map };
    },
  };
}
