import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { sayAtEvent, sayToAll } from '../../../standin/game/social/chat.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { neighbours } from '../../../standin/game/crowd.ts';
import { push } from '../../../standin/game/game.ts';
import { personOf } from '../../../standin/game/people.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import type { WordFilterRequest } from '../../boot/Platform.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { after } from '../../engine/loop.ts';
import { stage } from '../../engine/display/Stage.ts';
import type { Label } from '../../engine/text/Label.ts';
import { write } from '../../engine/text/TextInput.ts';
import { advance, lift, move, press, rowsIn, setRandom, tap } from '../../engine/testing.ts';
import { beginErrand } from '../../framework/place.ts';
import { RichText } from '../../ui/text/RichText.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel, type ChatMessage } from './ChatMessage.ts';
import { ChatRouter } from './ChatRouter.ts';
import { ChatUtils } from './ChatUtils.ts';
import { firstLine } from './firstLine.ts';
import { SpaceTimeMainChatItem } from './SpaceTimeMainChatItem.ts';

const OPEN = { levels: { passed: 100 } };
const [FIRST, SECOND, THIRD] = neighbours();
const words = (messages: readonly ChatMessage[]) => messages.map(({ msg }) => msg);
const line = (id: number, more: Partial<ChatMessage> = {}): ChatMessage => ({ id, c: Channel.world, s: 7, st: id, msg: `${id}`, ...more });

async function openPanel(channel: number = Channel.all) {
  const game = await login(OPEN);
  await game.until(openView('ChatPanelView', { channel }));
  await advance(300);
  return { ...game, panel: viewOf('ChatPanelView')! };
}

test('a line that one player writes appears to the other, with all that they typed', async () => {
  const { world, role, until } = await login(OPEN);
  const anna = user.chat;
  const typed = "<font color='#ff0000'>1&2</font> @123@ @微笑@ @style<u>x</u>|1001@";
  await drill(world, 3252, () => anna.send(typed, Channel.world));
  await advance(50);
  const message = anna.getChatDatas(Channel.world).at(-1)!;
  expect([message.msg, message.s, message.sAct!.n]).toEqual([typed, role.id, user.userInfo.name]);
  const text = new RichText(-1);
  text.setParse(ChatUtils.getMsgContent(message));
  expect(text.txtLabel!.text.replace(/ {2,}/, '☺')).toBe(typed.replace(' @微笑@ ', '☺'));
  expect([text.imgArray.length, text.txtLabel!.textFlow!.some(({ style }) => style?.href)]).toEqual([1, false]);
  // the player who isn't there meets it when they log in
  const bert = world.role('qv_bert', 16);
  expect(bert.id).not.toBe(role.id);
  vi.restoreAllMocks();
  await until(anna.loadData());
  expect(words(anna.allMsgs)).toContain(typed);
});

test('what was said while an event was closed to the player comes when it opens', async () => {
  const { world } = await login(OPEN);
  const order = async (state: string) => {
    runCommand(world, '/activity', JSON.stringify({ id: 10041, state, seconds: 600 }));
    await advance(1500);
  };
  await order('gone');
  sayAtEvent(world, Channel.riddle, personOf(world, FIRST.id)!, '谁知道答案？');
  await advance(1500);
  const heard = () => words(user.chat.getChatDatas(Channel.riddle)).filter((text) => text === '谁知道答案？').length;
  expect(heard()).toBe(0);
  await order('open');
  expect(heard()).toBe(1);
});

test('what was written goes to whom it was written to, whatever the player chooses while words are filtered', async () => {
  const { panel } = await openPanel(Channel.private);
  const filters: WordFilterRequest[] = [];
  const reports: any[] = [];
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id === FunctionID.SHIELDLIBRARY);
  vi.spyOn(EventMgr.inst, 'event').mockImplementation((type, data) => {
    if (type === MainEvent.SHIELDLIBRARY) filters.push(data as WordFilterRequest);
    if (type === MainEvent.CHATMONITOR) reports.push(data);
  });
  const card = (one: typeof FIRST) => ({ aid: one.id, n: one.name, i: one.head });
  user.chat.setTargetId(card(FIRST));
  panel.input.text = '秘密';
  panel.sendMessage('秘密');
  user.chat.setTargetId(card(SECOND));
  panel.changeView(Channel.world);
  filters.at(-1)!.callback('**');
  await advance(100);
  expect(words(user.chat.getPrivateByAid(FIRST.id))).toEqual(['**']);
  expect([user.chat.getPrivateByAid(SECOND.id), panel.input.text]).toEqual([[], '']);
  expect(reports.at(-1)).toMatchObject({ type: 1, to_role_name: FIRST.name, msg: '秘密' });
  vi.restoreAllMocks();
});

