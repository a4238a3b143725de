/*
 * Lays out chat markup on the stage and checks how it reads, where its links lead, where pictures
 * stand and where lines break. Items and emoji are faked, so the results don't hang on tables.
 * Text, height and places of pictures are known as soon as the markup is parsed, while the
 * children join with the next tick; tests that tap or count children therefore wait for it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { setLocalsMessages } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { stage } from '../../engine/display/Stage.ts';
import { tap, tick } from '../../engine/testing.ts';
import { startKit } from '../testing.ts';
import { emoji } from './emoji.ts';
import { RichText, type ShareRecord } from './RichText.ts';

const GO = "@style<font color='#ff0000'>Go</font>";
/** Where pictures of a second line stand. */
const SECOND = 25;

beforeEach(async () => {
  await startKit();
  setLocalsMessages({ 1845: '国' });
  // Ids arrive from the markup as text, hence the comparison of strings.
  vi.spyOn(ItemConfig, 'getData').mockImplementation((id) =>
    (String(id) === '404' ? undefined : { id: Number(id), name: '芯片', quality: 5 }) as ItemRow);
  vi.spyOn(emoji, 'getSource').mockReturnValue('lt_emoj_1_png');
});

function laidOut(markup: string, svo?: ShareRecord) {
  const text = stage.addChild(new RichText());
  // Set before parsing, which looks at the record to decide on a server link.
  text.svo = svo;
  text.setParse(markup);
  return text;
}

test.each<[string, string, string?, ShareRecord?]>([
  [`${GO}|1001@`, 'Go', 'jump#1001'],
  [`${GO}@`, 'Go', 'server', { t: '' }],
  [`${GO}@`, 'Go', undefined, { t: 5 }],
  [`${GO}@`, 'Go'],
  ['@123@', '【芯片】', 'item#123'],
  ['@7@', '【芯片】', 'item#7'],
  ['奖励@404@', '奖励'],
  ['@test@', 'test@'],
  ['@#@', '@#@'],
  ['@@bcd@ a@b.com', '@@bcd@ a@b.com'],
  ['第一\n行', '第一行'],
  ['1 < 2 <font', '1 < 2 <font'],
])('%j reads %j and links to %s', (markup, text, link, svo) => {
  const { txtLabel } = laidOut(markup, svo);
  // Where no link is expected, undefined must match: no run has an href.
  expect([txtLabel!.text, txtLabel!.textFlow!.find(({ style }) => style?.href)?.style!.href]).toEqual([text, link && `event:${link}`]);
});

test('a tap on a link tells what it leads to', async () => {
  const heard = vi.fn();
  EventMgr.inst.on(RichText.ON_LABEL_CLICK, heard);
  const svo = { t: 5 };
  const { txtLabel } = laidOut(`${GO}|1001@`, svo);
  await tick();
  tap(txtLabel!.toStage(5, 10));
  // The listener gets the link without its "event:", and the record along with it.
  expect(heard.mock.calls[0][0].data).toEqual({ text: 'jump#1001', svo });
});

test('pictures lie over blanks; what passes the right edge begins a new line', () => {
  const places = (markup: string) => laidOut(markup).imgArray.map(({ x, y, width, height }) => [x, Math.round(y), width, height]);
  // Raised by 6.5 from the top of the first line, and -6.5 rounds to -6.
  expect(places('@微笑@')).toEqual([[0, -6, 35, 35]]);
  expect(places(`${'国'.repeat(19)}@微笑@`)).toEqual([[0, SECOND, 35, 35]]);
  // The width of 600 is cut to the line's 430, which doesn't fit beside a character.
  expect(places('国@<img s:com_item_5_png w:600 h:30>@')).toEqual([[0, SECOND, 430, 30]]);
  expect(places('国@<img w:600 h:30>@')).toEqual([]);
  // Neither length can be used and the picture has none yet, so both become an emoji's 35.
  expect(places('@<img s:unknown_png w:-5 h:x>@')).toEqual([[0, -6, 35, 35]]);
});

test.each([
  ['numbers stay whole', '国国', '123国国'],
  ['but for pictures, which have their places', '国国@微笑@', '3国国'],
  ['or where that would take one line more', '国'.repeat(18), `3${'国'.repeat(18)}`],
])('%s', (_, end, second) => {
  // The 18 characters leave room for 12 but not for the 3, so the number must move or break.
  const { txtLabel } = laidOut(`${'国'.repeat(18)}123${end}`);
  const [, { elements }, ...more] = txtLabel!.lines;
  expect([elements.map(({ text }) => text).join('').trim(), more]).toEqual([second, []]);
});

test.each(['', '\n\n'])('%j shows nothing and takes no room', async (markup) => {
  const text = laidOut(markup);
  await tick();
  expect([text.width, text.height, text.numChildren]).toEqual([0, 0, 0]);
});

test('one that is closed before it shows stays empty', async () => {
  const text = laidOut('国@微笑@');
  // Closing also drops the showing that waits for the tick.
  text.close();
  await tick();
  expect([text.numChildren, text.height]).toEqual([0, 0]);
});
