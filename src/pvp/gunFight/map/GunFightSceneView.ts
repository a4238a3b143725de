import { observable } from 'mobx';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { held } from '../../../core/attention.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { i18n, tr1, tr2 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { route } from '../../../core/route.ts';
import { fullWidth, screenBorders } from '../../../core/screenBorders.ts';
import { socket } from '../../../core/socket.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../../core/values/DateUtils.ts';
import { isOpenOrComing, openView } from '../../../core/views.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { random } from '../../../engine/loop.ts';
import { SCROLL_CHANGE } from '../../../engine/events.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Channel } from '../../../social/chat/ChatMessage.ts';
import { showNewestLine } from '../../../social/chat/ChatMiniComponent.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { GunFightConfig } from '../GunFightConfig.ts';
import { GunFightCamp, GunFightRankType, GunFightState } from '../GunFightDefine.ts';
import type { GunFightCampRecord, GunFightEventRecord, GunFighterRecord, GunFightLiveRank } from '../GunFightRecord.ts';
import { GunFightUtils } from '../GunFightUtils.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';
import { GunFightSceneBuildItem } from './GunFightSceneBuildItem.ts';
import { GunFightSceneEventItem } from './GunFightSceneEventItem.ts';
import { GunFightScenePlayerItem } from './GunFightScenePlayerItem.ts';
import { GunFightSceneRankItem } from './GunFightSceneRankItem.ts';

const { RED, BLUE } = GunFightCamp;
const { KILL, SCORE } = GunFightRankType;
const Text = { leave: 2961, rules: 3241, morale: 3254, goal: 3261, joinsItself: 3262 } as const;
const GOAL = '#E3D7BB';
const CAMP_IMG = { [RED]: 'qhjz_img_long_png', [BLUE]: 'qhjz_bar_hu_png' } as Readonly<Record<number, string>>;
const HALL = 3703;
const LANES = 3;
/** Hours, minutes and seconds. */
const CLOCK = 1;
const SECOND = 1000;
/** The list of a panel is so much lower than the panel. */
const HEAD = 37;
const PANEL = {
  open: { height: 342, arrow: { scaleY: -1, y: 39 } }, shut: { height: 132, arrow: { scaleY: 1, y: 16 } }, rows: 3,
} as const;
const GLOW = 'bx_mc_gx';
/** The map begins above the enemy's buildings, so that the own ones and their buttons show, too. */
const TOP = 106;
/** Height of what lies below the map. */
const FOOT = 142;

export interface GunFightSceneView extends Skins.GunFightSceneViewSkin {}

/** Three lanes between two camps: who fights there, and all that the player can do about it. */
@UIDef([
  'skins.GunFightSceneViewSkin', 'skins.GunFightSceneBuildItemSkin', 'skins.GunFightSceneEventItemSkin', 'skins.GunFightScenePlayerItemSkin',
  'skins.GunFightSceneRankItemSkin', 'skins.WorkSelectItemSkin',
], Layer.UI)
export class GunFightSceneView extends UIView {
  readonly #war = GunFightViewModel.getInst();
  @observable accessor isShowLeft = false;
  @observable accessor isShowRight = false;
  readonly playerMap = new Map<number, GunFightScenePlayerItem>();
  readonly buildMap = new Map<number, GunFightSceneBuildItem>();
  readonly eventMap = new Map<string, GunFightSceneEventItem>();
  readonly leftRankItem = new GunFightSceneRankItem();
  readonly rightRankItem = new GunFightSceneRankItem();
  rewardMc: MCComponent | undefined;
  timer: number | undefined;
  #camp: number | undefined;
  #lists!: Record<'left' | 'right', ListBind<GunFightSceneRankItem>>;

  override hasShade(): boolean {
    return true;
  }

  override onShadowTouchClose(): void {}

