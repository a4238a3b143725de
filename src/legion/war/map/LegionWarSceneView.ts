/*
 * Draws the land of the legion war as a scrolling scene and keeps it in step with user.legionWar:
 * the observer methods create, refresh and release members, defenders, buildings and event
 * figures, which share objGrp as their parent. Opening subscribes to events, enters the map and
 * asks for its data; closing undoes this and settles two frames later whether the war is left too.
 * A tap finds a way for the player's figure and sends its end to the server. Camera requests go
 * through follow, which gathers them into a single pass of #center.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { held } from '../../../core/attention.ts';
import { i18n, tr1, tr2 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { fullWidth, screenBorders } from '../../../core/screenBorders.ts';
import { services } from '../../../core/services.ts';
import { socket } from '../../../core/socket.ts';
import { user } from '../../../core/user.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { isOpenOrComing, openView } from '../../../core/views.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { Point } from '../../../engine/display/space.ts';
import { SCROLL_CHANGE, TOUCH_BEGIN } from '../../../engine/events.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { callLater } from '../../../engine/loop.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { WindowFit } from '../../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Channel } from '../../../social/chat/ChatMessage.ts';
import { showNewestLine } from '../../../social/chat/ChatMiniComponent.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { BELOW_DEFENDERS, LegionWarEventKind, LegionWarEventState, LegionWarState } from '../LegionWarDefine.ts';
import type { LegionWarSceneRecord } from '../LegionWarRecord.ts';
import { clock, GREEN, LegionWarViewModel, percent } from '../LegionWarViewModel.ts';
import { LegionWarSceneBoxItem } from './LegionWarSceneBoxItem.ts';
import { LegionWarSceneBuildItem } from './LegionWarSceneBuildItem.ts';
import { LegionWarSceneEnemyItem } from './LegionWarSceneEnemyItem.ts';
import { LegionWarSceneNpcItem } from './LegionWarSceneNpcItem.ts';
import { LegionWarScenePlayerItem } from './LegionWarScenePlayerItem.ts';
import { LegionWarSceneRankItem } from './LegionWarSceneRankItem.ts';
import { LegionWarUtils } from './LegionWarUtils.ts';

const { EVENT_1, EVENT_2, EVENT_3 } = LegionWarEventKind;
const Text = {
  done: 1432, rank: 1505, fatigue: 2553, score: 2930, revivals: 2931, weaker: 2933, defendersGone: 2936, baseReward: 2938, revive: 2939,
  tooFar: 2950, buildingGone: 2951, timeLeft: 2960, leave: 2961, failed: 2967, outcome: 2968, member: 7033,
} as const;
const { sceneWidth, sceneHeight, buildKey, playerConfig } = LegionWarUtils;
/**
 * The first half of a buildMap key: building 2 of the chain is '1_2', while the treasure has kind
 * 2. Without it a building and an event with the same number would share an entry.
 */
const Kind = { chain: 1, treasure: 2 } as const;
const BOX_SCALE = 0.9;
/** Comrades so close before the player would cover them. */
const IN_SIGHT = 90;
/** A figure under the finger, from its feet. */
const TOUCH = { beside: 26, above: 90 } as const;
/** What the finger has brought into sight can be tapped before the land glides back to the player. */
const LOOK = { restMs: 2000, backMs: 500 } as const;

export interface LegionWarSceneView extends Skins.LegionWarSceneViewSkin {}

