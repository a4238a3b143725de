import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { MaxMinWidget } from '../../framework/widgets/MaxMinWidget.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { AttrLine } from '../../ui/screen/AttrLine.ts';
import { Countdown } from '../../ui/screen/Countdown.ts';
import { Honour } from '../../ui/screen/Honour.ts';
import { Pager } from '../../ui/screen/Pager.ts';
import { QualityFilter } from '../../ui/screen/QualityFilter.ts';
import { SourceRow } from '../../ui/screen/SourceRow.ts';
import { startGameData } from '../items.ts';
import { column, section } from '../parts.ts';

function attribute(id: number, value: number, gain?: number) {
  const line = new AttrLine();
  line.showAttr(id, value, gain);
  return line;
}

function cost(k: number, v: number) {
  const line = new CostLabItemRenderer();
  showCost(line, { k, v });
  return line;
}

function source(name: string, isLocked = false) {
  return Object.assign(new SourceRow(), { data: { icon: 'i00001_png', name, isLocked, onTap() {} } });
}

function honour(text: string, isUnique: boolean) {
  const worn = new Honour();
  worn.show(text, isUnique);
  return worn;
}

/** What screens of growth, of single items and of choices are made of. */
export async function show(page: Group) {
  await startGameData({ 1: '500', 2: '1000' });
  const rows = column(page);
  const row = (caption: string, height: number, ...things: Parameters<Group['addChild']>[0][]) => {
    section(rows, caption, height, ...things).layout = new HorizontalLayout({ gap: 16, alignV: 'middle' });
  };
  row('Attributes: base attack with a gain, a rate', 50, attribute(101, 18640, 2150), attribute(401, 0.125));
  row('Costs: enough, lacking', 40, cost(1, 280), cost(2, 50_000));
  const filter = new QualityFilter();
  filter.showChoices([{ quality: 0, name: '全部' }, { quality: 4, name: '紫色' }, { quality: 5, name: '橙色' }], 5, () => {});
  row('A quality', 64, filter);
  row('An amount', 66, Object.assign(new MaxMinWidget(), { skinName: 'skins.MaxMinWidgetSkin', max: 12 }));
  row('Sources: open, locked', 68, source('竞技场'), source('荣誉商店', true));
  row('Honours', 30, honour('百战精英', false), honour('百战之王', true));
  const time = new Countdown();
  time.start(3_725_000);
  row('A countdown', 30, time);
  const pager = new Pager();
  pager.showPages(4, 1);
  row('Pages', 64, pager);
}
