import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { SpaceTimeRankKind, SpaceTimeRankSwitch } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import '../../social/chat/ChatBar.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { SpaceTimeMainChatItem } from '../../social/chat/SpaceTimeMainChatItem.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { WorkSelectItem } from '../../ui/widgets/WorkSelectItem.ts';
import { PitFire } from './PitFire.ts';
import { SpaceTimeChatItem } from './SpaceTimeChatItem.ts';
import { SpaceTimeConfig } from './SpaceTimeConfig.ts';
import { SpaceTimeHpBar } from './SpaceTimeHpBar.ts';
import { SpaceTimeKillerItem } from './SpaceTimeKillerItem.ts';
import { SpaceTimeRankInfoItem } from './SpaceTimeRankInfoItem.ts';
import { oneDecimal, SHORT_RANKING } from './SpaceTimeViewModel.ts';

const Text = {
  bullets: 2509, skipFights: 2510, damageRanking: 2519, challengeRanking: 2536, notOpen: 2543, vipLacks: 2525, layers: 2526, left: 2524,
  sweepWaits: 2860, waits: 2529, sweep: 2528, line: 212, damage: 2522, challenges: 2523, rank: 1505, unranked: 1523,
} as const;
const FORMATION = 55;
const SECOND = 1000;
const CLOCK = 1;
const LANES = 5;
const CHAT_LINES = 3;
const ROW_GAP = 2;
/** Least that is told of a boss who lives. */
const LEAST = 0.1;
const FIGURE_SCALE = 1.4;
/** He breathes slowly. */
const BREATH = 0.45;
const OWN_ROW = { x: 17, y: 391, isOwn: true };
const HEAD_HEIGHT = 46;
const Ranking = { damage: 11, challenges: 10 } as const;

/** One of the two small rankings beside the boss. */
interface Panel {
  kind: number;
  type: number;
  isOpen?: boolean;
  own: SpaceTimeRankInfoItem;
  list: ListBind<SpaceTimeRankInfoItem>;
  parts: { group: Group; title: Label; listGroup: Group; value: Label; rank: Label; click: Group; arrow: UiImage };
}

const SKINS = [
  'skins.SpaceTimeViewSkin', 'skins.SpaceTimeHpBarSkin', 'skins.SpaceTimeKillerItemSkin', 'skins.SpaceTimeChatItemSkin',
  'skins.SpaceTimeRankInfoItemSkin', 'skins.SpaceTimeShowChatItemSkin', 'skins.SpaceTimeMainChatItemSkin', 'skins.WorkSelectItemSkin',
] as const;

export interface SpaceTimeView extends Skins.SpaceTimeViewSkin {}

/** The giant in his pit: what is left of him, who fights him, and what is shouted meanwhile. */
@UIDef(SKINS)
export class SpaceTimeView extends Fragment {
  readonly minH = 136;
  readonly maxH = 431;
  /** The lane that the next chat line takes. */
  curPos = 0;
  readonly showChatItem = new WorkSelectItem();
  readonly showVipItem = new WorkSelectItem();
  readonly hpBar = new SpaceTimeHpBar();
  readonly killerItem = new SpaceTimeKillerItem();
  readonly chatItems = Array.from({ length: LANES }, () => new SpaceTimeChatItem());
  bossAnimator: ReturnType<typeof HeroUtils.addHeroAnimator>;
  openState = false;
  readonly #fire = new PitFire();
  #left!: Panel;
  #right!: Panel;
  #chat!: ListBind<SpaceTimeMainChatItem>;

