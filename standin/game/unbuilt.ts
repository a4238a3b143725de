import { handlers } from './game.ts';

/** What the client asks for at each login. Systems that have no file of their own yet have nothing to tell. */
const LOADS = [
  3521, 3002, 3006, 3451, 3601, 3701, 3933, 2092, 3105, 3151, 3352, 3253, 3551, 4361, 4551,
  3402, 2101,
];

for (const opcode of LOADS) if (!handlers.has(opcode)) handlers.set(opcode, () => ({}));
