import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import type { Group } from '../../engine/components/Group.ts';
import { ITEM_TAP, PROPERTY, SCROLL_END, THROW } from '../../engine/events.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { List } from '../../engine/components/List.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ScrollBar } from '../../engine/scrolling/ScrollBar.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { tween } from '../../engine/animation/tweens.ts';
import { column, label, section } from '../parts.ts';

const PAGE_WIDTH = 600;

class Row extends ListRow {
  declare labName: Label;
  declare labPower: Label;

  protected override dataChanged() {
    this.labName.text = `第 ${this.data} 名 · 指挥官`;
    this.labPower.text = (10_000 - this.data) * 37;
  }
}
const ROW = `<Skin width="640" height="72">
  <UiImage source="com_bg_panel_png" scale9Grid="24,24,16,16" left="0" right="0" top="0" bottom="0"/>
  <Label id="labName" left="24" verticalCenter="0"/>
  <Label id="labPower" right="24" verticalCenter="0" textColor="#f7c65a"/>
</Skin>`;

class Page extends ListRow {
  declare labText: Label;

  protected override dataChanged() {
    this.labText.text = `第 ${this.data} 页`;
  }
}
const PAGE = `<Skin width="${PAGE_WIDTH}" height="180">
  <UiImage source="com_bg_panel_png" scale9Grid="24,24,16,16" left="8" right="8" top="0" bottom="0"/>
  <Label id="labText" size="32" horizontalCenter="0" verticalCenter="0"/>
</Skin>`;

const BAR = '<Skin width="8"><Rect id="thumb" width="8" corner="4" fillColor="#9fb6c4" fillAlpha="0.8"/></Skin>';

function scrolled(list: List, width: number, height: number) {
  return Object.assign(new Scroller(), { viewport: list, width, height });
}

export function show(page: Group) {
  const rows = column(page);
  const list = Object.assign(new List(), {
    rendererClass: Row,
    rendererSkin: ROW,
    layout: new VerticalLayout({ gap: 8 }),
    source: new ArrayCollection(Array.from({ length: 10_000 }, (_, i) => i + 1)),
  });
  const note = label('', { size: 18, right: 0 });
  const tell = () => (note.text = `${list.numChildren} 行 · scrollV ${Math.round(list.scrollV)}`);
  list.on(PROPERTY, tell);
  list.on(ITEM_TAP, ({ data }) => (note.text = `${data.item} ✓`));
  const scroller = scrolled(list, 672, 560);
  scroller.scrollBarV = scroller.addChild(
    Object.assign(new ScrollBar(), { skinName: BAR, right: 8, top: 0, bottom: 0, autoHide: false }));
  section(rows, 'Ten thousand rows; only those in view exist', 560, scroller);
  section(rows, 'What it does', 26, note);

  const pages = Object.assign(new List(), {
    rendererClass: Page,
    rendererSkin: PAGE,
    layout: new HorizontalLayout(),
    source: new ArrayCollection([1, 2, 3, 4, 5]),
  });
  const pager = scrolled(pages, PAGE_WIDTH, 180);
  const nearest = (scrollH: number) => Math.round(scrollH / PAGE_WIDTH) * PAGE_WIDTH;
  // a fling turns one page, a slow finger leaves it to the nearest
  pager.on(THROW, ({ data }) => (data.to = nearest(data.from + Math.sign(data.to - data.from) * (PAGE_WIDTH / 2))));
  pager.on(SCROLL_END, () => {
    const scrollH = nearest(pages.scrollH);
    if (scrollH !== pages.scrollH) tween(pages).to({ scrollH }, 200);
  });
  section(rows, 'Pages that snap', 180, pager);
  // a little way in, so that a picture shows a list on its way
  tween(list).wait(100).to({ scrollV: 1234 }, 300);
}
