import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { DefenseConfig } from './DefenseConfig.ts';

const Text = { use: 7052, wait: 7057 } as const;
/** Names and what they do: for the holder, and for who challenges them. */
const SKILLS = { holder: { name: 7053, desc: 7055, icon: 0 }, challenger: { name: 7054, desc: 7056, icon: 1 } } as const;

export interface DefenseSkillPopView extends Skins.DefenseSkillPopSkin {}

/** What the player can do for the next fight. */
@UIDef('skins.DefenseSkillPopSkin', Layer.UI_Popup_Top)
export class DefenseSkillPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.btnUse.onclick = () => (services.defense.isDefense ? services.defense.treat() : services.defense.addHurt());
  }

  @observer protected updateSkill(): void {
    const { name, desc, icon } = SKILLS[services.defense.isDefense ? 'holder' : 'challenger'];
    this.labName.textFlow = tr1(name);
    this.labDesc.text = i18n(desc);
    this.imgSkill.source = DefenseConfig.getInitValue('skillicon').split(';')[icon];
  }

  @observer protected updateTime(): void {
    const { scd = 0 } = user.defense;
    this.labTime.text = scd > 0 ? i18n(Text.wait, Math.ceil(scd)) : '';
  }
}
