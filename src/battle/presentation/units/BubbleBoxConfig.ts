import { TableReader } from '../../../core/tables/TableReader.ts';
import { math } from '../../../framework/data/math.ts';

const TRIES = 100;
// ids of the lines that are picked by chance: first, and the one after the last
const HIT = [0, 101] as const;
const HERO = [101, 201] as const;
const CHARACTER = [1001, 1101] as const;

/** What is said on the battlefield: the rows of "bubblebox_base". */
export const BubbleBoxConfig = {
  bubbleBoxs: () => TableReader.getConfig().bubblebox_base,
  getBubbleBox: (id: number): { desc: string } | undefined => BubbleBoxConfig.bubbleBoxs()?.get(Number(id)),

  /** An enemy that is hit. */
  hitTalk: () => anyOf(HIT),
  heroTalk: () => anyOf(HERO),
  characterTalk: () => anyOf(CHARACTER),

  /** One of the lines that stories list, counted from 0. */
  storyTalk(index: number): string | undefined {
    const id = String(TableReader.getInit('drama_init').talkId ?? '').split(',')[index];
    return id ? BubbleBoxConfig.getBubbleBox(Number(id))?.desc : undefined;
  },
};

/** A line of these ids; nothing when chance finds none. */
function anyOf([first, end]: readonly [number, number]): string {
  for (let i = 0; i < TRIES; i++) {
    const row = BubbleBoxConfig.getBubbleBox(math.randomRangeInt(first, end));
    if (row) return row.desc;
  }
  return '';
}
