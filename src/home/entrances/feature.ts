import { Container } from '../../engine/display/Container.ts';

/** What belongs to the head bar and isn't built yet: it takes no room. */
class EmptyPart extends Container {
  updateActivities(_activities: readonly object[]) {}
  update(_states: unknown) {}
}

const homeParts = {
  newActivityColumn: () => new EmptyPart(),
  newLimitActivityWidget: () => new EmptyPart(),
  newComposeReminder: () => new EmptyPart(),
};

export const offers = {
  homeParts: () => homeParts,
};
