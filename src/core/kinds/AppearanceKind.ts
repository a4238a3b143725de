/** Kinds of cosmetic items. */
export const AppearanceKind = {
  TITLE: 1, HEAD_PORTRAIT: 2, HEAD_PORTRAIT_BG: 3, SKIN: 4, WEAPON: 5, FASHION: 6, BUBBLE: 7,
} as const;

/** Where they show. */
export const AppearanceSlot = { BODY: 'body', WEAPON: 'weapon', TITLE: 'title', BUBBLE: 'bubble' } as const;