/** The land that a legion fights for: its members walk there together. */
@UIDef([
  'skins.LegionWarSceneViewSkin', 'skins.LegionWarSceneBoxItemSkin', 'skins.LegionWarSceneBuildItemSkin', 'skins.LegionWarSceneEnemyItemSkin',
  'skins.LegionWarSceneNpcItemSkin', 'skins.LegionWarScenePlayerItemSkin', 'skins.LegionWarSceneRankItemSkin',
], Layer.UI)
export class LegionWarSceneView extends UIView {
  readonly #war = LegionWarViewModel.getInst();
  readonly playerMap = new Map<number, LegionWarScenePlayerItem>();
  readonly buildMap = new Map<string, LegionWarSceneBuildItem>();
  /**
   * Keyed by number, though the keys of se.es are strings: updateEnemy converts them before it
   * looks here.
   */
  readonly enemyMap = new Map<number, LegionWarSceneEnemyItem>();
  boxItem: LegionWarSceneBoxItem | undefined;
  npcItem: LegionWarSceneNpcItem | undefined;
  /**
   * The building last fought over. It stays when a change carries no building, so that
   * updateBuildInfo can tell when another takes its place.
   */
  curBuildId: number | undefined;
  /**
   * Set while there is an event and not cleared when it ends, which is why showNpc also asks
   * hasShowEventVo.
   */
  curEventId: number | undefined;
  /**
   * The height already laid out. It is undefined again after close, so a reopened view sets its
   * mask anew.
   */
  mapMaskHeight: number | undefined;
  readonly #ownRank = new LegionWarSceneRankItem();
  /**
   * Assigned in init, so updateRank relies on init having run.
   */
  #ranks!: ListBind<LegionWarSceneRankItem>;
  /** The scene that shows: changes of it come into the same one. */
  #scene: LegionWarSceneRecord | undefined;
  /** Where the server has seen each member last: they are on their way there. */
  readonly #places = new Map<number, string>();
  /**
   * True from a call of follow until its deferred pass begins; further calls in between add
   * nothing.
   */
  #isFollowing = false;
  /** How far from the player the finger has moved the land. */
  readonly #away = { x: 0, y: 0 };

  override hasShade(): boolean {
    return true;
  }

  /**
   * Left empty, so this handler closes nothing. The close button goes through the question in
   * exitScene instead.
   */
  override onShadowTouchClose(): void {}

