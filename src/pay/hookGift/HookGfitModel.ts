import { services } from '../../core/services.ts';

/** The offers themselves come with the campaign's record; this only lets their time pass. */
export class HookGfitModel {
  update(): void {
    services.hookGift.checkHookGiftState();
  }
}
