/** The newest wish for each view whose code still loads, by the view's name. Closing the view ends it. */
export const wishes = new Map<string, symbol>();
