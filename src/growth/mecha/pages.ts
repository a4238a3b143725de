import { MechaComposeView } from './MechaComposeView.ts';
import { MechaPage } from './mechaKinds.ts';
import { MechaSkillView } from './MechaSkillView.ts';
import { MechaStarView } from './MechaStarView.ts';
import { MechaUpView } from './MechaUpView.ts';
import { MechaView } from './MechaView.ts';
import { MechaViewModel } from './MechaViewModel.ts';

MechaViewModel.pages = {
  [MechaPage.MECHA_PAGE1]: MechaView,
  [MechaPage.MECHA_PAGE2]: MechaUpView,
  [MechaPage.MECHA_PAGE3]: MechaStarView,
  [MechaPage.MECHA_PAGE4]: MechaSkillView,
  [MechaPage.MECHA_PAGE5]: MechaComposeView,
};
