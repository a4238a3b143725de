import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { type ChatMessage, MessageType } from '../chat/ChatMessage.ts';

/** Chooses the announcements that run over the screen. */
export class NoticeModel {
  pushChatMsg(message: ChatMessage): void {
    const { t, temp = 0, ir, wo } = message;
    if (ir !== 0) return;
    const rolls = t === MessageType.notice ? TableReader.row('chat_notice', temp)?.roll === 1 : t === MessageType.words && wo?.r === 1;
    if (rolls) services.notice.receiveNoticeStr(message);
  }
}
