import { expect, test } from 'vitest';
import { escapeMarkup, markup } from './markup.ts';

const coloured = (text: string, textColor: number) => ({ text, style: { textColor } });

test.each([
  ["<font color='#53DC74'>a</font>b", [coloured('a', 0x53dc74), { text: 'b' }]],
  ['<FONT COLOR = "#E3D7BB" >a', [coloured('a', 0xe3d7bb)]],
  ['<font color=#fff size=28>a</font>', [{ text: 'a', style: { textColor: 0xfff, size: 28 } }]],
  ["<font color=5495924>a</font><font color='0xC8E5FD'>b</font>", [coloured('a', 5495924), coloured('b', 0xc8e5fd)]],
  ['<font color=red>a</font><font>b</font>', [{ text: 'a' }, { text: 'b' }]],
  ['a<br>b<br/>c\nd\r\ne', [{ text: 'a\nb\nc\nd\r\ne' }]],
  ["<font href='event:jump#1001'><u>go</u></font>", [{ text: 'go', style: { href: 'event:jump#1001', underline: true } }]],
  ['<font color=1>a<font size=30>b</font>c</font>', [
    coloured('a', 1), { text: 'b', style: { textColor: 1, size: 30 } }, coloured('c', 1)]],
  ['&lt;b&gt; &amp;&quot;&apos; & &nbsp;', [{ text: '<b> &"\' & &nbsp;' }]],
  ['1 < 2 <b>x</b> <fontx> <font color=', [{ text: '1 < 2 <b>x</b> <fontx> <font color=' }]],
  ['a</u>b</font>', [{ text: 'a' }, { text: 'b' }]],
  ['', []],
])('%s', (text, flow) => {
  expect(markup.parse(text)).toEqual(flow);
});

test('what players write stays text, whatever it holds, also in a link', () => {
  const name = `<font size=99>&lt;'"&amp;`;
  expect(markup.parse(`<font href='event:${escapeMarkup(name)}'>a`)).toEqual([{ text: 'a', style: { href: `event:${name}` } }]);
  expect(markup.parse(`<u>${escapeMarkup(name)}</u>`)).toEqual([{ text: name, style: { underline: true } }]);
});
