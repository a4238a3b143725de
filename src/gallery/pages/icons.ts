import type { Group } from '../../engine/components/Group.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { RichText } from '../../ui/text/RichText.ts';
import { startGameData } from '../items.ts';
import { column, section } from '../parts.ts';

type Look = [id: number, look: Omit<CommIconData, 'itemData'>];

const PLAIN: Look[] = [
  [2, { count: '1234567' }], [1, { count: 80 }], [1001, { count: 12, isBottom: true }],
  [1013, { count: 0, showCount: true, isBottom: true }], [1103, { isBottom: true }], [1081, { count: 2, isBottom: true }],
];
const MARKED: Look[] = [
  [1011, { red: true }], [1012, { sectionEnable: true, selected: true }],
  [1021, { extra: { lv: 57, break: 3, star: 4, adv: 2 } }], [1022, { extra: { quality: 7, countStr: '自选' } }],
  [1214, { widgetClazz: ['isNew'], widget: { isNew: true } }],
  [1213, { widgetClazz: ['choose'], widget: { selected: true } }],
];
const CHAT = [
  '@style<font color=\'#F39C36\'>北风</font>|1001@：刚刚拿下第十二章@胜利@奖励有@1013@和@1103@',
  '全军注意@敬礼@今晚八点军团战，请提前部署队伍，别忘了领取补给@微笑@',
];

function row(looks: readonly Look[]) {
  const icons = new CommIconContainer().size(672, 150);
  for (const [id, look] of looks) icons.push(CommIcon.create({ itemData: ItemConfig.getData(id), ...look }));
  icons.combineDrawCall(110, 2);
  return icons;
}

export async function show(page: Group) {
  await startGameData({ 1: '500', 2: '1000000' });
  const rows = column(page);
  section(rows, 'Counts and names', 150, row(PLAIN));
  section(rows, 'Marks', 124, row(MARKED));
  const alone = CommIcon.create({ itemData: ItemConfig.getData(1032), count: 7, isBottom: true });
  section(rows, 'Alone', 150, alone);
  for (const line of CHAT) {
    const text = new RichText(430);
    text.setParse(line);
    section(rows, 'Chat', text.CAL_HEIGHT + 12, text);
  }
}
