import { FunctionID } from '../../boot/FunctionID.ts';
import { page } from '../../boot/HostPage.ts';
import { H5Platform } from '../../boot/hosts/H5Platform.ts';
import { WxPlatform } from '../../boot/hosts/WxPlatform.ts';
import { platform, PlatformAdapter } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { wallTime } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const { FOLLOW, ADD, AUTHOR, INVITE, ADDTABLE } = WeChatTaskType;
const SYSTEMS: Readonly<Record<number, number>> = { [FOLLOW]: 46, [ADD]: 44, [AUTHOR]: 43, [INVITE]: 47, [ADDTABLE]: 45 };
/** How the game was launched: from the host's list, in QQ too, or from the desktop. */
const Launched = { list: 1089, qqList: 3003, desktop: 1023 };
const SHOWN_MILESTONES = 2;
const SECOND = 1000;

/** Which rewards of the host show, and what they wait for. */
export class WeChatViewModel extends ViewModel {
  static readonly keep = true;

  /** When the last invite was sent. */
  inviteTime: number | undefined;

  static getInst(): WeChatViewModel {
    return singleton(WeChatViewModel);
  }

  isShow(task: number): boolean {
    const system = SYSTEMS[task];
    if (!system || !this.#isOffered(task) || !checkSystemOpenCondition(system, false)) return false;
    return task === INVITE || !this.isClaimed(task);
  }

  isClaimed(task: number): boolean {
    const { followHg, addHg, authorHg, addTableHg } = user.wechat;
    return Boolean({ [FOLLOW]: followHg, [ADD]: addHg, [AUTHOR]: authorHg, [ADDTABLE]: addTableHg }[task]);
  }

  /** What the host says: followed, launched so, or, for the user's data, that they are still to be asked for. */
  getOpen(task: number): boolean {
    switch (task) {
      case FOLLOW: return (platform instanceof WxPlatform || platform instanceof H5Platform) && Boolean(platform.wxActivityData.isSubscribe);
      case ADD: return page.scene === (platform.checkFuncON(FunctionID.QQ) ? Launched.qqList : Launched.list);
      case AUTHOR: return platform.checkFuncON(FunctionID.AUTHORIZATION);
      case ADDTABLE: return page.scene === Launched.desktop;
      default: return false;
    }
  }

  getRed(task: number): boolean {
    switch (task) {
      case FOLLOW: return this.isShowFollowRed;
      case ADD: return this.isShowAddRed;
      case AUTHOR: return this.isShowAuthorRed;
      case INVITE: return this.isShowInviteRed;
      case ADDTABLE: return this.isShowAddTableRed;
      default: return false;
    }
  }

  get isShowFollowRed(): boolean {
    return this.#isRed(FOLLOW, this.getOpen(FOLLOW));
  }

  get isShowAddRed(): boolean {
    return this.#isRed(ADD, this.getOpen(ADD));
  }

  get isShowAuthorRed(): boolean {
    return this.#isRed(AUTHOR, !this.getOpen(AUTHOR));
  }

  get isShowInviteRed(): boolean {
    const { inviteHg = [], cnt = 0 } = user.wechat;
    return this.#isRed(INVITE, this.inviteViewShowList.some(({ id, count }) => !inviteHg.includes(id) && count <= cnt));
  }

  get isShowAddTableRed(): boolean {
    return this.#isRed(ADDTABLE, this.getOpen(ADDTABLE));
  }

  getIcon(task: number): string {
    switch (task) {
      case FOLLOW: return WeChatConfig.getGuanzhuIcon();
      case ADD: return WeChatConfig.getTianjiaIcon();
      case AUTHOR: return WeChatConfig.getInitValue('shouquanIcon') ?? '';
      case INVITE: return WeChatConfig.getInitValue('yaoqingIcon') ?? '';
      case ADDTABLE: return WeChatConfig.getZhuomianIcon();
      default: return '';
    }
  }

  /** The next milestones; of the last two one stays when all are claimed. */
  get inviteViewShowList(): Tables['weixin_yaoqing'][] {
    const { inviteHg = [] } = user.wechat;
    const rows = WeChatConfig.getYaoqingBases();
    const kept: typeof rows = [];
    rows.forEach((row, index) => {
      const isAmongLast = index >= rows.length - SHOWN_MILESTONES;
      if (!inviteHg.includes(row.id) || (isAmongLast && !kept.length)) kept.push(row);
    });
    return kept.slice(0, SHOWN_MILESTONES);
  }

  /** Milliseconds until the next invite. */
  get inviteCd(): number {
    const pause = SECOND * Number(WeChatConfig.getInitValue('inviteColddown') ?? 0);
    return this.inviteTime === undefined ? 0 : Math.max(0, pause - (wallTime() - this.inviteTime));
  }

  /** Counts an invite, as many a day as are allowed. */
  async weChatInviteFri(): Promise<void> {
    const { dcnt = 0, countedOn } = user.wechat;
    const isToday = countedOn === user.server.openDay;
    if (isToday && dcnt >= Number(WeChatConfig.getInitValue('dailyInvite'))) return;
    this.inviteTime = wallTime();
    await user.wechat.weChatInviteFri();
  }

  weChatInviteGet = (id: number): Promise<void> => user.wechat.weChatInviteGet(id);
  weChatAddGiftGet = (id: number): Promise<void> => user.wechat.weChatAddGiftGet(id);
  weChatFollowGet = (id: number): Promise<void> => user.wechat.weChatFollowGet(id);
  weChatAuthorGet = (id: number): Promise<void> => user.wechat.weChatAuthorGet(id);
  weChatAddTableGet = (id: number): Promise<void> => user.wechat.weChatAddTableGet(id);

  /** Shown, and either new or with something to claim. */
  #isRed(task: number, isEarned: boolean) {
    return this.isShow(task) && (isEarned || services.open.getRedBySystemId(SYSTEMS[task]));
  }

  /** The channel has it. */
  #isOffered(task: number) {
    switch (task) {
      case FOLLOW: return WeChatConfig.getGuanzhuBaseVo() !== undefined;
      case ADD: return WeChatConfig.getTianjiaBaseVo() !== undefined;
      case AUTHOR: return WeChatConfig.getShouquanBaseVo() !== undefined;
      case INVITE: return WeChatConfig.isShowYaoqing();
      default: return WeChatConfig.getZhuomianBaseVo() !== undefined && platform.getOs() === PlatformAdapter.SYS_ANDROID;
    }
  }
}
