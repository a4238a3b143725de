/**
 * The middle of a part on the screen: `BagView.btnUse`, or `TaskView.grpList.0.btnGo` (row 0 of a list). `run` runs code in
 * the game, which knows `viewOf`.
 */
export async function middleOf(place: string, run: (code: string) => Promise<unknown>): Promise<[x: number, y: number]> {
  const [view, ...path] = place.split('.');
  const found = await run(`(() => {
    let part = viewOf('${view}');
    if (!part) return '${view} is not open';
    for (const step of ${JSON.stringify(path)}) {
      const row = Number.isInteger(Number(step)) ? Number(step) : undefined;
      part = row === undefined ? part[step] ?? part.getChildByName?.(step) : part.rowAt?.(row) ?? part.getChildAt?.(row);
      if (!part) return 'there is no part "' + step + '"';
    }
    const { x, y } = part.toStage(part.width / 2, part.height / 2);
    return [Math.round(x), Math.round(y)];
  })()`) as [number, number] | string;
  if (typeof found === 'string') throw new Error(`${place}: ${found}`);
  return found;
}
