import { BraveTrialsInfoKind } from '../../core/kinds/featureKinds.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { BraveFriendsInfoView } from './BraveFriendsInfoView.ts';
import { BraveLevelInfoView } from './BraveLevelInfoView.ts';
import { BraveRankViwe } from './BraveRankViwe.ts';
import { BraveStageView } from './BraveStageView.ts';

const { STAGE, RANK, LEVEL_INFO, FRIENDS_INFO } = BraveTrialsInfoKind;
const PAGES: Readonly<Record<number, FragmentClass | undefined>> = {
  [STAGE]: BraveStageView, [RANK]: BraveRankViwe, [LEVEL_INFO]: BraveLevelInfoView, [FRIENDS_INFO]: BraveFriendsInfoView,
};

/** The page of a tab of the trials' windows. */
export const getFragmentCtor = (kind: number): FragmentClass | undefined => PAGES[kind];
