/** What a story is at. The values are known to whoever sets or asks for them. */
export const StoryState = {
  None: 'storynone',
  LoadRes: 'storyloadRes',
  Init: 'storyinit',
  Start: 'storystart',
  // the opening story, in its order
  SoldierShow: 'soldiershow',
  SoldierTalk: 'soldierTalk',
  SoldierDead: 'soldierdead',
  SoldierChange: 'soldierChange',
  MainShow: 'mainshow',
  Jump: 'jump',
  Talk: 'talk',
  Come: 'monstercome',
  MonsterTalk: 'monstertalk',
  /** The introduction of a boss; it leads on to the arms. */
  Indutrce: 'indutrce',
  GiveArms: 'giveArms',
  Airdrop: 'airdrop',
  GetArms: 'getArms',
  Fight: 'fight',
  WaitShowGuide: 'waitshowguide',
  PrepareToGo: 'preparetogo',
  CreateName: 'createname',
  // a story of the campaign
  StoryBattle: 'storybattle',
  StoryPaly: 'storyplay',
  StoryTalk: 'storytalk',
  /** Something to be seen before the talk. */
  FriendAttack: 'friendattack',
  StoryEnd: 'storyend',
} as const;
export type StoryState = (typeof StoryState)[keyof typeof StoryState];

/** When a level of the campaign tells its story. */
export const StoryBattleState = { before: 1, after: 2 } as const;
