import { computed } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { AvatarVo } from './AvatarModel.ts';

const CARD = 20022;
const PRIVATE_CHAT = 20017;
const Text = { notNow: 7140, tooLow: 7147, back: 46 } as const;
const HERO_SCALE = 0.9;

/** What can be done with the player whose card is open. */
export class AvatarViewModel extends ViewModel {
  static getInst(): AvatarViewModel {
    return singleton(AvatarViewModel);
  }

  /** Their line-up, for hero cards. */
  @computed get heros(): CommIconData[] {
    const ws = Object.values(user.avatar.avatarVo?.ws ?? {});
    const fightIds = ws.map(({ hid }) => hid);
    return ws.map(({ hid, n, q, ic, lv, s = 0, bav, awk, a, he = [], hc = [] }) => ({
      itemData: { id: 0, name: n, quality: q, icon: ic } as CommIconData['itemData'], isBottom: true, scale: HERO_SCALE,
      extra: { uid: hid, lv: lv || 1, star: s, quality: q, bav, break: awk, adv: a, fightIds, he, hc },
    }));
  }

  async lookAvatar(tid: number, tsid?: number, sysId?: number): Promise<void> {
    await user.avatar.lookAvatar(tid, tsid, sysId);
    await route(CARD);
  }

  addFriend(): unknown {
    return this.#reach(({ id }) => services.friend.addFriend(String(id)));
  }

  deleteFriend(): unknown {
    return this.#reach(({ id }) => services.friend.removeFriend(id));
  }

  joinBlack(): unknown {
    return this.#reach(({ id }) => services.friend.addBlack(id));
  }

  cancelBlack(): unknown {
    return this.#reach(({ id, n }) => services.friend.removeBlack({ id, n }));
  }

  chat(): unknown {
    return this.#reach(({ id, n, h, oid = 0 }) => {
      if (oid < Number.parseInt(TableReader.getInit('chat_init').levellimit, 10)) {
        ToastUtils.showTipsDownToUp(i18n(Text.tooLow));
        return;
      }
      user.chat.setTargetId({ ...user.chat.getPcByAid(id), aid: id, n, i: h });
      route(PRIVATE_CHAT);
      closeView('AvatarInfoPopView');
    });
  }

  /** A fight for fun; afterwards the card opens again. */
  battle(): unknown {
    return this.#reach(async ({ id }) => {
      const { fr } = await services.reportPlayer.ask(user.avatar.fightScuffle(id));
      if (!fr) return;
      services.reportPlayer.show({ fr }, () => CommonUtils.showWarReport({
        fr, ob: [], titleName: TableReader.row('fight_style', fr.s)?.name, backCallBack: () => route(CARD),
        extra: { btnCloseSkin: 'skins.RButtonSkin', btnCloseLab: i18n(Text.back) },
      }));
    });
  }

  /** Some players can't be reached at the moment. */
  #reach(action: (player: AvatarVo) => unknown): unknown {
    const player = user.avatar.avatarVo;
    if (player?.bf) return action(player);
    return ToastUtils.showTipsDownToUp(i18n(Text.notNow));
  }
}
