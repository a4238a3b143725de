import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import type { RoleReport } from '../Platform.ts';
import type { PlatformAdapter } from '../PlatformAdapter.ts';
import type { RoleReply } from './QvSdk.ts';

/** The host may forbid payment; then the shops go too. Its replies to role reports tell. */
export function allowPayment(adapter: PlatformAdapter & { disableShop(isOff: boolean): void }, isAllowed: boolean) {
  adapter.disableShop(!isAllowed);
  adapter.switchFunc(FunctionID.RECHARGE, isAllowed);
  EventMgr.inst.event(MainEvent.RECHARGE);
}

export function canPay(reply: RoleReply | undefined) {
  return reply?.data?.msg?.sp === true;
}

/** On the reviewers' server nobody pays, whatever the host says. */
export function isRefused(reply: RoleReply | undefined, { server_id }: RoleReport) {
  const { sid } = MainData.gameCfg;
  return (Boolean(sid) && String(sid) === String(server_id)) || !canPay(reply);
}
