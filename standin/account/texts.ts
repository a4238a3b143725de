/** What the channel says to its players; paragraphs end in "#@#@". */
export const channelTexts: Record<string, string> = {
  user_agreement: [
    '<font color="#f7c65a">一、总则</font>',
    '欢迎使用本游戏。登录游戏即表示您已阅读并同意本协议的全部内容。',
    '<font color="#f7c65a">二、账号</font>',
    '账号仅限本人使用，请妥善保管登录信息，不得转让、出租或出借。',
    '<font color="#f7c65a">三、行为规范</font>',
    '请文明游戏，不得使用外挂、脚本等破坏公平的程序，不得发布违法或不良信息。',
    '<font color="#f7c65a">四、虚拟物品</font>',
    '游戏内的道具与货币仅供在游戏内使用，不能兑换为现金。',
    '<font color="#f7c65a">五、服务变更</font>',
    '我们会定期维护服务器，并提前以公告形式通知。',
  ].join('#@#@'),
  privacy_policy: [
    '<font color="#f7c65a">我们收集的信息</font>',
    '为了让您登录并保存进度，我们会处理您的账号标识与设备标识。',
    '<font color="#f7c65a">我们如何使用</font>',
    '这些信息只用于提供服务和保障账号安全，不会用于其他用途。',
    '<font color="#f7c65a">您的权利</font>',
    '您可以随时通过客服查询、更正或删除您的信息。',
  ].join('#@#@'),
  age_tips: [
    '本游戏适合十二周岁及以上的用户使用。',
    '游戏以现代军事为题材，包含卡通化的战斗画面，没有血腥内容。',
    '未成年人每日游戏时间受到限制，并且不能在夜间登录。',
  ].join('#@#@'),
  closeVideoOrShare: 'false,false',
};
