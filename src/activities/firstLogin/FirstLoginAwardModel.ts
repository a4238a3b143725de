import type { AwardEntry } from '../../core/items/Item.ts';
import { sureOf } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';

declare global {
  interface Protocol {
    4656: () => { ob?: AwardEntry[]; got?: number };
  }
}

/** What a new player is welcomed with. Whether they have taken it stands with the tutorial. */
export class FirstLoginAwardModel {
  async getAwardReq(): Promise<void> {
    const { guide } = user;
    const reply = await sureOf(socket.fetch(4656), () => guide.got !== 0);
    // without a reply it was claimed all the same
    if (!reply || reply.ob) services.firstLoginAward.playAnimation();
    guide.updateGot(reply?.got);
  }
}