  protected override init(): void {
    this.addComponent(WindowFit).fit = () => this.#fitWidth();
    this.descTxt1.text = i18n(Text.rank);
    this.descTxt2.text = i18n(Text.member);
    this.descTxt3.text = i18n(Text.score);
    this.rewardTxt.text = i18n(Text.baseReward);
    this.rvBtn.label = i18n(Text.revive);
    this.rvBtn.onclick = () => this.#war.legionWarRevive();
    const taps = [
      [this.closeBtn, () => this.exitScene()], [this.rankGrp, () => openView('LegionWarRankView', { type: 2 })],
      [this.layoutBtn, () => openView('HeroEmbattleView')], [this.maskRect, () => this.maskClickFunc()],
      [this.chatGrp, () => services.chat.openChatView()],
    ] as const;
    for (const [button, action] of taps) button.addComponent(Click).trigger = action;
    // The local point of clickGrp is used as a point on the land, without conversion: mapClickFunc
    // compares it with the figures' own x and y.
    this.clickGrp.addComponent(Click).trigger = ({ localX, localY }) => this.mapClickFunc(localX, localY);
    // The sorting goes by zIndex, which #center sets; a thing added to objGrp gets its proper
    // depth with the next follow.
    this.objGrp.autoSort = true;
    this.scContent.on(SCROLL_CHANGE, this.#lookAround, this);
    // who taps there hasn't looked enough
    this.scContent.on(TOUCH_BEGIN, this.#stay, this);
    // The player's own row stands outside the list, so it stays in sight wherever the player
    // ranks.
    this.myRankGrp.addChild(this.#ownRank);
    this.#ranks = this.rankItemGrp.addComponent(ListBind).initialize({
      render: LegionWarSceneRankItem, renderSkin: 'skins.LegionWarSceneRankItemSkin', arrowShow: false, layout: new VerticalLayout({ gap: 0 }),
    });
  }

  override open(): void {
    super.open();
    // Subscribing comes before the requests below, so that nothing they set off is missed.
    for (const [event, handler] of this.#handlers) EventMgr.inst.on(event, handler, this);
    this.maskRect.width = sceneWidth;
    this.#war.enterMap();
    // The player's figure may not be there yet; until it is, #home takes the place where members
    // arrive.
    this.follow();
    this.reload();
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    // The glide calls follow at each step, so it must end with the view. The offset is zeroed as
    // well, or the next opening would start with the land pushed aside.
    stopTweens(this.#away);
    Object.assign(this.#away, { x: 0, y: 0 });
    for (const [event, handler] of this.#handlers) EventMgr.inst.remove(event, handler, this);
    // Figures are released before the maps are cleared, since the maps are what leads to them
    // here.
    for (const figure of this.playerMap.values()) LegionWarScenePlayerItem.release(figure);
    for (const item of this.buildMap.values()) LegionWarSceneBuildItem.release(item);
    for (const figure of this.enemyMap.values()) LegionWarSceneEnemyItem.release(figure);
    for (const map of [this.playerMap, this.buildMap, this.enemyMap, this.#places]) map.clear();
    // With #scene undefined, the first scene after reopening counts as a whole one, and
    // updatePlayer puts the figures in place instead of letting them walk there.
    this.curBuildId = this.curEventId = this.mapMaskHeight = this.#war.npcPos = this.#scene = undefined;
    this.#removeBox();
    this.#removeNpc();
    // Two frames later a battle or a reopened view can be seen by the checks in #leave; asked at
    // once, they could miss it.
    void App.TimerMgr.nextFrame(2).then(() => this.#leave());
  }

  /**
   * Builds a new array at each access, which does no harm to unsubscribing: the handlers in it are
   * the same methods as before, and open and close pass the same view as their owner.
   */
  get #handlers() {
    return [
      [GameEvent.LEGIONWAR_DELETE_PLAYER, this.deletePlayer], [GameEvent.LEGIONWAR_DELETE_ENEMY, this.deleteEnemy],
      [GameEvent.LEGIONWAR_CAMERA_MOVE, this.follow], ['LOGIN_EVENT_LOGIN_END', this.reload], ['MISSED_MADE_UP', this.reload],
    ] as const;
  }

  /** For a fight the player stays in the war, or if they have come back at once; otherwise they go back to what the legion does, unless another battle has begun. */
  #leave() {
    if (App.SceneMgr.getCurrScene() === SceneId.BATTLE || !socket.isReady || isOpenOrComing('LegionWarSceneView')) return;
    this.#war.legionWarExit();
    if (user.legion.lvo && !held().has('battle') && !isOpenOrComing('LegionActivityView')) void openView('LegionActivityView');
  }

  /** Who was thrown out during a battle comes back for a moment only. */
  reload(): void {
    if (user.legion.lvo) this.#war.legionWarLoad();
  }

  exitScene(): void {
    CommonUtils.showCommonTipView({ tipStr: i18n(Text.leave), tipAlign: 'center', tipStrVc: 0, okCallBack: () => this.#war.leaveMap() });
  }

  // --- the camera ---

  #fitWidth() {
    screenBorders.adaptView(this.borderGrp);
    screenBorders.reachUp(this.scContent, this.imgVeil);
    this.group.width = this.bottomGrp.width = fullWidth();
  }

  /** Keeps the player's own figure in the middle: once a frame, however many figures walk. */
  follow(): void {
    if (this.#isFollowing) return;
    this.#isFollowing = true;
    // The flag falls before anything else happens, so a request made during the pass gets a pass
    // of its own. The stage is asked for because the view may have been closed in the meantime.
    callLater(() => {
      this.#isFollowing = false;
      if (this.stage) this.#center();
    }, this);
  }

  #center() {
    // This runs with the camera because the player's steps bring them here: whoever hides can
    // appear in the same pass in which the player has come close enough.
    this.showNpc();
    // who stands further down stands before the others, but for those who would hide the player
    const own = this.#own;
    // The depth is the lower edge on the land: y 900, no anchor offset and height 200 give 1100.
    // The player's own gets 90 more, so with its edge at 1000 it sorts as 1090 and stays in front
    // of a comrade at 1050, but behind one at 1100.
    for (const thing of this.objGrp.children) thing.zIndex = thing.y - thing.anchorOffsetY + thing.height + (thing === own ? IN_SIGHT : 0);
    const [members, foes] = [[...this.playerMap.values()], [...this.enemyMap.values()]];
    const names: Point[] = [];
    // The own name is placed first, while the shared list is still empty, so it has the first
    // choice of room; the others are placed after it.
    own?.placeName(members, foes, names);
    for (const figure of members) if (figure !== own) figure.placeName(members, foes, names);
    // While the finger moves the land, depths and names are still brought up to date, but the
    // offset is left to the finger.
    if (this.scContent.movedByTouch) return;
    // A scroll animation still running would go on changing the offsets set below.
    this.scContent.stopAnimation();
    const home = this.#home;
    // whoever walks while they look elsewhere doesn't push the land out of sight
    const { x, y } = this.#onLand(home.x + this.#away.x, home.y + this.#away.y);
    this.contentGrp.scrollH = x;
    this.contentGrp.scrollV = y;
  }

  /** The land's offset with the player in the middle. */
  get #home() {
    // The height is counted from the feet, so half a figure, 55, is taken off to bring its middle
    // to the centre. With a width of 720, a player at x 300 would need -60 and gets 0: near the
    // border they stand off centre.
    const { x, y } = this.#own ?? { x: this.#war.bornX, y: this.#war.bornY };
    return this.#onLand(x - fullWidth() / 2, y - this.scContent.height / 2 - playerConfig.height / 2);
  }

  #onLand(x: number, y: number) {
    // The lower bound is applied last: if the view is larger than the land, most is negative and
    // the answer is still 0.
    const within = (value: number, most: number) => Math.max(0, Math.min(value, most));
    return { x: within(x, sceneWidth - fullWidth()), y: within(y, sceneHeight - this.scContent.height) };
  }

  #lookAround() {
    const { x, y } = this.#home;
    const { scrollH, scrollV } = this.contentGrp;
    // The offset is measured from the player's place, not from the land's corner, so the part
    // looked at moves along when the player walks.
    Object.assign(this.#away, { x: scrollH - x, y: scrollV - y });
    this.#stay();
  }

  #stay() {
    // With the land already at home there is nothing to glide back, and no tween is started.
    if (!this.#away.x && !this.#away.y) return;
    // Stopping the earlier tween starts the rest anew: a touch after 1800 ms gives another full
    // 2000 ms before the 500 ms glide.
    stopTweens(this.#away);
    tween(this.#away, { onStep: () => this.follow() }).wait(LOOK.restMs).to({ x: 0, y: 0 }, LOOK.backMs, ease.cubicOut);
  }

  get #own() {
    return this.playerMap.get(user.userInfo.userId);
  }

  /** Who hides shows himself once somebody has walked into him and the player stands beside. */
  showNpc(): void {
    const { npcItem } = this;
    const own = this.#own;
    // npcPos is set by LegionWarUtils.intersects when a way meets a hidden thing. Without that
    // meeting, standing near is not enough.
    if (!this.#war.hasShowEventVo || this.curEventId !== EVENT_3 || !this.#war.npcPos || !own || !npcItem) return;
    const { x = 0, y = 0 } = user.legionWar.eventVo!;
    const { width, height, anchorOffsetX, anchorOffsetY } = playerConfig;
    // The player's point is at the feet, the event's at its upper left corner, so the first is
    // converted. Feet at (400, 1000) give (345, 890); with the event at (430, 900) the distances
    // are 85 and 10, both within 110, and he shows.
    const [left, top] = [own.x - anchorOffsetX, own.y - anchorOffsetY];
    if (Math.abs(left - x) > width || Math.abs(top - y) > height) return;
    npcItem.visible = true;
    // The meeting is used up here; later passes return early and leave him visible.
    this.#war.npcPos = undefined;
  }

  // --- taps ---

  /** The figure walks when the server has seen where it goes. Who was touched says their name. */
  mapClickFunc(x: number, y: number): void {
    // With the feet at (700, 2700), a touch at (720, 2650) hits: 20 beside is under 26, and 50
    // above is under 90. At x 726 it misses.
    const touched = [...this.playerMap.values()].filter((figure) => Math.abs(x - figure.x) < TOUCH.beside && y <= figure.y && y > figure.y - TOUCH.above);
    // Of several under the finger the one furthest down is chosen, as it is drawn in front. A
    // touch that meets nobody passes undefined, which takes back the earlier choice.
    this.#war.choose(touched.sort((a, b) => b.y - a.y)[0]);
    const own = this.#own;
    // The server is told the last point that can be reached, not the one tapped. Without an own
    // figure, or without a way, nothing is sent.
    const end = own && LegionWarUtils.walk(x, y, own);
    if (end) this.#war.legionWarMove(end.x, end.y);
  }

  maskClickFunc(): void {
    ToastUtils.showTipsDownToUp(i18n(Text.tooFar));
  }

  // --- who and what is there ---

  deletePlayer({ data: { id } }: { data: { id: number } }): void {
    const figure = this.playerMap.get(id);
    if (!figure) return;
    // The figure leaves the map before it is released, so no later pass finds it here once it may
    // serve for somebody else. An unknown id is passed over.
    this.playerMap.delete(id);
    this.#places.delete(id);
    LegionWarScenePlayerItem.release(figure);
  }

  deleteEnemy({ data: { id } }: { data: { id: number } }): void {
    const figure = this.enemyMap.get(id);
    if (!figure) return;
    this.enemyMap.delete(id);
    LegionWarSceneEnemyItem.release(figure);
  }

  @observer protected updateRank(): void {
    const { sr } = user.legionWar;
    this.#ownRank.data = { isMe: true, dataVo: sr?.mr };
    this.#ranks.setListData((sr?.rs ?? []).map((dataVo) => ({ isMe: false, dataVo })));
  }

  /** After the end, until the land is left: the phase's own time is that up to the next war. */
  @observer protected updateTime(): void {
    const { state, endCd = 0, stateCd = 0 } = user.legionWar;
    this.timeTxt.textFlow = tr1(Text.timeLeft, GREEN, clock(state === LegionWarState.CLOSE ? Math.max(0, endCd) : stateCd));
  }

  @observer protected updateEventTime(): void {
    if (!this.#war.hasEventVo) return;
    // Rounded up, so 0.4 still counts as 1. The text goes away from -1 on: -0.5 rounds to -0,
    // which passes the comparison.
    const left = Math.ceil(user.legionWar.eventCd ?? 0);
    this.eventTimeTxt.textFlow = left >= 0 ? tr1(Text.timeLeft, GREEN, clock(left)) : [];
  }

  @observer protected updateEvent(): void {
    // Goes first, because it also records curEventId for whichever event runs.
    this.#updateTreasure();
    this.#updateBox();
    this.#updateNpc();
    this.#updateEventInfo();
  }

  #updateTreasure() {
    const { eventVo } = user.legionWar;
    const key = buildKey(Kind.treasure, EVENT_2);
    const item = this.buildMap.get(key);
    if (this.#war.hasEventVo) this.curEventId = eventVo!.eid;
    if (eventVo?.eid !== EVENT_2) {
      // also when the next event comes at once
      if (item) LegionWarSceneBuildItem.release(item);
      // Deleting the key even when there was no item is harmless, and the next treasure then gets
      // a new item at its own place.
      this.buildMap.delete(key);
      return;
    }
    if (item) item.update();
    else this.buildMap.set(key, LegionWarSceneBuildItem.create(this.objGrp, undefined, eventVo.x ?? 0, eventVo.y ?? 0));
  }

  #updateBox() {
    const { eventVo } = user.legionWar;
    if (!this.#war.hasShowEventVo || eventVo?.eid !== EVENT_1) {
      this.#removeBox();
      return;
    }
    const { x = 0, y = 0 } = eventVo;
    // An existing box is kept, and its place is set just at creation; later changes of the event
    // don't move it.
    this.boxItem ??= this.objGrp.addChild(Object.assign(new LegionWarSceneBoxItem(), { x, y, scaleX: BOX_SCALE, scaleY: BOX_SCALE }));
    this.boxItem.data = undefined;
  }

  #updateNpc() {
    const { eventVo } = user.legionWar;
    if (!this.#war.hasShowEventVo || eventVo?.eid !== EVENT_3) {
      this.#removeNpc();
      return;
    }
    // The one who is there must stay: showNpc may have made him visible, and a new one built while
    // ac isn't 1 would be hidden again.
    if (this.npcItem) return;
    const { x = 0, y = 0, ac } = eventVo;
    this.npcItem = this.objGrp.addChild(Object.assign(new LegionWarSceneNpcItem(), { x, y, visible: ac === 1 }));
    this.npcItem.data = undefined;
  }

  #removeBox() {
    this.boxItem?.removeSelf();
    this.boxItem = undefined;
  }

  #removeNpc() {
    this.npcItem?.removeSelf();
    this.npcItem = undefined;
  }

  #updateEventInfo() {
    // An event without a row in the config is treated like none, and the strip is hidden.
    const row = this.#war.hasEventVo ? LegionWarConfig.getLegionWarEventVo(user.legionWar.eventVo!.eid!) : undefined;
    this.eventGrp.visible = row !== undefined;
    if (!row) return;
    const { eventState } = this.#war;
    const { EVENT_STATE_2, EVENT_STATE_3 } = LegionWarEventState;
    // The outcome is joined to the description before tr2 turns both into one text flow. While
    // neither state applies it is empty.
    const outcome = eventState === EVENT_STATE_2 ? i18n(Text.outcome, GREEN, i18n(Text.done))
      : eventState === EVENT_STATE_3 ? i18n(Text.outcome, TextColor._RED, i18n(Text.failed)) : '';
    this.eventTitleTxt.text = row.eventname;
    this.eventDescTxt.textFlow = tr2(row.eventdes + outcome);
  }

  @observer protected updateBuildInfo(): void {
    for (const row of LegionWarConfig.getLegionWarBuilds()) {
      const key = buildKey(Kind.chain, row.id);
      const item = this.buildMap.get(key);
      // The config holds the place as text: '640,1200' becomes 640 and 1200.
      const [x, y] = row.pos.split(',').map(Number);
      if (item) item.update();
      else this.buildMap.set(key, LegionWarSceneBuildItem.create(this.objGrp, row, x, y));
    }
    const left = this.#war.curBuildLessCount;
    const before = this.#war.buildLessCount;
    // Told once, on the change to zero: from 3 to 0 it shows, from 0 to 0 or from undefined to 0
    // it doesn't. Hence the first look at a building without defenders stays silent.
    if (before !== undefined && before !== left && left === 0) ToastUtils.showTipsDownToUp(i18n(Text.defendersGone));
    this.#war.buildLessCount = left;
    const { mapMaskHeight } = this.#war;
    // The mask covers the land from the top down to this height, and its image is put at the lower
    // edge. At 0 both are hidden.
    if (mapMaskHeight !== this.mapMaskHeight) {
      this.mapMaskHeight = this.maskRect.height = mapMaskHeight;
      this.maskImg.y = mapMaskHeight;
      this.maskRect.visible = this.maskImg.visible = mapMaskHeight > 0;
    }
    const bid = user.legionWar.se?.b?.bid;
    if (!bid) return;
    // The first building seen is not news; a message comes when the number differs from a known
    // one, such as 1 before and 2 now.
    if (this.curBuildId && this.curBuildId !== bid) ToastUtils.showTipsDownToUp(i18n(Text.buildingGone), false, isOpenOrComing('LegionWarBuildView') ? BELOW_DEFENDERS : 0);
    this.curBuildId = bid;
  }

  @observer protected updatePlayer(): void {
    const { se } = user.legionWar;
    const members = se?.ms;
    if (!members) return;
    // a whole scene comes without those who left while nobody told of it, and the others stand where it has them
    const isWhole = this.#scene !== se;
    this.#scene = se;
    // Deleting from a Map while its keys are walked through is allowed in JavaScript and skips
    // none of the others.
    for (const id of this.playerMap.keys()) if (!members[id]) this.deletePlayer({ data: { id } });
    for (const member of Object.values(members)) {
      const { id, x, y } = member;
      const place = `${x},${y}`;
      const figure = this.playerMap.get(id);
      if (!figure) this.playerMap.set(id, LegionWarScenePlayerItem.create(this.objGrp, member));
      else if (this.#places.get(id) !== place || !figure.curSteps.length) {
        // also who was held up: beside what they stand at they find no way, and go straight through
        if (isWhole) {
          // The walk under way ends before the figure is put in its new place, so that it doesn't
          // go on from the old way.
          figure.stop();
          figure.pos(x, y, false);
        } else {
          // walk gives the figure its steps and answers where they end, perhaps short of the
          // target. Where no way is found, the target itself is taken.
          const end = LegionWarUtils.walk(x, y, figure) ?? { x, y };
          figure.pos(end.x, end.y, true);
        }
      }
      // The place told by the server is remembered, not where the figure got to, so the next pass
      // can tell a new order from a repeated one and leaves a walking figure alone.
      this.#places.set(id, place);
    }
    if (isWhole) this.follow();
    // The own figure may have been created just above, after updateBottom had already run without
    // it.
    this.#own?.updateDead(user.legionWar.d === 1);
  }

  @observer protected updateEnemy(): void {
    const { es, b } = user.legionWar.se ?? {};
    const row = LegionWarConfig.getLegionWarBuildVo(b?.bid ?? 0);
    // Without defenders in the data or a row for the building, the figures already there are left
    // as they are.
    if (!es || !row) return;
    for (const id of this.enemyMap.keys()) if (!es[id]) this.deleteEnemy({ data: { id } });
    const posts = row.soldierpos.split(';').map((pair) => pair.split(',').map(Number));
    // Integer keys come in ascending order, so the lowest id takes the first post. Defenders
    // beyond the number of posts aren't shown: with 5 posts and 8 defenders, 3 get no figure.
    Object.entries(es).slice(0, posts.length).forEach(([key, enemy], place) => {
      const id = Number(key);
      const [x, y] = posts[place];
      // Posts are given at creation; a defender already on the land keeps theirs when others fall
      // and the order closes up.
      if (!this.enemyMap.has(id)) this.enemyMap.set(id, LegionWarSceneEnemyItem.create(this.objGrp, enemy, x, y));
      this.enemyMap.get(id)!.playTween();
    });
  }

  // --- how the player stands ---

  @observer protected updateBottom(): void {
    const { fv = 0, rn = 0, d, state } = user.legionWar;
    this.fvTxt.textFlow = tr1(Text.fatigue, fv);
    this.rnTxt.textFlow = tr1(Text.revivals, rn);
    this.#own?.updateDead(d === 1);
    this.isDeadImg.visible = d === 1;
    // Reviving is offered while the war is open; after it the sign of death can remain without the
    // button.
    this.rvBtn.visible = d === 1 && state === LegionWarState.OPEN;
    const weaker = this.#war.getFatigueValue(fv);
    this.attrTxt.text = weaker ? i18n(Text.weaker, percent(weaker)) : '';
    this.countTxt.text = this.#war.baseRewardValue;
    this.rewardGrp.show({ itemData: ItemConfig.getData(this.#war.baseReward.k), isClick: true });
  }

  @observer protected updateChat(): void {
    showNewestLine(this.msgGrp, Channel.all);
  }
}

