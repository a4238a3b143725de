import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';

declare global {
  interface Protocol {
    4656: () => { ob?: AwardEntry[]; got?: number };
  }
}

/** What a new player is welcomed with. Whether he has taken it stands with the tutorial. */
export class FirstLoginAwardModel {
  async getAwardReq(): Promise<void> {
    const { ob, got } = await socket.fetch(4656);
    if (ob) services.firstLoginAward.playAnimation();
    user.guide.updateGot(got);
  }
}