  protected override init(): void {
    const taps = [
      [this.closeBtn, () => this.exitScene()], [this.scoreGrp, () => this.#war.gunFightGetReward(this.#war.curPersonalReward?.id ?? 0)],
      [this.tipsGrp, () => CommonUtils.showHelp({ desc: i18n(Text.rules) })], [this.rewardBtn, () => this.#war.openRewardView()],
      [this.reportBtn, () => this.#war.openReportView()], [this.chatGrp, () => openView('GunFightChatView', { channel: Channel.gunFight })],
    ] as const;
    for (const [button, action] of taps) button.addComponent(Click).trigger = action;
    this.scoreGrp.addComponent(Reddot).listener = () => this.#war.canGetReward(this.#war.curPersonalReward?.id ?? 0);
    this.leftClickGrp.addComponent(Click).trigger = () => (this.isShowLeft = !this.isShowLeft);
    this.rightClickGrp.addComponent(Click).trigger = () => (this.isShowRight = !this.isShowRight);
    this.selectItem.addComponent(Click).trigger = () => this.selectItem.updateSelect(!this.selectItem.selected);
    this.selectItem.updateName(i18n(Text.joinsItself));
    this.selectItem.updateIcon('');
    this.playerGrp.autoSort = true;
    this.scroller.on(SCROLL_CHANGE, this.#moveSky, this);
    this.addComponent(WindowFit).fit = () => this.#fitWidth();
    this.leftMineGrp.addChild(this.leftRankItem);
    this.rightMineGrp.addChild(this.rightRankItem);
    const list = (group: typeof this.leftRankGrp) => group.addComponent(ListBind).initialize({
      render: GunFightSceneRankItem, renderSkin: 'skins.GunFightSceneRankItemSkin', arrowShow: false, layout: new VerticalLayout({ gap: 0 }),
    });
    this.#lists = { left: list(this.leftRankGrp), right: list(this.rightRankGrp) };
  }

  override open(): void {
    super.open();
    for (const [event, handler] of this.#handlers) EventMgr.inst.on(event, handler, this);
    this.isShowLeft = this.isShowRight = false;
    this.selectItem.updateSelect(false);
    for (const { itemList } of Object.values(this.#lists)) itemList.scrollToTop();
    this.reload();
    this.timer = App.TimerMgr.doTimer(SECOND, 0, this.checkAutoAttend, this);
    // it has ended while the player was in a fight elsewhere
    if (user.gunFight.openState === GunFightState.CLOSE) this.#war.openResultView();
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    for (const [event, handler] of this.#handlers) EventMgr.inst.remove(event, handler, this);
    App.TimerMgr.removeByHandler(this.timer);
    this.#clearCamps();
    for (const item of this.eventMap.values()) GunFightSceneEventItem.release(item);
    this.eventMap.clear();
    this.#shine(false);
    void App.TimerMgr.nextFrame(2).then(() => this.#leave());
  }

  get #handlers() {
    return [['LOGIN_EVENT_LOGIN_END', this.comeBack], ['MISSED_MADE_UP', this.#loadMissed]] as const;
  }

  /** For a fight elsewhere the player stays in the battle; otherwise they go back to the hall, but not from another battle. */
  #leave() {
    if (App.SceneMgr.getCurrScene() === SceneId.BATTLE || !socket.isReady || isOpenOrComing('GunFightSceneView')) return;
    this.#war.gunFightExit();
    if (!held().has('battle') && !isOpenOrComing('CrossServerHallView')) route(HALL);
  }

  reload(): void {
    this.#war.gunFightEnter();
  }

  /** The reply that brings the battle may be what was missed. */
  #loadMissed() {
    if (!this.playerMap.size) this.reload();
  }

  /** The line was lost: who has fallen and joined again meanwhile doesn't walk on from where they were last seen. */
  comeBack(): void {
    this.#clearFigures();
    this.reload();
  }

  exitScene(): void {
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.leave), tipAlign: 'center', tipStrVc: 0, okCallBack: () => App.SceneMgr.runScene(SceneId.HOME),
    });
  }

  #fitWidth() {
    screenBorders.adaptView(this.borderGrp);
    screenBorders.reachUp(this.scroller, this.imgVeil);
    const width = Math.min(fullWidth(), GunFightUtils.sceneWidth);
    this.group.width = width;
    this.contentGrp.scrollH = (GunFightUtils.sceneWidth - width) / 2;
    const room = App.StageUtils.getHeight() - FOOT;
    this.contentGrp.scrollV = Math.max(0, Math.min(TOP, GunFightUtils.sceneHeight - room));
    this.#moveSky();
  }

  /** Supplies fall on the map, but before what lies over it. */
  #moveSky() {
    const { scrollH, scrollV } = this.contentGrp;
    const middle = (GunFightUtils.sceneWidth - this.group.width) / 2;
    Object.assign(this.eventGrp, { horizontalCenter: middle - scrollH, y: Number(this.scroller.top) - scrollV });
  }

  /** Each second: who has ticked the box goes into battle as soon as they may, on any lane. */
  checkAutoAttend(): void {
    const { openState, st } = user.gunFight;
    const isReady = openState === GunFightState.OPEN && st === 0 && this.#war.attendCd < 0;
    if (isReady && this.selectItem.selected) this.#war.gunFightAttend(Math.floor(LANES * random()) + 1);
  }

  // --- above the map ---

  @observer protected updateTop(): void {
    const { coures, bc = 0 } = user.gunFight;
    const own = coures?.[bc];
    if (!own) return;
    const enemyId = this.#war.getEnemyBc(bc);
    const enemy = coures[enemyId];
    const show = (side: 'left' | 'right', { mira, cn }: GunFightCampRecord, id: number) => {
      this[`${side}BarImg`].width = (Math.max(0, mira) / GunFightConfig.initMorale) * GunFightUtils.barWidth;
      this[`${side}ScoreTxt`].text = i18n(Text.morale, BigNumUtils.format(mira));
      this[`${side}NameTxt`].text = cn;
      Object.assign(this[`${side}CampImg`], { source: CAMP_IMG[id], scaleX: bc === BLUE ? -1 : 1 });
    };
    show('left', own, bc);
    if (enemy) show('right', enemy, enemyId);
  }

  /** After the end nothing is left: the phase's own time is that up to the next battle. */
  @observer protected updateTime(): void {
    const { openState, stateCd = 0 } = user.gunFight;
    this.timeTxt.textFlow = tr2(DateUtils.formatByType(openState === GunFightState.CLOSE ? 0 : Math.max(0, stateCd), CLOCK));
  }

  @observer protected updateKills(): void {
    this.#showPanel('left', user.gunFight.tenRes, KILL, this.isShowLeft);
  }

  @observer protected updateScores(): void {
    this.#showPanel('right', user.gunFight.tkr, SCORE, this.isShowRight);
  }

  #showPanel(side: 'left' | 'right', ranking: GunFightLiveRank | undefined, type: number, isOpen: boolean) {
    const { height: whole, arrow } = isOpen ? PANEL.open : PANEL.shut;
    const height = ranking?.rvos.length ? whole : HEAD;
    Object.assign(this[`${side}ArrowImg`], arrow);
    this[`${side}InfoGrp`].height = height;
    this[`${side}RankGrp`].height = height - HEAD;
    if (!ranking) return;
    const rows = isOpen ? ranking.rvos : ranking.rvos.slice(0, PANEL.rows);
    this.#lists[side].setListData(rows.map((dataVo) => ({ type, dataVo })));
    this[`${side}RankItem`].data = ranking.me && { type, dataVo: ranking.me };
  }

  // --- below the map ---

  @observer protected updateReward(): void {
    const { psc = 0 } = user.gunFight;
    const row = this.#war.curPersonalReward;
    if (!row) return;
    const [{ k, v }] = keyValues.str2kv(row.reward);
    this.iconGrp.show({ itemData: ItemConfig.getData(k), count: v, isClick: false });
    this.personalScoreTxt.textFlow = tr1(Text.goal, GOAL, row.integralreach, psc);
    this.#shine(this.#war.canGetReward(row.id));
  }

  #shine(isReady: boolean) {
    MCComponent.release(this.rewardMc);
    this.rewardMc = isReady ? MCComponent.obtain(GLOW, -1) : undefined;
    if (this.rewardMc) this.effectGrp.addChild(Object.assign(this.rewardMc.movieClip, { blendMode: 'add' }));
  }

  @observer protected updateChat(): void {
    showNewestLine(this.msgGrp, Channel.gunFight);
  }

  // --- on the map ---

  #clearFigures() {
    for (const figure of this.playerMap.values()) GunFightScenePlayerItem.release(figure);
    this.playerMap.clear();
  }

