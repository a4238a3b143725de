import { i18n } from '../../core/i18n.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { tolerate } from '../../engine/faults.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { tickBoxes } from './tickBoxes.ts';

const Text = { sure: 4, none: 8052 } as const;

export interface ModuleChooseCampView extends Skins.ModuleChooseCampSkin {}

/** The camp whose modules are studied. */
@UIDef(['skins.ModuleChooseCampSkin', 'skins.WorkSelectItemSkin'], 'UI_Popup_Top')
export class ModuleChooseCampView extends PopupView {
  #chosen: Promise<unknown> | undefined;

  protected override init(): void {
    super.init();
    this.btnSure.label = i18n(Text.sure);
    this.closesBy(this.btnSure);
    // whoever goes on at once has chosen
    this.btnSure.onclick = async () => {
      if (this.#chosen) socket.waitsFor(this.#chosen);
      await this.#chosen?.catch(tolerate);
      if (!user.heroModule.curStudyCamp) ToastUtils.show(Text.none);
      this.closeWidget();
    };
  }

  override open(): void {
    super.open();
    const { curStudyCamp } = user.heroModule;
    this.#showCamps();
    if (curStudyCamp) void HeroModuleViewModel.getInst().reqStduyCamp(curStudyCamp);
  }

  #showCamps() {
    tickBoxes(this.grpCheck, HeroModuleConfig.getScreen1Kv(), user.heroModule.curStudyCamp, async (camp) => {
      await (this.#chosen = HeroModuleViewModel.getInst().reqStduyCamp(camp!));
      // a refused choice isn't ticked any more
      if (user.heroModule.curStudyCamp !== camp) this.#showCamps();
    });
  }
}
