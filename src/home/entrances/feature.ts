import { Container } from '../../engine/display/Container.ts';

const homeParts = {
  /** Isn't built yet, and takes no room. */
  newComposeReminder: () => new Container(),
};

export const offers = {
  homeParts: () => homeParts,
};
