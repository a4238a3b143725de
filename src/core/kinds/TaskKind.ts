/**
 * Numbers the kinds of tasks; NEWBIE is 0, thus falsy.
 */
export const TaskKind = { NEWBIE: 0, DAILY: 1, GLROY: 2, FINDBACK: 3 } as const;
