import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { AvatarViewModel } from '../../social/playerCard/AvatarViewModel.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import '../../social/chat/ChatBar.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import { showAmount } from '../showAmount.ts';
import { DefenseChatItemRenderer } from './DefenseChatItemRenderer.ts';
import { DefenseConfig } from './DefenseConfig.ts';
import { DefenseRank, DefenseRecordKind } from './DefenseDefine.ts';
import { DefenseRankMinItemRenderer } from './DefenseRankMinItemRenderer.ts';

const Text = {
  rank: 7032, name: 7033, time: 7034, score: 7035, auto: 7036, tip: 7037, skip: 7039, all: 1508, help: 7079, award: 7094,
  repelled: 7040, repelledInAll: 7041, held: 7042, heldNow: 7043, rests: 7044, heldInAll: 7045, left: 2524, nobody: 2566, notOpen: 2543,
  autoNeedsVip: 7082, sortieNow: 7085, sortie: 7080, challenge: 7081, closed: 7092, over: 7093,
} as const;
const Title = { holder: 'slds_fonts_lz_png', champion: 'slds_fonts_lzgj_png' } as const;
const SHOP = { route: 20008, system: 13101 };
const SYSTEM = 48;
const FIGURE_SCALE = 1.75;
const PRICE = { size: 18, colour: 0xc3b9a5 };

export interface DefenseMainView extends Skins.DefenseMainSkin {}

/** The post: one player holds it, all others challenge them. */
@UIDef(['skins.DefenseMainSkin', 'skins.DefenseChatItemRendererSkin', 'skins.DefenseRankMinItemRendererSkin'], Layer.UI_Main_Top)
export class DefenseMainView extends PopupView {
  /** The phase that this screen saw last. */
  curState: number | undefined;
  #figure: ReturnType<typeof HeroUtils.addHeroAnimator>;
  /** Whom it shows. */
  #shown = '';
  #times!: ListBind<DefenseRankMinItemRenderer>;
  #scores!: ListBind<DefenseRankMinItemRenderer>;

  override closeWidget(): void {
    services.defense.setAutoChallenge(0);
    super.closeWidget();
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    for (const label of [this.labRankTL, this.labRankTR]) label.text = i18n(Text.rank);
    for (const label of [this.labNameTL, this.labNameTR]) label.text = i18n(Text.name);
    this.labPassTL.text = i18n(Text.time);
    this.labPassTR.text = i18n(Text.score);
    this.labAuto.text = i18n(Text.auto);
    this.labDefenseTip.text = i18n(Text.tip);
    this.challengeTxt.text = i18n(Text.award);
    for (const label of [this.labNoTimes, this.labNoScores]) label.text = i18n(Text.nobody);
    this.labRules.text = i18n(Text.help);
    this.awardsTime.showAwards(DefenseConfig.rankTimeAwardItemDatas[0].awards);
    this.awardsScore.showAwards(DefenseConfig.rankScoreAwardItemDatas[0].awards);
    for (const label of [this.labRankL, this.labRankR]) label.textFlow = tr1(Text.all);
    const best = () => ({ render: DefenseRankMinItemRenderer, layout: new VerticalLayout({ gap: 2 }), arrowShow: false });
    this.#times = this.grpRankTime.addComponent(ListBind).initialize(best());
    this.#scores = this.grpRankScore.addComponent(ListBind).initialize(best());
    Object.assign(this.listChat, { rendererClass: DefenseChatItemRenderer, source: new ArrayCollection() });
    showSkip(this.costChallenge, DefenseConfig.getPlayerBattleCost());
    showSkip(this.costDefenseChallenge, DefenseConfig.getChallengerBattleCost());
    const { k, v } = DefenseConfig.challengeReward();
    this.iconReward.show({ itemData: ItemConfig.getData(k), count: v });
    this.btnChallenge.addComponent(Reddot).listener = () => services.defense.isChallengeRed;
    this.grpInput.canSend = () => services.defense.isStateOpen || this.#refuse();
    this.#wire();
  }

  override open(): void {
    super.open();
    void services.defense.joinLoadData();
    services.defense.openViewShowTxt();
    this.grpInput.begin(Channel.defense);
  }

