import type { Partition, ServerRecord } from '../../src/boot/MainData.ts';

const NAMES = [
  '边境要塞', '北风哨站', '赤色荒原', '钢铁长城', '雪岭防线', '沙海前哨', '破晓港湾', '雷霆高地',
  '铁幕峡谷', '孤狼营地', '黑鹰空港', '怒涛海湾', '烈焰平原', '静默森林', '星火兵站', '锋刃山口',
];
const PER_PARTITION = 8;
/** Under maintenance, full; the last one is new; all others are busy. */
const LABELS: Record<number, string> = { 3: '3', 5: '5', [NAMES.length]: '4' };

export const partitions: Partition[] = [{ id: 2, name: '第二战区' }, { id: 1, name: '第一战区' }];

/** The game's servers, as the address of one and the same game server. */
export function servers(host: string): ServerRecord[] {
  return NAMES.map((name, i) => ({
    id: i + 1, ne: `S${i + 1} ${name}`, label: LABELS[i + 1] ?? '1', ad: `${host}/game`,
    ...(LABELS[i + 1] === '3' && { tips: '服务器正在维护，预计今日十八点恢复，请指挥官耐心等待' }),
  }));
}

export function inPartition(all: ServerRecord[], id: number) {
  return all.slice((id - 1) * PER_PARTITION, id * PER_PARTITION).toReversed();
}