test('on a slow line the next sentence is written and sent while the first is on its way; what is refused comes back to an empty field', async () => {
  const { world, role, panel } = await openPanel(Channel.world);
  const { input, btnSend } = panel;
  const sent = vi.spyOn(user.chat, 'send');
  const say = async (text: string) => {
    input[write](input.text + text);
    tap(btnSend);
    await advance(1000);
  };
  world.faults.late = 3000;
  await say('一');
  await say('二');
  const told = vi.spyOn(ToastUtils, 'show');
  await say('');
  expect([sent.mock.calls.map(([text]) => text), input.text, told.mock.calls]).toEqual([['一', '二'], '', []]);
  await advance(5000);
  expect(words(user.chat.getChatDatas(Channel.world).filter(({ s }) => s === role.id))).toEqual(['一', '二']);
  for (const next of ['', '四']) {
    sent.mockImplementationOnce(() => new Promise((_, refuse) => after(2000, () => refuse(new Error('refused')))));
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    await say('三');
    input[write](next);
    await advance(2000);
    expect([input.text, log.mock.calls.length]).toEqual([next || '三', 1]);
    input[write]('');
    log.mockRestore();
  }
});

test('partners answer; their talk loads once, and again when it was forgotten', async () => {
  const { world, role, panel } = await openPanel(Channel.private);
  const { chat } = user;
  expect(chat.getPcs()).toEqual([undefined]);
  chat.setTargetId({ aid: FIRST.id, n: FIRST.name });
  panel.input.text = '在吗';
  tap(panel.btnSend);
  tap(panel.btnSend);
  await advance(100);
  pass(world, { seconds: 15 });
  await advance(100);
  expect(chat.getPrivateByAid(FIRST.id).map(({ s }) => s)).toEqual([role.id, FIRST.id]);
  expect([chat.hasLoadPM(FIRST.id), chat.privateNotRead()]).toEqual([true, false]);
  const load = vi.spyOn(chat, 'privateLoad');
  push(role, 3251, { rmaid: FIRST.id });
  await advance(200);
  expect(load).toHaveBeenCalledOnce();
  expect(chat.getPrivateByAid(FIRST.id)).toHaveLength(2);
});

test('messages: the oldest goes, each channel has its own, removals take what they name', async () => {
  await login(OPEN);
  const { chat } = user;
  const most = ChatConfig.KEEPMAX;
  chat.loadChatDatas({ msgs: Array.from({ length: most }, (_, i) => line(i + 1)) });
  chat.addChatData(line(most + 1, { c: Channel.legion, t: 2, msg: undefined, temp: 1001, f: ['A', 'B'], q: [0, 3] }));
  expect([chat.allMsgs.length, chat.allMsgs[0].id]).toEqual([most, 2]);
  const has = (channel: number) => chat.getChatDatas(channel).some(({ id }) => id === most + 1);
  expect([1, 2, 3, 4, 5].map(has)).toEqual([true, true, false, false, true]);
  expect([chat.getChatDatas(2, true).length, chat.getChatDatas(2, false).length]).toEqual([8, 4]);
  expect(ChatUtils.getMsgContent(chat.allMsgs.at(-1)!)).toMatch(/恭喜 A 招募到了英雄 <font color='\d+'>B<\/font>！/);
  chat.onChatMsgPush({ c: 2, rmids: [3, 4], waid: 7 });
  expect(chat.allMsgs).toHaveLength(most - 2);
  chat.onChatMsgPush({ waid: 7 });
  expect(chat.allMsgs).toHaveLength(1);
});

async function meetMany() {
  const { role } = await login(OPEN);
  const { chat } = user;
  const cards = neighbours().slice(0, ChatConfig.privateNum).map(({ id: aid, name: n }) => ({ aid, n }));
  const partners = cards.map((act) => ({ act }));
  chat.initPcs(partners);
  const remove = vi.spyOn(chat, 'privateDel');
  const fromNew = (id: number, aid: number) => line(id, { c: Channel.private, s: aid, r: role.id, sAct: { aid, n: 'new' } });
  return { role, chat, cards, partners, remove, fromNew };
}