  override close(): void {
    super.close();
    this.labChallengeTime.text = '';
    this.curState = undefined;
    this.grpInput.end();
    services.defense.quitRoom();
  }

  override destroy(): void {
    super.destroy();
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
    this.#shown = '';
  }

  #wire() {
    const post = services.defense;
    const whileOpen = (act: () => unknown) => () => (post.isStateOpen ? act() : this.#refuse());
    const whileFighting = (act: () => unknown) => () => (post.isStateOpen && !post.isStateShow ? act() : this.#refuse());
    const showRanking = (type: number) => whileOpen(() => {
      post.curRankType = type;
      return openView('DefenseRankMainPopView');
    });
    const showRecords = (index: number) => whileOpen(() => openView('DefenseRecordMainPopView', { index }));
    this.btnChallenge.onclick = whileFighting(() => (post.isDefense ? post.challengeOthers() : post.challengeBoss()));
    for (const [part, act] of [
      [this.grpAuto, () => this.#switchAuto()], [this.btnSkill, whileFighting(() => openView('DefenseSkillPopView'))],
      [this.labRankL, showRanking(DefenseRank.TIME)], [this.labRankR, showRanking(DefenseRank.SCORE)],
      [this.btnDefenseRecord, showRecords(DefenseRecordKind.DEFENSE)], [this.btnScoreRecord, showRecords(DefenseRecordKind.SCORE)],
      [this.btnShop, () => route(SHOP.route, { sysId: SHOP.system })], [this.grpAnimator, () => this.#lookAtHolder()],
    ] as const) part.addComponent(Click).trigger = act;
  }

  #refuse(): false {
    ToastUtils.show(Text.notOpen);
    return false;
  }

  #switchAuto() {
    const needed = Number(DefenseConfig.getInitValue('automatic'));
    if (user.userVip.vipLevel < needed) ToastUtils.showTipsDownToUp(i18n(Text.autoNeedsVip, needed));
    else services.defense.setAutoChallenge(this.imgSelectAuto.visible ? 0 : 1);
  }

  #lookAtHolder() {
    const { id, si } = user.defense;
    if (!id || services.defense.isDefense) return undefined;
    const card = AvatarViewModel.getInst();
    return si === user.server.serverId ? card.lookAvatar(id) : card.lookAvatar(id, si, SYSTEM);
  }

  // --- what shows ---

  @observer protected updateAuto(): void {
    this.imgSelectAuto.visible = Boolean(user.defense.au);
  }

