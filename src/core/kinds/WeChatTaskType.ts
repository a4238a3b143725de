/** What hosts of mini-games reward. */
export const WeChatTaskType = { FOLLOW: 1, ADD: 2, AUTHOR: 3, INVITE: 4, ADDTABLE: 5 } as const;
