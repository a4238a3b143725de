import { EventMgr } from '../../boot/EventMgr.ts';
import { MainData } from '../../boot/MainData.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import type { ChatMonitorRecord } from '../../boot/Platform.ts';
import { filterWords } from '../../core/filterWords.ts';
import { user } from '../../core/user.ts';
import type { TextInput } from '../../engine/text/TextInput.ts';
import { noteWish } from '../../framework/place.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Channel } from './ChatMessage.ts';

const Text = { empty: 1839, nobody: 1840 } as const;
/** What the host is told of a message's channel. */
const MONITORED: Readonly<Record<number, number>> = { [Channel.private]: 1, [Channel.world]: 4, [Channel.legion]: 5, [Channel.defense]: 6 };
/** Tabs on which all can be read, and what is written goes to the world. */
const COMMON: readonly number[] = [Channel.all, Channel.system];

/**
 * Sends what the player has written on a tab. Who it goes to is settled now, whatever they choose while the host
 * filters the words. The field it was written in is free for the next line at once; what isn't sent comes back to it, unless they
 * have begun one. Answers the sending.
 */
export function sendMessage(text: string, tab: number, input?: TextInput): Promise<void> | undefined {
  const { chat } = user;
  const { targetId } = chat;
  const isPrivate = tab === Channel.private;
  if (!text || (isPrivate && !targetId)) {
    ToastUtils.show(text ? Text.nobody : Text.empty);
    return undefined;
  }
  const channel = COMMON.includes(tab) ? Channel.world : tab;
  // the request itself comes when the host has answered, and for no tap
  noteWish();
  // a phrase is written nowhere
  const written = input?.text === text ? input : undefined;
  if (written) written.text = '';
  let isSent = false;
  const deliver = async (content: string) => {
    await (isPrivate ? chat.privateSend(targetId!, content) : chat.send(content, channel));
    isSent = true;
  };
  const record = recordOf(text, channel);
  // the connection itself tells of a failure
  const sending = filterWords(text, deliver).finally(() => {
    if (written && !isSent) written.text ||= text;
  });
  EventMgr.inst.event(MainEvent.CHATMONITOR, record);
  return sending;
}

function recordOf(msg: string, channel: number): ChatMonitorRecord {
  const { id, ne } = MainData.accountData.lastServer!;
  const { userId, name } = user.userInfo;
  const { chat } = user;
  const isPrivate = channel === Channel.private;
  return {
    type: MONITORED[channel] ?? 99, server_id: id, server_name: ne, role_name: name, role_id: userId,
    to_role_name: isPrivate ? chat.getPcByAid(chat.targetId)?.n ?? '' : '', ...(isPrivate && { to_role_uid: chat.getUid() }), msg,
  };
}
