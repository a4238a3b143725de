import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import type { Container } from '../../engine/display/Container.ts';
import { FortUtils } from '../../fort/FortUtils.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { dressHead } from '../../ui/icons/foeHead.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';

const WIDTH = 110;
const GAP = 8;
/** The cards come by position, the front row first: so many of them stand there. */
const FRONT = 2;

export function iconsAt(parent: Container, x: number, y: number, scale: number): CommIconContainer {
  return Object.assign(CommIconContainer.addContainer(parent, false), { x, y, scaleX: scale, scaleY: scale });
}

export function showIcons(icons: CommIconContainer, data: readonly CommIconData[], gap: number): void {
  icons.clear();
  icons.push(data.map((one) => CommIcon.create(one))).combineDrawCall(WIDTH, gap);
}

/** The back row to the left, the front row to the right, as they come at the player. */
export function showLineUp(back: CommIconContainer, front: CommIconContainer, lineUp: LineUpInfo): void {
  const cards = FortUtils.getAllBattleArrayData(lineUp);
  showIcons(back, cards.slice(FRONT).toReversed(), GAP);
  showIcons(front, cards.slice(0, FRONT).toReversed(), GAP);
  for (const { icon } of [...back.itemArray, ...front.itemArray]) if (icon) dressHead(icon);
}

export const awardIcons = (pairs: string | undefined): CommIconData[] =>
  keyValues.toPairList(pairs).map(({ k, v }) => ({ itemData: ItemConfig.getData(k), count: v }));
