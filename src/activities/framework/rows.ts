import { htmlParser, i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { Price } from '../../ui/widgets/CostButton.ts';
import type { ActModelBase } from './ActModelBase.ts';

const Text = { claim: 12, go: 413, limit: 1714, unfinished: 1631, over: 3528, lacks: 2070, free: 1725, worth: 1726 } as const;
const PALE = '#E3D7BB';

/** "2/5" behind the word for a limit: how many are left, everywhere. */
export const limitLine = (left: number, limit: number, colour = PALE): TextFlow => htmlParser(i18n(Text.limit, colour, left, limit));

/** On a pack: that it is free, or what it is worth, if the event tells. */
export const packTag = (isFree: boolean, worth?: number | string): string | undefined => (
  isFree ? i18n(Text.free) : worth ? i18n(Text.worth, worth) : undefined
);

export interface EventOffer {
  /** Its product, for money or gift coins. */
  pid?: number | string;
  /** An item in place of that. With neither it is free. */
  cost?: AwardEntry;
  /** How often it was had, and can be; without a limit any number of times. */
  had?: number;
  limit?: number;
  /** Takes what is free or costs an item. */
  claim?(): unknown;
  /** Who lacks the item is told its name, besides being led to it. */
  namesLack?: boolean;
}

/** What one button sells, whatever it costs: the rest of a `CommRow`, or `btn.showPrice(price)` and `btn.onclick = onTap`. */
export function offerRow(model: ActModelBase<any, any>, { pid, cost, had = 0, limit = 0, claim, namesLack = false }: EventOffer) {
  const left = limit > 0 ? Math.max(0, limit - had) : Infinity;
  const isFree = !cost && !pid;
  const goods = isFree && !model.isClose ? RewardState.NOTGET : RewardState.NOTATTAIN;
  const gone = isFree ? RewardState.HASGET : RewardState.NOGOODS;
  const price = (): Price => cost ?? (pid ? services.recharge.priceOf(pid) : 'free');
  const buy = () => {
    if (!cost) return pid ? model.buy(pid) : claim?.();
    if (CommonUtils.computedGoods(cost.k, cost.v)) return claim?.();
    if (namesLack) ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(cost.k)?.name));
    return undefined;
  };
  return {
    state: left ? goods : gone,
    price: !left ? 'soldOut' : model.isClose ? 'over' : price(),
    flow: limit > 0 && left ? limitLine(left, limit) : undefined,
    onTap: () => (model.isClose ? tellOver() : left && buy()),
  } satisfies Partial<CommRowData>;
}

const tellOver = () => ToastUtils.showTipsDownToUp(i18n(Text.over));

/**
 * A row that sells, or leads to what is counted: once the event is over it is grey and only says so. What was reached can
 * still be claimed.
 */
export function untilEnd({ isClose }: { isClose: boolean }, row: CommRowData): CommRowData {
  const isOffered = row.state === RewardState.NOTATTAIN || row.state === RewardState.NOTOURS;
  return isClose && isOffered ? { ...row, label: undefined, price: 'over', onTap: tellOver } : row;
}

/** A task as the models of events list them. */
export interface EventTask {
  id: number;
  des: string;
  award: AwardEntry[];
  state: number;
  curPro: number;
  sumPro: number;
  /** Where it is done, if there is such a place. */
  linkId?: number;
}

/** A task in a list of `CommRow`: its button claims, or leads to where it is done. Once the event is over it only says so. */
export function taskRow(
  { id, des, award, state, curPro, sumPro, linkId }: EventTask, claim: (id: number) => unknown, isOver = false,
): CommRowData {
  const row = { id: String(id), title: des, progress: [curPro, sumPro] as [number, number], awards: award, state };
  if (isOver && state !== RewardState.HASGET) {
    return { ...row, state: RewardState.NOTATTAIN, price: 'over', onTap: tellOver };
  }
  const isReady = state === RewardState.NOTGET;
  const go = () => (linkId ? route(linkId) : ToastUtils.showTipsDownToUp(i18n(Text.unfinished)));
  return { ...row, label: i18n(isReady ? Text.claim : Text.go), isEarly: !isReady && !linkId, onTap: () => (isReady ? claim(id) : go()) };
}
