/** Reads "#53DC74", "0xC8E5FD" or decimal text; anything else is no colour. */
export function colourFrom(value: number | string): number | undefined {
  if (typeof value === 'number') return value;
  const text = value.trim();
  if (!/^(#[\da-f]{1,6}|0x[\da-f]{1,6}|\d+)$/i.test(text)) return undefined;
  return Number(text.replace('#', '0x'));
}

export function cssColour(colour: number) {
  return `#${colour.toString(16).padStart(6, '0')}`;
}