test('partners: who is talked to stays first, one too many goes', async () => {
  const { role, chat, cards, remove, fromNew } = await meetMany();
  chat.addChatData(fromNew(9001, 555));
  expect([chat.pas[0].aid, chat.pas.length, remove.mock.lastCall]).toEqual([555, cards.length, [cards.at(-1)!.aid]]);
  chat.addChatData(line(9002, { c: Channel.private, s: role.id, r: chat.targetId, st: chat.selTime + 1, sAct: { aid: role.id, n: 'me' } }));
  chat.addChatData(fromNew(9003, 556));
  expect(chat.pas.slice(0, 2).map(({ aid }) => aid)).toEqual([cards[0].aid, 556]);
  chat.updateByClosePrivateChat(556);
  expect(chat.targetId).toBe(cards[0].aid);
});

test('partners: nobody takes the place of who is talked to, and who was removed comes back', async () => {
  const { chat, cards, partners, remove, fromNew } = await meetMany();
  const [before, last] = cards.slice(-2);
  chat.setTargetId(last);
  chat.addChatData(fromNew(9001, 555));
  expect([chat.getPcByAid(last.aid), remove.mock.lastCall]).toEqual([last, [before.aid]]);
  // the connection was lost
  chat.initPcs(partners);
  expect(chat.targetId).toBe(last.aid);
  const { aid } = cards[1];
  chat.updateLoadRecentMsg(aid, {});
  chat.updateByClosePrivateChat(aid);
  chat.addChatData(fromNew(9002, aid));
  expect(chat.getPcByAid(aid)).toBeDefined();
});

test('with whom nobody has talked yet, no other talk is on show', async () => {
  const { role, panel, until } = await openPanel(Channel.private);
  const card = ({ id: aid, name: n }: typeof FIRST) => ({ aid, n });
  const shown = () => {
    const { messages, hint } = (viewOf('ChatPanelView')!.grpPage as any).children[0];
    return [rowsIn(messages).filter(({ visible }) => visible).length, hint.visible];
  };
  user.chat.setTargetId(card(FIRST));
  await advance(500);
  user.chat.addChatData(line(9001, { c: Channel.private, s: FIRST.id, r: role.id, sAct: card(FIRST) }));
  await advance(500);
  const before = shown();
  panel.closeWidget();
  await advance(500);
  user.chat.setTargetId(card(SECOND));
  await until(openView('ChatPanelView', { channel: Channel.private }));
  await advance(500);
  expect([before, shown()]).toEqual([[1, false], [0, true]]);
});

test('who may not write freely yet says phrases', async () => {
  const { until } = await login({ levels: { passed: 16 } });
  await until(openView('ChatPanelView', {}));
  await advance(300);
  const panel = viewOf('ChatPanelView')!;
  panel.input.text = '自己写的';
  tap(panel.btnSend);
  await advance(100);
  expect([panel.input.text, panel.grpFast.visible]).toEqual(['自己写的', true]);
  tap(panel.grpFast);
  await until(openView('ChatFastView', { btn: panel.btnEmoji }));
  await advance(400);
  const [row] = rowsIn(viewOf('ChatFastView')!.grpList);
  const phrase = row.data.convenient;
  tap(row);
  await advance(200);
  expect(words(user.chat.getChatDatas(Channel.world))).toContain(phrase);
  expect(viewOf('ChatFastView')).toBe(undefined);
});

test('over what a player writes or sends no card opens that they had tapped for before', async () => {
  const { world, panel, until } = await openPanel();
  await until(loadView('AvatarInfoPopView'));
  world.faults.late = 1000;
  panel.input.text = '你好';
  // the host looks at the words for a moment
  const isOn = platform.checkFuncON.bind(platform);
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id === FunctionID.SHIELDLIBRARY || isOn(id));
  const tell = EventMgr.inst.event.bind(EventMgr.inst) as (type: string, data?: unknown) => boolean;
  vi.spyOn(EventMgr.inst, 'event').mockImplementation((type: string, data?: unknown) => {
    if (type !== MainEvent.SHIELDLIBRARY) return tell(type, data);
    const { callback, content } = data as WordFilterRequest;
    after(200, () => callback(String(content)));
    return true;
  });
  for (const meant of [panel.input, panel.btnSend, undefined]) {
    beginErrand();
    void services.playerCard.lookAvatar(FIRST.id);
    await advance(500);
    if (meant) tap(meant);
    await advance(1500);
    expect(viewOf('AvatarInfoPopView') === undefined).toBe(meant !== undefined);
  }
  vi.restoreAllMocks();
});

