import { untracked } from 'mobx';

/**
 * For pages that open on today: whoever still looks at it when the next day begins sees that one, and whoever has chosen
 * another day stays there. An observer of the page calls what this answers.
 */
export function dayFollower(showToday: () => void) {
  let before: number | undefined;
  return (today: number, shown: () => number) => untracked(() => {
    const hasPassed = before !== undefined && today !== before && shown() === before;
    before = today;
    if (hasPassed) showToday();
  });
}
