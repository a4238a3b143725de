import { readdirSync, readFileSync } from 'node:fs';
import { relative, resolve } from 'node:path';

/** The folders of `src`, from left to right: each builds upon those before it. */
const ROOMS = [
  'engine', 'boot', 'framework', 'core', 'ui', 'battle', 'heroes', 'home', 'inventory', 'social', 'legion', 'fort', 'pvp',
  'campaign', 'activities', 'tasks', 'growth', 'pay', 'guide', 'game', 'page', 'gallery',
];
const SOURCES = resolve(import.meta.dirname, '../../src');
const HELP = 'What both need goes into a room to the left, such as "core" or "ui"; all else asks `services`, `user` or `route`.';

const isOfTypes = ({ importKind, exportKind, specifiers }) => importKind === 'type' || exportKind === 'type'
  || (specifiers?.length > 0 && specifiers.every((one) => one.importKind === 'type' || one.exportKind === 'type'));

const order = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const file = relative(SOURCES, context.filename);
    const [own] = file.split(/[\\/]/);
    const isBattleAlone = /^battle.simulation/.test(file);
    const check = (node) => {
      const from = node.source?.value;
      if (typeof from !== 'string' || !from.startsWith('.') || isOfTypes(node)) return;
      const target = relative(SOURCES, resolve(context.filename, '..', from));
      const [room] = target.split(/[\\/]/);
      if (room === '..' || !ROOMS.includes(own)) return;
      if (ROOMS.indexOf(room) > ROOMS.indexOf(own)) {
        context.report({ node, message: `Imports that run go to the left only, and "${room}" lies to the right of "${own}". ${HELP}` });
      }
      if (isBattleAlone && (/^engine.(display|components|layout|skins|text|animation)\b/.test(target) || /^(ui|battle.presentation)\b/.test(target))) {
        context.report({ node, message: 'The simulation runs without a screen.' });
      }
    };
    return {
      Program(node) {
        if (!file.startsWith('..') && !ROOMS.includes(own)) {
          context.report({ node, message: `Say in tools/lint/rooms.mjs and ARCHITECTURE.md where "${own}" stands among the rooms: to the right of all that it imports.` });
        }
      },
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    };
  },
};

/** What other files load; tests load only what they try. */
const loaded = new Set();
for (const folder of ['../../src/game', '../../standin'].map((name) => resolve(import.meta.dirname, name))) {
  for (const name of readdirSync(folder, { recursive: true }).filter((one) => one.endsWith('.ts') && !one.endsWith('.test.ts'))) {
    const file = resolve(folder, name);
    for (const [, from] of readFileSync(file, 'utf8').matchAll(/^(?:import|export|\}).*'(\.[^']+)'/gm)) loaded.add(resolve(file, '..', from));
  }
}

const listed = {
  meta: { type: 'problem', schema: [] },
  create: (context) => ({
    Program(node) {
      if (loaded.has(resolve(context.filename))) return;
      const isFeature = /[\\/]feature\.ts$/.test(context.filename);
      // handlers, activities and commands of the server are statements of their own
      const acting = isFeature ? node : node.body.find(({ type }) => type === 'ExpressionStatement');
      const list = isFeature ? 'src/game/features.ts' : 'standin/game/all.ts';
      if (acting) context.report({ node: acting, message: `Nobody loads this file: name it in ${list}.` });
    },
  }),
};

export default { meta: { name: 'rooms' }, rules: { order, listed } };
