import { format } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { EmailData } from './EmailModel.ts';

const TEMPLATE = 1;
const OWN = 2;

/** The list of mails as it is shown. */
export class EmailViewModel extends ViewModel {
  static getInstance(): EmailViewModel {
    return singleton(EmailViewModel);
  }

  /** Unread ones come first, then those with something left to take; the newest before older ones. */
  get emailDatas(): EmailData[] {
    this.deleteUnwantedEmail();
    user.email.emailList.sort((a, b) => this.sortPriority(a) - this.sortPriority(b) || b.startTime - a.startTime);
    return [...user.email.emailList];
  }

  sortPriority({ isRead, isObtain }: EmailData): number {
    if (!isRead) return 1;
    return isObtain ? 3 : 2;
  }

  deleteUnwantedEmail(): void {
    const { email } = user;
    email.emailList = email.emailList.filter(({ isRead, isObtain, cd, endTime }) =>
      !(isRead && isObtain && email.cd - cd >= Math.ceil(endTime / 1000)));
  }

  getOpenEmailData(id: number): EmailData | undefined {
    return user.email.emailList.find((mail) => mail.id === id);
  }
}

/** Title and text of a mail, with its own values filled in. The text is markup, but not what fills it: a name may look so. */
export function wordsOf({ type, tid = 0, title = '', content, arrContent }: EmailData): { title: string; text: string } {
  const row = type === TEMPLATE ? TableReader.row('mail_mail', tid) : undefined;
  return {
    title: type === TEMPLATE ? format(row?.name ?? '', arrContent) : type === OWN ? title : '',
    text: format(type === TEMPLATE ? row?.maildes ?? '' : content, arrContent.map((value) => escapeMarkup(String(value)))),
  };
}
