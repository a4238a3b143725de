/** How many thresholds of a list such as "3|6|9" a value has reached. */
export function stagesReached(thresholds: string | number | undefined, value: number): number {
  return String(thresholds ?? '').split('|').filter((threshold) => threshold && Number(threshold) <= value).length;
}
