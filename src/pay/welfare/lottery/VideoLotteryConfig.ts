import { type KeyValue, keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';

type Settings = Tables['videolottery_init'];

const AwardType = { normal: 1, equip: 2, armament: 3 } as const;

/** The wheel's tables. */
export const VideoLotteryConfig = {
  text: (name: keyof Settings): string => String(TableReader.getInit('videolottery_init')[name] ?? ''),
  number: (name: keyof Settings): number => Number(VideoLotteryConfig.text(name)),
  ticket: (name: 'videoItem' | 'lotteryNum'): KeyValue => keyValues.str2kv1(VideoLotteryConfig.text(name)),

  /** The eight cells, clockwise. Some hold what fits the campaign's level. */
  awardsAt(level: number): KeyValue[] {
    const boxes = TableReader.rows('videolottery_mainline').find(({ mainline }) => {
      const [from, to] = mainline.split(',').map(Number);
      return from <= level && level <= to;
    });
    return TableReader.rows('videolottery_lottery').map(({ type, awards }) => {
      if (type === AwardType.equip && boxes) return keyValues.str2kv1(boxes.equipbox);
      if (type === AwardType.armament && boxes) return keyValues.str2kv1(boxes.armamentbox);
      return keyValues.str2kv1(awards);
    });
  },
};