  @observer protected updateDefense(): void {
    const { n = '', s, ap, au, id } = user.defense;
    const post = services.defense;
    const { isStateOpen, isStateShow, isDefense } = post;
    const isFighting = isStateOpen && !isStateShow;
    this.imgTitle.source = isStateShow ? Title.champion : Title.holder;
    this.labName.text = isStateOpen && id ? n : i18n(Text.nobody);
    this.grpDefense.visible = this.imgDefense.visible = this.labDefenseTip.visible = isFighting && isDefense;
    this.grpAuto.visible = isFighting && !isDefense;
    this.btnSkill.visible = isStateOpen;
    UIUtils.setGrayFilter(this.btnSkill, !isFighting);
    this.grpAnimator.visible = this.barHp.visible = isStateOpen && Boolean(id);
    this.imgNobody.visible = !this.grpAnimator.visible;
    if (!isStateOpen) return;
    if (post.recordDefense !== isDefense) {
      post.recordDefense = isDefense;
      if (au === 1) post.setAutoChallenge(0);
    }
    this.imgSkill.source = DefenseConfig.getInitValue('skillicon').split(';')[isDefense ? 0 : 1];
    if (!id || !s) return;
    const shown = `${id} ${s}`;
    if (shown !== this.#shown) this.#figure = HeroUtils.addHeroAnimator(this.grpFigure, this.#figure, s, FIGURE_SCALE);
    this.#shown = shown;
    arm(this.#figure, ap?.[AppearanceKind.WEAPON]);
  }

  @observer protected updateHp(): void {
    const { hp = 0 } = user.defense;
    this.barHp.setProgressValue(services.defense.isStateOpen ? 100 * hp : 100, 100, true);
  }

  @observer protected updateCount(): void {
    const { nn = 0, an = 0 } = user.defense;
    this.labCurCount.textFlow = tr1(Text.repelled, nn);
    this.labTotalCount.textFlow = tr1(Text.repelledInAll, an);
  }

  @observer protected updateRanks(): void {
    const { isStateOpen, rankTimeMinItemDatas, rankScoreMinItemDatas } = services.defense;
    this.#times.setListData(isStateOpen ? rankTimeMinItemDatas : []);
    this.#scores.setListData(isStateOpen ? rankScoreMinItemDatas : []);
    this.labNoTimes.visible = isStateOpen && !rankTimeMinItemDatas.length;
    this.labNoScores.visible = isStateOpen && !rankScoreMinItemDatas.length;
    // before the fight, what its best will get
    this.grpTimePrize.visible = this.grpScorePrize.visible = !isStateOpen;
    this.grpTimeHeads.visible = this.grpScoreHeads.visible = isStateOpen;
    for (const [row, type] of [[this.meRankTimeItem, DefenseRank.TIME], [this.meRankScoreItem, DefenseRank.SCORE]] as const) {
      const vo = user.defense.mg?.[type]?.my;
      row.visible = isStateOpen && (Boolean(vo) || row.visible);
      if (isStateOpen && vo) row.data = { vo, isMe: true, type };
    }
  }

  /** Each second. */
  @observer protected updateTime(): void {
    const { id, t = 0, at = 0, scd = 0, startCd } = user.defense;
    const held = Math.round(t);
    const { isStateOpen, isStateShow, isDefense, curWaitBcd, curWaitCcd, entraceDesc } = services.defense;
    const isFighting = isStateOpen && !isStateShow;
    const wait = isFighting ? (isDefense ? curWaitBcd : curWaitCcd) : 0;
    this.grpTime.visible = !isStateOpen && entraceDesc !== '';
    this.labOpenTime.textFlow = isStateOpen ? undefined : tr2(entraceDesc);
    this.grpOpenTime.visible = isFighting;
    this.labOpenTime2.textFlow = tr1(Text.left, clock(startCd));
    this.imgDefenseTime.visible = this.labDefenseTime.visible = isFighting && Boolean(id);
    this.labDefenseTime.textFlow = tr1(Text.held, clock(held));
    this.labCurTime.textFlow = tr1(Text.heldNow, held);
    this.labTotalTime.textFlow = tr1(Text.heldInAll, Math.round(at));
    this.labChallengeTime.text = wait > 0 ? i18n(Text.rests, wait) : '';
    this.costChallenge.visible = wait > 0 && !isDefense;
    this.costDefenseChallenge.visible = wait > 0 && isDefense;
    this.imgSkillTime.visible = this.labSkillTime.visible = isFighting && scd > 0;
    this.labSkillTime.text = clock(scd);
    UIUtils.setGrayFilter(this.btnChallenge, !isFighting);
    const label = isStateShow ? Text.over : !isStateOpen ? Text.closed : !isDefense ? Text.challenge : wait > 0 ? Text.sortieNow : Text.sortie;
    this.btnChallenge.label = i18n(label);
  }

  /** The newest line lies lowest. */
  @observer protected updateChat(): void {
    this.listChat.source!.replaceAll([...(user.defense.msgs ?? [])].sort((a, b) => b.st - a.st));
    this.listChat.scrollV = 0;
  }

  /** With a new phase the room is another one. */
  @observer protected updateBtnState(): void {
    const { state } = user.defense;
    const { isStateOpen } = services.defense;
    this.grpInput.touchChildren = this.scChat.visible = isStateOpen;
    this.labRules.visible = !isStateOpen;
    if (this.curState !== undefined && state !== this.curState) void services.defense.joinLoadData();
    this.curState = state;
  }
}

function showSkip(line: CostLabItemRenderer, { k, v }: KeyValue) {
  showAmount(line, { ...PRICE, caption: Text.skip, item: k, amount: BigNumUtils.format(v) });
}
