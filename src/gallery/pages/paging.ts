import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { ListProps } from '../../ui/lists/CommonListBase.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { startKit } from '../kit.ts';
import { column, label, section } from '../parts.ts';

class Row extends ListRow {
  declare labName: Label;

  protected override dataChanged() {
    this.labName.text = `${this.data}`;
  }
}

function skin(width: number, height: number) {
  return `<Skin width="${width}" height="${height}">
    <UiImage source="com_bg_panel_png" scale9Grid="24,24,16,16" width="100%" height="100%"/>
    <Label id="labName" horizontalCenter="0" verticalCenter="0"/>
  </Skin>`;
}

const WIDTH = 672;
const count = (n: number, what = '') => Array.from({ length: n }, (_, i) => `${what}${i + 1}`);

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  const note = label('', { size: 18 });
  const list = (caption: string, height: number, props: ListProps) =>
    section(rows, caption, height).addComponent(ListBind)
      .initialize({ width: WIDTH, height, render: Row, ...props }, (item, index) => {
        note.text = `${item} (${index})`;
      });

  const ranks = list('Down, with a red dot on the arrow; the rows come in one after the other', 300, {
    layout: new VerticalLayout({ gap: 8 }), renderSkin: skin(WIDTH, 72), isShowExtend: true,
  }).setListData(count(40, '第 '));
  ranks.itemList.scrollToItem2(12);
  ranks.itemList.showArrowRed(1, true);

  const pages = list('Across, with arrows that turn a page', 130, {
    layout: new HorizontalLayout({ gap: 12 }), renderSkin: skin(159, 130), arrowLTween: true, arrowRTween: true,
  }).setListData(count(12, '礼包 '));
  pages.itemList.scrollToItem3(4);

  list('Tiles that scroll down', 250, {
    layout: new TileLayout({ gap: 12, columns: 5 }), tileDist: 1, renderSkin: skin(124, 110),
  }).setListData(count(60));

  list('All fits: no arrows', 72, {
    layout: new HorizontalLayout({ gap: 12 }), renderSkin: skin(159, 72),
  }).setListData(count(3));
  section(rows, 'Tapped', 26, note);
}
