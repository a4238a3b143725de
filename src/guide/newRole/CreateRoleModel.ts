import { observable } from 'mobx';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { RoleViewType } from '../../core/kinds/RoleViewType.ts';
import { sureOf } from '../../core/lostReplies.ts';
import { getRoleInfo } from '../../core/player/getRoleInfo.ts';
import type { NamingReply } from '../../core/player/UserInfoModel.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';

export const RoleGender = { FEMALE: 0, MALE: 1 } as const;
export const RoleConst = {
  /** The words on the button that confirms the name. */
  BtnNameSource: {
    [RoleViewType.CREATE]: 'cj_fonts_qr_png', [RoleViewType.RENAMING]: 'cj_fonts_gm_png', [RoleViewType.STORYRENAMING]: 'cj_fonts_qr_png',
  } as Readonly<Record<number, string>>,
};

declare global {
  interface Protocol {
    2003: (asked: { newName: string; gender: number; idx: number }) => NamingReply & { hr?: number[] };
    2005: (asked: { gender: number }) => { n: string };
  }
}

/** Gives the role its name and its first looks. */
export class CreateRoleModel {
  @observable accessor randomName = '';
  #firstName: Promise<void> | undefined;
  openRoleViewType: number | undefined;
  /** The scene to go back to after a renaming. */
  openSceneConst: number | undefined;

  async reqRandomName(gender: number): Promise<void> {
    const isNew = this.openRoleViewType === RoleViewType.CREATE;
    await this.#askName(isNew ? RoleGender.MALE : gender);
    if (isNew) await this.alterName(this.randomName, RoleGender.MALE, 0);
  }

  /** The name that a new player finds in the field: the story asks for it early, so that it is there by then. */
  thinkOfName(): Promise<void> {
    this.#firstName ??= this.#askName(user.userInfo.sex).catch((error: unknown) => {
      this.#firstName = undefined;
      throw error;
    });
    return this.#firstName;
  }

  async #askName(gender: number) {
    this.randomName = (await socket.fetch(2005, { gender })).n;
  }

  async alterName(newName: string, gender: number, idx: number, isReported = false): Promise<void> {
    const { userInfo, appearance, server } = user;
    const namings = userInfo.isAlterName;
    // the host learns of a new role as it was until now
    const newRole = isReported && namings === 0 ? getRoleInfo(MainEvent.CREATE_ROLE) : undefined;
    const body = await sureOf(socket.fetch(2003, { newName, gender, idx }), () => userInfo.isAlterName > namings);
    if (newRole) platform.updateRole(newRole);
    if (body) {
      userInfo.updateReNameData(body);
      appearance.updateSo(body);
    }
    server.updateReNameData();
    services.roleSelect.createSuccess();
  }
}
