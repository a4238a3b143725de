const FORBIDDEN = ['外挂', '代练', '笨蛋'];

/** The places of forbidden words, "start:end" each. */
export function findWords(text: string): Record<string, string> {
  const found = FORBIDDEN.flatMap((word) =>
    [...text.matchAll(new RegExp(word, 'g'))].map(({ index }) => [`${index}:${index + word.length}`, word]));
  return Object.fromEntries(found);
}
