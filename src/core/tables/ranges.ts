/** First and last of a range in a cell: "4-10", "4,10" or "4:10"; one number is both. */
export function rangeOf(text: string): [first: number, last: number] {
  const [, first, last = first] = /^(.+?)(?:[-,:](.+))?$/.exec(text) ?? [];
  return [Number(first), Number(last)];
}

/** Whether a value lies in such a range; "51--1" has no end. */
export function isWithin(value: number, text: string): boolean {
  const [first, last] = rangeOf(text);
  return first <= value && (value <= last || last < 0);
}
