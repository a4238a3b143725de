/** Where the game wants a tap, in pixels of the stage. */
export interface Pointed {
  x: number;
  y: number;
  what: string;
}

/** Where celebrations are tapped away: a tap that comes too late meets the battlefield, which takes it kindly. */
const FREE = { x: 360, y: 760 };
/** Above the window of an offer: a tap beside it closes it. */
const BESIDE = { x: 360, y: 150 };
const ENEMY = { x: 440, y: 690 };
/** The guide teams that help who rests, and who has lost: they come when they are needed. */
export const HELP = [99, 10];

/**
 * What the game asks a new player to tap now, if anything: code for the page, which has `services`, `viewOf`
 * and `momentsNow` there.
 */
export const WHAT_NEXT = `(() => {
  const middle = (part, what) => {
    if (!part?.stage) return undefined;
    const { x, y } = part.toStage(part.width / 2, part.height / 2);
    return { x, y, what };
  };
  const { guide, story } = services;
  if (guide.isInStory) {
    const naming = viewOf('RoleSelectView');
    if (naming) return naming.inputName?.text ? middle(naming.btnConfirm, 'name') : undefined;
    const view = viewOf('StoryView');
    if (view?.talkGrp?.visible) return { ...middle(view.talkImg, ''), what: '' };
    if (story.getState() === 'airdrop') return middle(viewOf('StoryView')?.storyBall, 'arms');
    return story.getState() === 'fight' ? { ...${JSON.stringify(ENEMY)}, what: 'shot' } : undefined;
  }
  const welcome = viewOf('FirstLoginAwardView');
  if (welcome?.grpCont?.visible) return middle(welcome.btnGet, 'gift');
  // a late tap has met a prize
  if (viewOf('BagItemDetailView')?.stage) return { ...${JSON.stringify(BESIDE)}, what: '' };
  const celebration = momentsNow().at(-1);
  // nobody taps what they don't see yet
  if (celebration && !celebration.stage) return undefined;
  if (celebration && celebration === viewOf('BattleResultWinView')) return { ...middle(celebration.btnContinue), what: '' };
  const view = viewOf('GuideView');
  const hand = view?.stage && view.hand.visible && guide.isMoveFinish ? middle(view.hand, '') : undefined;
  // a lesson leads through it
  if (!celebration && viewOf('IdleAwardsView')?.stage) return guide.handData ? hand : { ...${JSON.stringify(BESIDE)}, what: '' };
  if (celebration && celebration === viewOf('RecruitGetView')) return { ...middle(celebration.btnClose), what: '' };
  if (celebration) return { ...${JSON.stringify(FREE)}, what: '' };
  const offer = viewOf('FirstChargeView');
  if (offer?.stage) return middle(offer.closeBtn, '');
  if (viewOf('HookGfitView')?.stage) return { ...${JSON.stringify(BESIDE)}, what: '' };
  const question = viewOf('AirdropQAView');
  if (question?.stage) return middle(question.btnQA1, '');
  if (['AirdropBuffTipsView', 'ActiveFetterView', 'EquipSuitActiveView'].some((name) => viewOf(name)?.stage)) return { ...${JSON.stringify(BESIDE)}, what: '' };
  if (hand) return hand;
  // between two steps a window opens
  const last = services.guideConfig.getGuideConfig(user.guide.lp);
  if (guide.handData || user.guide.gs?.includes(last?.team)) return undefined;
  // what was shown there stays open
  const exit = (viewOf('LimitGiftView') ?? viewOf('EmailListView'))?.panel.btnBack ?? viewOf('HeroEmbattleView')?.comPopTop.btnBack ?? viewOf('HeroMainView')?.btnClose;
  return middle(exit, '');
})()`;

/** Notes where the hand points, and lets the army fight twenty times as fast while nobody is shown anything. */
export const FOLLOW = `void (globalThis.steps = new Set(), setInterval(() => {
  const { stepConf: step } = services.guide.handData ?? {};
  if (step && !${JSON.stringify(HELP)}.includes(step.team)) steps.add(step.id);
  const isLed = user.guide.gs?.some((team) => !${JSON.stringify(HELP)}.includes(team)) || momentsNow().length > 0;
  if (!services.guide.isInStory && !isLed) for (let tick = 0; tick < 20; tick++) services.battle.updateFrame(62.5);
}, 62.5))`;
