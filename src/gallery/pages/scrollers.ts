import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { List } from '../../engine/components/List.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { CCScroller } from '../../ui/lists/CCScroller.ts';
import { CommonRectRollerView } from '../../ui/lists/CommonRectRollerView.ts';
import { CScroller } from '../../ui/lists/CScroller.ts';
import { CVerticalLayout } from '../../ui/lists/CVerticalLayout.ts';
import { ScrollEvent } from '../../ui/lists/ScrollEvent.ts';
import { startKit } from '../kit.ts';
import { column, label, section } from '../parts.ts';

class Row extends ListRow {
  declare labText: Label;

  protected override dataChanged() {
    this.labText.text = this.data;
  }
}
const ROW = `<Skin width="560">
  <UiImage source="com_img_row_png" scale9Grid="8,8,16,16" width="100%" height="100%"/>
  <Label id="labText" left="16" right="16" top="10" bottom="10"/>
</Skin>`;

const texts = (count: number) => Array.from({ length: count }, (_, i) => (i % 3 ? `第 ${i + 1} 条消息` : `第 ${i + 1} 条消息\n有两行`));

function list(count: number, layout: VerticalLayout | CVerticalLayout) {
  return Object.assign(new List(), {
    rendererClass: Row, rendererSkin: ROW, layout, source: new ArrayCollection(texts(count)),
  });
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  const size = { width: 560, height: 220, horizontalCenter: 0 };
  const note = label('', { size: 18 });

  const paged = Object.assign(new CCScroller(), { viewport: list(20, new VerticalLayout({ gap: 6 })), ...size });
  for (const type of [ScrollEvent.REACH_START, ScrollEvent.REACH_RANGE, ScrollEvent.REACH_END]) {
    paged.on(type, () => {
      note.text = type;
    });
  }
  section(rows, 'An arrow above and one below', 250, paged);
  section(rows, 'Where it rests', 26, note);

  const frame = Object.assign(new CommonRectRollerView(), size);
  frame.open(Object.assign(new Scroller(), { viewport: list(20, new VerticalLayout({ gap: 6 })) }));
  section(rows, 'Framed by arrows', 250, frame);

  const upward = (count: number) =>
    Object.assign(new CScroller(), { viewport: list(count, new CVerticalLayout({ gap: 6 })), ...size });
  section(rows, 'Grows upward: the first lies at the bottom', 230, upward(30));
  section(rows, 'Too short to fill it: hangs from the top', 230, upward(3));
}
