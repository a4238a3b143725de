import { i18n } from '../core/i18n.ts';
import { ItemButton, ItemEffect, type ItemRow } from '../core/items/Item.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { composeCount } from './bag/BagViewModel.ts';
import type { ItemTap } from './BagRoute.ts';
import { isMoraleItem } from './isMoraleItem.ts';

const Text = { call: 408, go: 413, tooFew: 435, moraleFull: 824 } as const;

export interface ShownButton {
  text: number;
  isGrey?: boolean;
  tap: () => unknown;
}

interface ItemAction {
  /** Opened at once by a tap on the item in the bag. */
  opens?: (tap: ItemTap) => void;
  /** The button in the window that tells about the item. */
  shows?: (item: ItemRow) => ShownButton;
}

const go = ({ uiid, herocheck }: ItemRow): ShownButton => ({ text: Text.go, tap: () => uiid && route(uiid, herocheck || undefined) });

function call(item: ItemRow): ShownButton {
  const { id, herocheck = 0 } = item;
  if (services.bag.parseHeroActive(item)) return go(item);
  const isGrey = Number(user.bag.getCount(id)) < composeCount(herocheck);
  return { text: Text.call, isGrey, tap: () => (isGrey ? ToastUtils.show(Text.tooFew) : services.bag.requestHeroCompose(item)) };
}

function compose({ data }: ItemTap): void {
  void openView('BagItemComposeView', { data });
}

export function use({ data, targerId }: ItemTap): void {
  if (data.effecttype === ItemEffect.choice) void openView('BagBoxUseView', { data, targerId });
  else void openView('BagDropBoxView', { data });
}

function useFromBag(tap: ItemTap): void {
  if (isMoraleItem(tap.data) && services.idle.getMoraleRoom(tap.data) <= 0) ToastUtils.showTipsDownToUp(i18n(Text.moraleFull));
  else use(tap);
}

/** What each button of an item does. */
const ACTIONS: Record<ItemButton, ItemAction> = {
  [ItemButton.use]: { opens: useFromBag },
  [ItemButton.go]: { shows: go },
  [ItemButton.hero]: { shows: call },
  [ItemButton.equipment]: { opens: compose },
  [ItemButton.item]: { opens: compose },
  [ItemButton.heroArms]: { opens: compose },
};

/** An item without a button has none. */
export const actionOf = ({ button }: ItemRow): ItemAction => ACTIONS[button as ItemButton] ?? {};
