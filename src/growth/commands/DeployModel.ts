import { action, computed, observable } from 'mobx';
import { closing } from '../../core/lostReplies.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { noted } from '../../engine/state.ts';
import { tellGrownLate } from '../../ui/tips/tellGrown.ts';

/** One of the player's commands. */
export interface DeployCommandVo {
  /** Its row in "command_base", which is also its item. */
  tid: number;
  /** Level. */
  lv?: number;
  star?: number;
}

/** The commands that a hero carries out, by slot. */
export type DeployHeroSlots = Record<number, number | undefined>;

interface Changed {
  /** The command, and what has changed of it. */
  id: number;
  /** The fields that have changed. */
  cv: DeployCommandVo;
}
interface Slots {
  hid?: number;
  /** All slots of the hero. */
  po?: DeployHeroSlots;
}

declare global {
  interface Protocol {
    4561: () => { cm?: Record<string, DeployCommandVo>; hpc?: Record<string, DeployHeroSlots> };
    4562: (asked: { tid: number }) => Changed;
    4563: (asked: { id: number; tid: number }) => Changed & Slots;
    4567: (asked: { id: number; ty: number }) => Changed;
    4568: (asked: { id: number }) => Changed;
    4569: (asked: { id: number; hid: number; pos: number }) => Slots;
    4570: (asked: { id: number; hid: number; pos: number }) => Slots;
  }
}

/** The player's commands, and which hero carries them out. */
export class DeployModel {
  /** By uid. */
  @noted() @observable accessor cm: Record<string, DeployCommandVo> | undefined;
  /** By hero. */
  @noted() @observable accessor hpc: Record<string, DeployHeroSlots> | undefined;
  @observable accessor _updateObserver = 0;

  async loadData(): Promise<void> {
    this.updateData(await socket.fetch(4561));
  }

  async commandActive(tid: number): Promise<void> {
    const reply = await closing('DeployInfoView', socket.fetch(4562, { tid }));
    this.updateOneData(reply);
    services.deploy.showActiveTips(reply.cv);
  }

  async commandReplace(id: number, tid: number): Promise<void> {
    const reply = await socket.fetch(4563, { id, tid });
    this.updateOneData(reply);
    this.#slotsChanged(reply);
    services.deploy.replaceSuccessCallBack();
  }

  /** Raises it by several levels at once, or by as many as there are. */
  async commandLvUp(id: number, ty: number): Promise<void> {
    this.updateOneData(await socket.fetch(4567, { id, ty }));
  }

  async commandStarUp(id: number): Promise<void> {
    this.updateOneData(await socket.fetch(4568, { id }));
    tellGrownLate(this.cm![id].tid, 'star');
  }

  async commandPutOn(id: number, hid: number, pos: number): Promise<void> {
    this.#slotsChanged(await socket.fetch(4569, { id, hid, pos }));
  }

  async commandPutOff(id: number, hid: number, pos: number): Promise<void> {
    this.#slotsChanged(await socket.fetch(4570, { id, hid, pos }));
  }

  getReddot(): boolean {
    return services.deploy.isShowDeployRed;
  }

  @computed get observer(): number {
    return this._updateObserver;
  }

  @action notify(): void {
    this._updateObserver++;
  }

  @action updateData({ cm, hpc }: ReturnType<Protocol[4561]>): void {
    if (cm) this.cm = cm;
    if (hpc) this.hpc = hpc;
    // fetters may want a command
    user.hero.updateFightFriendAddAttr();
  }

  /** Fields that the reply lacks stay. */
  @action updateOneData({ id, cv }: Changed): void {
    this.cm ??= {};
    const held = this.cm[id];
    if (held) updateObject(held, cv);
    else this.cm[id] = cv;
  }

  /** The slots of a hero are told whole. */
  @action updatePutData({ hid, po }: Slots): void {
    if (!hid) return;
    this.hpc ??= {};
    this.hpc[hid] = po ?? {};
  }

  #slotsChanged(reply: Slots) {
    this.updatePutData(reply);
    this.notify();
    user.hero.updateFightFriendAddAttr();
  }
}
