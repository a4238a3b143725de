import { user } from './user.ts';

/** Commands for developers: the server reads them in chat messages. */
export class GM {
  addItem(id: number, count = 1) {
    void user.chat.send(`*add ${id} ${count}`, 1);
  }
}

export const gm = new GM();
