import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { MechaComposeView } from './MechaComposeView.ts';
import { MechaPage } from './mechaKinds.ts';
import { MechaSkillView } from './MechaSkillView.ts';
import { MechaStarView } from './MechaStarView.ts';
import { MechaUpView } from './MechaUpView.ts';
import { MechaView } from './MechaView.ts';

const PAGES: Readonly<Record<number, FragmentClass | undefined>> = {
  [MechaPage.MECHA_PAGE1]: MechaView,
  [MechaPage.MECHA_PAGE2]: MechaUpView,
  [MechaPage.MECHA_PAGE3]: MechaStarView,
  [MechaPage.MECHA_PAGE4]: MechaSkillView,
  [MechaPage.MECHA_PAGE5]: MechaComposeView,
};

/** The page of a tab of the mecha window; nothing while it isn't built. */
export const getFragmentCtor = (page: number): FragmentClass | undefined => PAGES[page];