test('emoji: a flick turns one page, a drag doesn’t tap, each tap writes', async () => {
  const { until, panel } = await openPanel();
  await until(openView('ChatEmojiView', { btn: panel.btnEmoji, input: panel.input, btnSend: panel.btnSend }));
  await advance(400);
  const { pageViewGp, pageIndexGp } = viewOf('ChatEmojiView')!;
  const shown = () => pageIndexGp.children.findIndex((dot) => (dot as any).source === 'lt_img_tsdl_png');
  const { x, y } = pageViewGp.toStage(300, 30);
  press({ x, y });
  for (const step of [10, 40, 80]) {
    await advance(16);
    move({ x: x - step, y });
  }
  lift();
  await advance(400);
  expect([shown(), panel.input.text]).toEqual([1, '']);
  for (let taps = 0; taps < 3; taps++) {
    tap(pageViewGp.toStage(40, 25));
    await advance(200);
  }
  const written = panel.input.text;
  expect(written).toMatch(/^(@..@)\1\1$/);
  // the button that sends is seen beside the faces
  const { btnSend } = panel;
  tap(btnSend.toStage(btnSend.width / 2, btnSend.height / 2));
  await advance(500);
  expect([viewOf('ChatEmojiView'), panel.input.text]).toEqual([undefined, '']);
});

test('a flood leaves the list as long as it may be, and older lines where they are read', async () => {
  const { world, panel } = await openPanel(Channel.world);
  const { messages } = (panel.grpPage as any).children[0];
  messages.list.scrollV = -150;
  for (let i = 0; i < 400; i++) sayToAll(world, { c: Channel.world, s: THIRD.id, msg: `${i}` });
  await advance(300);
  expect([user.chat.allMsgs.length, messages.grpTip.visible]).toEqual([ChatConfig.KEEPMAX, true]);
  expect(messages.list.scrollV).toBeLessThan(-250);
});

test('links lead to what was shared; strangers’ links to nothing', async () => {
  await login(OPEN);
  const apply = vi.spyOn(user.legion, 'applyJoin').mockResolvedValue();
  const follow = (text: string, svo?: object) => ChatRouter.onLabelLinkClick({ data: { text, svo } });
  for (const text of ['jump#joinLegion', 'jump#toString', 'server', 'preview#1', 'jump#abc']) follow(text);
  expect(apply).not.toHaveBeenCalled();
  follow('jump#joinLegion', { share: { lid: 12 } });
  expect(apply).toHaveBeenCalledWith(12);
});

test('who speaks from another server is told with it, on one line', async () => {
  await login(OPEN);
  const row = stage.addChild(new SpaceTimeMainChatItem());
  const show = (sn?: string) => {
    row.data = line(1, { sAct: { aid: 7, n: '孤狼', sn } as ChatMessage['sAct'], msg: '集合' });
    const [words] = (row.children.at(-1) as Group).children as Label[];
    return [row.labServer.text, row.labName.text, words.text];
  };
  expect([show('S3'), show()]).toEqual([['【S3】', '孤狼：', '集合'], ['', '孤狼：', '集合']]);
  expect(row.labName.x).toBe(0);
});

test('texts: first lines, phrases, names of channels', async () => {
  await login(OPEN);
  const texts = (markup: string) => (firstLine(markup, 100, 22).children[0] as any).text;
  expect([texts('一二'), texts('一二三四五六七八九十')]).toEqual(['一二', expect.stringMatching(/^一二三四?\.\.\.$/)]);
  setRandom(() => 0);
  expect(ChatUtils.getFastChatList()).toHaveLength(1);
  expect(ChatUtils.getTextByChannel(1)).toBe(ChatUtils.getTextByChannel(1, 1));
  expect(ChatUtils.formatMsg('{0}得到{1}', ['A', '剑:5;盾:3'], {}, [1])).toMatch(/^A得到@style<font color='#.{6}'>剑<\/font>@、@style/);
  services.chat.openChatView();
});
