import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { FRIENDS_SYSTEM } from './FriendViewModel.ts';
import type { FriendRecord } from './FriendModel.ts';

const Text = { legion: 1113, alone: 1114, power: 1115 } as const;
const GAP = 5;

interface Parts { grpFriends: Group; labEmpty: Label; imgEmpty: Group; btnMeet?: DisplayObject }

/** The list of a tab, and what shows in its place while it is empty. */
export class FriendList {
  readonly #list: ListBind<ListRow<FriendRecord>>;

  constructor({ grpFriends, labEmpty, imgEmpty, btnMeet }: Parts, render: new () => ListRow<FriendRecord>, renderSkin: string) {
    this.#list = grpFriends.addComponent(ListBind).initialize({
      render, renderSkin, arrowShow: true, layout: new VerticalLayout({ gap: GAP }),
      waits: true, nothing: btnMeet ? [labEmpty, imgEmpty, btnMeet] : [labEmpty, imgEmpty],
    });
  }

  show(records: readonly FriendRecord[]): void {
    this.#list.setListData(records).startAt(0);
  }
}

/** What the rows of all tabs show of a player. */
export function showPerson(
  { player, labLegion, labPower }: Pick<Skins.FriendItemRendererSkin, 'player' | 'labLegion' | 'labPower'>,
  { id, h, lv, ln, s }: FriendRecord,
): void {
  player.init(AvatarUtils.getAvatarHead(h), lv);
  AvatarUtils.setInfoEnabled(player, { tid: id, tsid: user.server.serverId, sysId: FRIENDS_SYSTEM });
  labLegion.text = ln ? i18n(Text.legion, ln) : i18n(Text.alone);
  labPower.text = i18n(Text.power, BigNumUtils.format(s));
}