  #clearCamps() {
    this.#clearFigures();
    for (const build of this.buildMap.values()) build.removeSelf();
    this.buildMap.clear();
  }

  /** The map may open with the player's camp of the last battle: in the other one, all stand the other way round. */
  #lookFrom(camp: number | undefined) {
    if (camp !== this.#camp) this.#clearCamps();
    this.#camp = camp;
  }

  @observer protected updateBuilds(): void {
    const { bc } = user.gunFight;
    this.#lookFrom(bc);
    if (bc !== RED && bc !== BLUE) return;
    const places = GunFightConfig.buildPos;
    const rows = [...this.#war.getBuilds(bc), ...this.#war.getBuilds(this.#war.getEnemyBc(bc))];
    rows.forEach((row, slot) => {
      if (this.buildMap.has(row.id)) return;
      const build = Object.assign(new GunFightSceneBuildItem(), { ...places[slot], name: String(slot + 1) });
      this.buildMap.set(row.id, this.buildGrp.addChild(build));
      build.data = row;
    });
  }

  @observer protected updatePlayers(): void {
    const { coures, bc } = user.gunFight;
    this.#lookFrom(bc);
    if (!coures) return;
    const there = Object.values(coures).flatMap(({ c, rvo }) => rvo.flatMap(({ s: lane, pvo = {} }) =>
      Object.entries(pvo).map(([cell, record]) => ({ camp: c, lane, cell: Number(cell), record }))));
    const ids = new Set(there.map(({ record }) => record.aid));
    for (const [id, figure] of this.playerMap) {
      if (ids.has(id)) continue;
      GunFightScenePlayerItem.release(figure);
      this.playerMap.delete(id);
    }
    for (const { camp, lane, cell, record } of there) this.#place(camp, lane, cell, record);
  }

  #place(camp: number, lane: number, cell: number, record: GunFighterRecord) {
    const place = this.#war.getPlace(cell, lane);
    if (!place) return;
    const { x, y } = place;
    const known = this.playerMap.get(record.aid);
    if (known) {
      known.setPlayerInfo(record, cell);
      if (GunFightUtils.walk(x, y, known)) known.pos(x, y, true);
    } else {
      const figure = GunFightScenePlayerItem.create(camp, lane, cell, record);
      this.playerMap.set(record.aid, this.playerGrp.addChild(figure));
      figure.pos(x, y, false);
    }
    // who stands further down stands before the others, and the player's own soldier before all
    this.playerMap.get(record.aid)!.zIndex = record.aid === user.userInfo.userId ? GunFightUtils.sceneHeight : y;
  }

  @observer protected updateEvents(): void {
    const { events = [] } = user.gunFight;
    for (const uid of this.eventMap.keys()) if (!events.some(({ uuid }) => String(uuid) === uid)) this.#deleteEvent(uid);
    events.forEach((record: GunFightEventRecord, place) => {
      if (this.eventMap.has(String(record.uuid))) return;
      const item = GunFightSceneEventItem.create(this.eventGrp, record);
      this.eventMap.set(String(record.uuid), item);
      item.playTween(place);
    });
  }

  #deleteEvent(uid: string) {
    GunFightSceneEventItem.release(this.eventMap.get(uid)!);
    this.eventMap.delete(uid);
  }
}
