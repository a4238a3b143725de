/*
 * Serves a fixed list of notices and keeps, for each role, the ids it has read. Listing and
 * reading answer with the same board, so the client gets new read marks and the unread flag either
 * way. A role's record begins with the ids of all notices listed at that moment, so a notice shows
 * as unread only if it joins the list later.
 */
import { on, part, refuse, type Role } from '../game.ts';

const NOT_THERE = 1001;
const gold = (text: string) => `<font color='#ffd45f'>${text}</font>`;

/** What the server tells all players, the newest first. */
const NOTICES = [
  {
    id: 4, title: '世界首领现身',
    context: `各位指挥官：\n\n${gold('世界首领')}每天中午和晚上各现身一次。\n\n建议提前备好部队，与军团战友一同出击。`,
  },
  {
    id: 3, title: '版本更新说明',
    context: [
      '本次更新已经完成，感谢各位指挥官的耐心等待。', gold('新内容'), '1. 机甲工坊开放新的改装图纸。', '2. 军团据点增加集结标记，方便协同作战。',
      '3. 战报可以分享到聊天频道。', gold('调整'), '1. 挂机奖励的上限提高到两小时。', '2. 竞技场每日结算时间改为零点。',
      '3. 好友列表按最近上线时间排列。', '4. 背包中即将过期的道具会排在最前。', gold('修复'), '1. 修复了部分机型上战斗画面卡顿的问题。',
      '2. 修复了邮件附件偶尔无法领取的问题。', '3. 修复了断线重连后音乐停止的问题。', '如果仍然遇到问题，请在设置的客服页面告诉我们。',
    ].join('\n\n'),
  },
  {
    id: 2, title: '账号安全提醒',
    context: `官方人员${gold('不会')}以任何理由索取你的密码或验证码。\n\n请勿相信代充和低价礼包，以免造成损失。`,
  },
  { id: 1, title: '欢迎来到前线', context: '指挥官，欢迎入伍！\n\n完成任务、加入军团，和战友一起守住边境的灯火。' },
];

/** What was told before they came is no news to a new player. */
const notices = part('notices', () => ({ read: NOTICES.map(({ id }) => id) }));

/** 1 while some notice is unread. */
export const unreadNotices = (role: Role) => Number(NOTICES.some(({ id }) => !notices(role).read.includes(id)));

const board = (role: Role) => ({
  notices: NOTICES.map((notice) => ({ ...notice, isRead: Number(notices(role).read.includes(notice.id)) })),
  nrp: unreadNotices(role),
});

on(2015, board);
on(2014, (role, { nid }) => {
  const { read } = notices(role);
  // The id is checked before it is stored, so `read` never takes in an unknown one.
  if (!NOTICES.some(({ id }) => id === nid)) refuse(NOT_THERE);
  if (!read.includes(nid)) read.push(nid);
  return board(role);
});
