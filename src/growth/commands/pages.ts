/*
 * Finds the fragment class that the pop-up shows for a page number.
 */
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { DeployComposeView } from './DeployComposeView.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployPutView } from './DeployPutView.ts';
import { DeployReplaceView } from './DeployReplaceView.ts';

/** The pages of the pop-up. */
export const getFragmentCtor = (page: number): FragmentClass => PAGES[page];

/**
 * May stand below its reader, because `getFragmentCtor` looks into it only when called.
 */
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [DeployPage.DEPLOY_PAGE1]: DeployPutView,
  [DeployPage.DEPLOY_PAGE2]: DeployComposeView,
  [DeployPage.DEPLOY_PAGE3]: DeployReplaceView,
};