  override onCreateView(): void {
    const boss = services.spaceTime;
    this.#left = this.#panel(SpaceTimeRankKind.DEMAGE, Ranking.damage, {
      group: this.leftRankGrp, title: this.leftTitleTxt, listGroup: this.leftInfoGrp, value: this.leftHurtTxt, rank: this.leftRankTxt,
      click: this.leftClickGrp, arrow: this.leftArrow,
    });
    this.#right = this.#panel(SpaceTimeRankKind.CHALLENGE, Ranking.challenges, {
      group: this.rightRankGrp, title: this.rightTitleTxt, listGroup: this.rightInfoGrp, value: this.rightHurtTxt, rank: this.rightRankTxt,
      click: this.rightClickGrp, arrow: this.rightArrow,
    });
    this.leftTitleTxt.text = i18n(Text.damageRanking);
    this.rightTitleTxt.text = i18n(Text.challengeRanking);
    this.showChatItem.updateName(i18n(Text.bullets));
    this.showVipItem.updateName(i18n(Text.skipFights, SpaceTimeConfig.getInitValue('challengeJump')));
    this.#chat = this.chatGrp.addComponent(ListBind).initialize({ render: SpaceTimeMainChatItem, layout: new VerticalLayout({ gap: 4 }), arrowShow: false });
    this.grpFire.addChild(this.#fire);
    this.hpBarGrp.addChild(this.hpBar);
    this.killerGrp.addChild(this.killerItem);
    this.showChatGrp.addChild(this.showChatItem);
    this.showVipGrp.addChild(this.showVipItem);
    for (const lane of this.chatItems) this.chatItemGrp.addChild(lane);

    const whileOpen = (act: () => unknown) => () => (boss.isStateOpen ? act() : ToastUtils.show(Text.notOpen));
    // a wait may end under the finger: no button does what another one says
    const fights = [
      [this.btn, () => boss.curFcd <= 0 && boss.worldBossChallenge()], [this.clearBtn, () => boss.curFcd > 0 && boss.worldBossChallenge()],
      [this.saoBtn, () => !this.#sweepWaits && boss.worldBossSweep()], [this.clearSaoBtn, () => this.#sweepWaits && boss.worldBossSweep()],
    ] as const;
    for (const [button, act] of fights) {
      Object.assign(button.addComponent(Click), { trigger: whileOpen(act), clickEffectOn: true });
    }
    this.rewardBtn.addComponent(Click).trigger = () => openView('SpaceTimeRewardMainView');
    this.troopsBtn.addComponent(Click).trigger = () => openView('HeroEmbattleView', FORMATION);
    this.showChatItem.addComponent(Click).trigger = () => this.#showBullets();
    this.showVipItem.addComponent(Click).trigger = () => this.#skipFights();
    super.onCreateView();
  }

  override open(): void {
    this.openState = services.spaceTime.isStateOpen;
    this.curPos = 0;
    this.inputGrp.begin(Channel.worldBoss, Number(SpaceTimeConfig.getInitValue('chatNum')));
    App.TimerMgr.doTimer(SECOND, 0, this.updateCountDown, this);
    this.updateCountDown();
  }

  override close(): void {
    this.inputGrp.end();
    App.TimerMgr.removeAll(this);
    this.#left.isOpen = this.#right.isOpen = undefined;
  }

  override onDestroyView(): void {
    super.onDestroyView();
    HeroUtils.removeHeroAnimator(this.bossAnimator);
    this.bossAnimator = undefined;
  }

  // --- the event's state ---

  @observer protected updateView(): void {
    const { h, hr, n, nr, bk } = user.spaceTime;
    const { isStateOpen, isStatePrepare, isShowChat, isShowJump } = services.spaceTime;
    this.timeGrp.visible = isStatePrepare;
    for (const part of [this.inputGrp, this.showChatGrp]) part.touchChildren = isStateOpen || isStatePrepare;
    this.showVipGrp.touchChildren = isStateOpen;
    this.#showFight(isStateOpen && !bk);
    this.showChatItem.updateSelect(isShowChat);
    this.chatItemGrp.visible = isShowChat;
    if (!isStateOpen) return;
    this.showVipItem.updateSelect(isShowJump);
    this.#drawChallenge();
    this.#drawSweep();
    this.#sumUp(this.#left, h, hr);
    this.#sumUp(this.#right, n, nr);
  }

  /** Who has killed him stands where one could fight him before. */
  #showFight(goesOn: boolean) {
    this.killerGrp.visible = !goesOn;
    this.fightGrp.visible = this.hpCountTxt.visible = goesOn;
  }

  /** Another phase may bring another boss. */
  @observer protected reload(): void {
    const { isStateOpen } = services.spaceTime;
    if (isStateOpen === this.openState) return;
    this.openState = isStateOpen;
    void services.spaceTime.worldBossLoad();
  }

  @observer protected updateOpenTime(): void {
    const { isStatePrepare, curEntranceStr } = services.spaceTime;
    this.openTimeTxt.textFlow = isStatePrepare ? tr2(curEntranceStr) : undefined;
  }

  updateCountDown(): void {
    const boss = services.spaceTime;
    if (boss.hasLostBoss) void boss.worldBossLoad();
    this.leftCdTxt.text = this.rightCdTxt.text = '';
    if (!boss.isStateOpen) {
      this.timeTxt.text = boss.openTime;
      return;
    }
    for (const { isOpen, type } of [this.#left, this.#right]) if (isOpen && !user.rank.ranking(type)?.isFresh) this.#loadRanking(type);
    this.timeTxt.textFlow = boss.curCd > 0 ? tr1(Text.left, DateUtils.formatByType(boss.curCd, CLOCK)) : undefined;
    const waitOf = (text: number, ms: number) => tr1(text, TextColor._GREEN, Math.ceil(ms / SECOND));
    if (this.#sweepWaits) this.leftCdTxt.textFlow = waitOf(Text.sweepWaits, boss.curScd);
    else this.#drawSweep();
    if (boss.curFcd > 0) this.rightCdTxt.textFlow = waitOf(Text.waits, boss.curFcd);
    else this.#drawChallenge();
  }

  get #sweepWaits() {
    return services.spaceTime.saoLessTimes > 0 && services.spaceTime.curScd > 0;
  }

  #drawChallenge() {
    const { curFcd, challengeCost } = services.spaceTime;
    this.btn.visible = curFcd <= 0;
    this.clearBtn.visible = curFcd > 0;
    showPrice(challengeCost, this.clearCostTxt, this.clearCostImg);
  }

  #drawSweep() {
    const { saoCdCost, saoCost, saoCountDesc } = services.spaceTime;
    this.saoBtn.visible = !this.#sweepWaits;
    this.clearSaoBtn.visible = this.#sweepWaits;
    this.saoTxt.text = i18n(Text.sweep, SpaceTimeConfig.getInitValue('mopNum'));
    showPrice(saoCost, this.saoCostTxt, this.saoCostImg);
    showPrice(saoCdCost, this.clearSaoCostTxt, this.clearSaoCostImg);
    this.lessTimesTxt.text = saoCountDesc;
  }

  // --- the boss ---

  @observer protected updateHp(): void {
    const { p = 0, ath, bk } = user.spaceTime;
    const { isStateOpen, isStatePrepare } = services.spaceTime;
    if (isStateOpen) {
      const layers = p > 1 ? 2 : p > 0 ? 1 : 0;
      const isDead = !layers && ath !== undefined && ath <= 0;
      const share = services.spaceTime.getSpaceTimeHp(ath ?? 1, 1);
      const percent = oneDecimal(100 * share);
      this.#showBoss(isDead, isDead);
      this.hpBar.update(layers, share);
      this.hpCountTxt.text = isDead ? '' : i18n(Text.layers, layers + 1);
      this.hpTxt.text = `${!layers && !bk && percent < LEAST ? LEAST : percent}%`;
    } else {
      const isDead = !isStatePrepare && Boolean(bk);
      this.#showBoss(isDead, !isStatePrepare);
      this.hpBar.update(isDead ? 0 : 2, isDead ? 0 : 1);
      this.hpTxt.text = isDead ? '0%' : '100%';
    }
    this.killerItem.data = (!isStatePrepare && bk) || undefined;
  }

  #showBoss(isDead: boolean, isGrey: boolean) {
    this.hasSkillImg.visible = isDead;
    UIUtils.setGrayFilter(this.bossGrp, isGrey);
    // it burns in him
    this.#fire.burn(!isGrey && user.fort.bossData !== undefined);
  }

  @observer protected updateBoss(): void {
    const [unit] = Object.values(user.fort.bossData?.ws ?? {}).filter((one) => one !== undefined);
    this.bossNameTxt.visible = Boolean(unit);
    if (!unit) return;
    this.bossNameTxt.text = unit.n;
    this.bossAnimator = HeroUtils.addHeroAnimator(this.bossGrp, this.bossAnimator, unit.md ?? 0, FIGURE_SCALE);
    if (!this.bossAnimator) return;
    this.bossAnimator.timeScale = BREATH;
    this.bossAnimator.play('idle', true);
  }

  // --- the small rankings ---

  #panel(kind: number, type: number, parts: Panel['parts']): Panel {
    const own = Object.assign(new SpaceTimeRankInfoItem(), OWN_ROW);
    parts.group.addChild(own);
    parts.click.addComponent(Click).trigger = () => {
      if (services.spaceTime.isStatePrepare) return ToastUtils.show(Text.notOpen);
      const wanted = panel.isOpen ? SpaceTimeRankSwitch.CLOSE : SpaceTimeRankSwitch.OPEN;
      return services.spaceTime.worldBossOpenRank(kind, wanted);
    };
    const list = parts.listGroup.addComponent(ListBind)
      .initialize({ render: SpaceTimeRankInfoItem, layout: new VerticalLayout({ gap: ROW_GAP }), arrowShow: false });
    const panel: Panel = { kind, type, own, list, parts };
    return panel;
  }

  @observer protected updateGrpVis(): void {
    for (const panel of [this.#left, this.#right]) {
      const isOpen = services.spaceTime.getRankState(panel.kind) === SpaceTimeRankSwitch.OPEN;
      if (isOpen && !panel.isOpen) this.#loadRanking(panel.type);
      panel.isOpen = isOpen;
      this.#layOut(panel);
    }
  }

  #loadRanking(type: number) {
    void user.rank.openViewRankData(type, SHORT_RANKING);
  }

  #layOut({ isOpen = false, own, parts: { group, title, listGroup, value, rank, click, arrow } }: Panel) {
    const { isStatePrepare } = services.spaceTime;
    const shows = isOpen && !isStatePrepare;
    // before the event there is nothing but its name
    const closed = isStatePrepare ? HEAD_HEIGHT : this.minH;
    group.height = shows ? this.maxH : closed;
    click.height = shows ? HEAD_HEIGHT : closed;
    arrow.scaleY = shows ? -1 : 1;
    title.visible = shows || isStatePrepare;
    for (const part of [listGroup, own]) part.visible = shows;
    for (const label of [value, rank]) label.visible = !shows && !isStatePrepare;
  }

  @observer protected updateRank(): void {
    for (const panel of [this.#left, this.#right]) {
      const ranking = user.rank.ranking(panel.type);
      if (!ranking) continue;
      panel.list.setListData(ranking.as);
      panel.own.data = ranking.me;
      this.#sumUp(panel, ranking.me?.v, ranking.me?.r);
    }
  }

  /** What isn't known stays as it is. */
  #sumUp({ type, parts }: Panel, value: Amount | undefined, rank: number | undefined) {
    const lineOf = (caption: number, what: Amount) => tr1(Text.line, i18n(caption), TextColor._YELLOW_LIGHT, what);
    const isDamage = type === Ranking.damage;
    if (value !== undefined) parts.value.textFlow = lineOf(isDamage ? Text.damage : Text.challenges, isDamage ? BigNumUtils.format(value) : value);
    if (rank !== undefined) parts.rank.textFlow = lineOf(Text.rank, rank || i18n(Text.unranked));
  }

  // --- chat ---

  /** Each change lets one line fly. */
  @observer protected updateChat(): void {
    this.#chat.setListData(user.chat.getChatDatas(Channel.worldBoss).toReversed().slice(0, CHAT_LINES));
    const message = services.spaceTime.showChatVoList.shift();
    if (!message) return;
    this.chatItems[this.curPos].push(message);
    this.curPos = (this.curPos + 1) % LANES;
  }

  #showBullets() {
    const isOn = !this.showChatItem.selected;
    this.showChatItem.updateSelect(isOn);
    this.chatItemGrp.visible = isOn;
    return services.spaceTime.worldBossBullet(isOn ? 1 : 0);
  }

  #skipFights() {
    if (user.userVip.vipLevel < Number(SpaceTimeConfig.getInitValue('challengeJump'))) return ToastUtils.show(Text.vipLacks);
    const isOn = !this.showVipItem.selected;
    this.showVipItem.updateSelect(isOn);
    return services.spaceTime.worldBossJump(isOn ? 1 : 0);
  }
}

function showPrice({ k, v }: KeyValue, label: Label, image: UiImage) {
  label.text = v;
  image.source = ItemConfig.getData(k)?.icon;
}
