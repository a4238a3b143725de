import { EventMgr } from '../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import type { Routes } from '../core/Feature.ts';
import { regRoute } from '../core/route.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { openView, type ViewName } from '../core/views.ts';
import type { Message } from '../framework/network/Message.ts';
import { CODE_TIMEOUT } from '../framework/network/SocketClient.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

/** Registers places that the game can take the player to. */
export function initRoute(routes: Routes): void {
  for (const [id, opening] of Object.entries(routes)) {
    const run = typeof opening === 'function' ? opening : viewOpener(...([opening].flat() as [ViewName, number?]));
    regRoute(Number(id), run);
  }
}

/** What the server answers with when it refuses something: the player reads why. */
export function listenForErrors() {
  const tips = TableReader.getConfig().tips_base;
  EventMgr.inst.on('SHOW_TIPS', ({ data }: { data?: Partial<Message> }) => {
    const { protoType, state } = data?.head ?? {};
    if (!state) return;
    // models tell refusals of their own, which no request has caused
    const where = protoType === undefined ? '' : `protocol ${protoType} `;
    ToastUtils.showTipsDownToUp(tips?.get(state)?.content ?? `${where}ERROR: ${state}`);
  });
  // what was late has come
  EventMgr.inst.on('TAP_DONE', () => ToastUtils.take(tips?.get(CODE_TIMEOUT)?.content ?? ''));
}

function viewOpener(name: ViewName, system?: number) {
  return (argument: unknown) => {
    if (!system || checkSystemOpenCondition(system)) void openView(name, argument);
  };
}
