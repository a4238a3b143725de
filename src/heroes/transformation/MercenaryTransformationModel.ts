/*
 * Keeps the transformation levels and talent choices of heroes as the server reports them. Each
 * command waits for its reply and merges the hero named there into the observable records, so
 * nothing changes here before the server has answered. The view model reads these records and
 * sends its requests through the commands.
 */
import { observable } from 'mobx';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';

/** By tier: the option chosen there. */
export type Choices = Record<string, number>;
/**
 * By hero id: the level reached. A hero without an entry counts as level 0 in the view model.
 */
type Levels = Record<string, number>;

declare global {
  interface Protocol {
    3465: () => { hlt?: Record<string, Choices>; tlv?: Levels };
    3466: (asked: { hid: number; layer: number; idx: number }) => { hid: number; tra: Choices };
    3467: (asked: { hid: number }) => { hid: number; lv: number };
    3468: (asked: { hid: number }) => { hid: number; tra: Choices };
  }
}

/** How far heroes are transformed, and which talents they have chosen on the way. */
export class MercenaryTransformationModel {
  /**
   * By hero id, then by tier: { 7: { 1: 0, 2: 1 } } means that hero 7 took the first option of
   * tier 1 and the second of tier 2.
   */
  @observable accessor hlt: Record<string, Choices> = {};
  @observable accessor tlv: Levels = {};

  async loadData(): Promise<void> {
    const { hlt = {}, tlv } = await socket.fetch(3465);
    // A reply without choices empties the record, while one without levels leaves the known levels
    // standing.
    this.hlt = hlt;
    if (tlv) this.tlv = tlv;
  }

  async commandSkill(hid: number, layer: number, idx: number): Promise<void> {
    const { hid: hero, tra } = await socket.fetch(3466, { hid, layer, idx });
    this.updateHlt({ [hero]: tra });
  }

  async commandLvUp(hid: number): Promise<void> {
    const { hid: hero, lv } = await socket.fetch(3467, { hid });
    this.updateTlv({ [hero]: lv });
  }

  async resetSkills(hid: number): Promise<void> {
    const { hid: hero, tra } = await socket.fetch(3468, { hid });
    this.updateHlt({ [hero]: tra });
  }

  /** Some heroes' choices, whole. */
  updateHlt(choices: Record<string, Choices>): void {
    // Replaces a hero's entry instead of merging its tiers, so tiers missing from the reply after
    // a reset disappear here too.
    this.hlt = { ...this.hlt, ...choices };
  }

  updateTlv(levels: Levels): void {
    this.tlv = { ...this.tlv, ...levels };
  }

  getReddot(): boolean {
    return services.mercenaryTransformation.isShowHeroRefer;
  }
}
