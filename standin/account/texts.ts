/** Stands a little apart from the paragraph above. */
const heading = (text: string) => `<font size="14">\n</font><font color="#f7c65a">${text}</font>`;

/** What the channel says to its players; paragraphs end in "#@#@". */
export const channelTexts: Record<string, string> = {
  user_agreement: [
    heading('一、总则'),
    '欢迎使用本游戏。登录游戏即表示您已阅读并同意本协议的全部内容。',
    heading('二、账号'),
    '账号仅限本人使用，请妥善保管登录信息，不得转让、出租或出借。',
    heading('三、行为规范'),
    '请文明游戏，不得使用外挂、脚本等破坏公平的程序，不得发布违法或不良信息。',
    heading('四、虚拟物品'),
    '游戏内的道具与货币仅供在游戏内使用，不能兑换为现金。',
    heading('五、服务变更'),
    '我们会定期维护服务器，并提前发布公告。',
  ].join('#@#@'),
  privacy_policy: [
    heading('我们收集的信息'),
    '为了让您登录并保存进度，我们会处理您的账号标识与设备标识。',
    heading('我们如何使用'),
    '这些信息只用于提供服务和保障账号安全，不会用于其他用途。',
    heading('您的权利'),
    '您可以随时通过客服查询、更正或删除您的信息。',
  ].join('#@#@'),
  age_tips: [
    '本游戏适合十二周岁及以上的用户使用。',
    '游戏以现代军事为题材，包含卡通化的战斗画面，没有血腥内容。',
    '未成年人每日游戏时间受到限制，并且不能在夜间登录。',
  ].join('#@#@'),
  closeVideoOrShare: 'false,false',
};
