import { GameInnerTabPrefab } from './GameInnerTabPrefab.ts';

export type ChosenTabs = readonly (number | undefined)[];

const stripsOf = (owner: object) => Object.values(owner).filter((part) => part instanceof GameInnerTabPrefab);

/** What is chosen in the rows of tabs among the parts of a window or page. */
export const chosenTabs = (owner: object): ChosenTabs => stripsOf(owner).map(({ currentId }) => currentId);

/** The player comes back to them. */
export const returnToTabs = (owner: object, chosen: ChosenTabs): void => stripsOf(owner).forEach((strip, place) => strip.returnTo(chosen[place]));
