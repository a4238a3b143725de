/**
 * For requests whose failure the line has told already: the window that asked stays as it is. A button whose action
 * answers this takes no further tap before the reply.
 */
export const quietly = (request: Promise<unknown>): unknown => request.catch(() => {});
