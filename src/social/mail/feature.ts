import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class EmailModel extends Unbuilt {
  isOpenEmail = true;
  isAllRead = 0;
  isAllReceive = 0;
  update(_seconds: number) {}
}

export const stores = {
  email: EmailModel,
};
export const views = {
  EmailListView: notBuilt,
};
