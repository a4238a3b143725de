/** What rounding may leave over at the end of the content. */
const TINY = 0.01;

/** Whether a view of that size, at that offset, leaves nothing of the content behind it. */
export function isAtEnd(offset: number, view: number, content: number): boolean {
  return offset + view >= content - TINY;
}
