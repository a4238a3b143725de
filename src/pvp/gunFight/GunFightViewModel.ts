import { computed } from 'mobx';
import { isLookedAt, momentsNow } from '../../core/attention.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { isWithin } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { isOpenOrComing, loadView, openView, viewOf } from '../../core/views.ts';
import type { Point } from '../../engine/display/space.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { GunFightConfig, pointOf } from './GunFightConfig.ts';
import { GunFightCamp, GunFightConst, GunFightRewardPage, GunFightState } from './GunFightDefine.ts';
import type { GunFighterRecord } from './GunFightRecord.ts';
import { GunFightUtils } from './GunFightUtils.ts';

const { NOTSHOW, NOTSTART, PREPARE, OPEN, CLOSE } = GunFightState;
const { PAGE_ONE, PAGE_TWO, PAGE_THREE } = GunFightRewardPage;
const SYSTEM = 95;
const PLACE = 5901;
const Text = {
  allCamps: 257, opensIn: 2540, daily: 2545, timeLeft: 3244, allRecords: 3245, ownRecords: 3246, personalRewards: 3251, scoreRewards: 3252, killRewards: 3253,
  noBattle: 3264, endsIn: 7083, ownCamp: 8015,
} as const;
/** In which a battle is fought each day. */
const HOURS = () => Object.values(TableReader.rows('dragon_limitedactivities')).find(({ link }) => link === PLACE)!.time;
const GREEN = '#53DC74';
/** Days, hours, minutes and seconds. */
const IN_WORDS = 7;
const SECOND = 1000;
const LOOK_MS = 100;

/** What the screens of the gunfight and its map show, and what is checked before the server is asked. */
export class GunFightViewModel extends ViewModel {
  static getInst(): GunFightViewModel {
    return singleton(GunFightViewModel);
  }

  // --- ways in ---

  getIsOpenGunFight(showTip: boolean): boolean {
    return checkSystemOpenCondition(SYSTEM, showTip);
  }

  get touchEnabled(): boolean {
    return this.getIsOpenGunFight(false);
  }

  get isRed(): boolean {
    return false;
  }

  get isInGunFightScene(): boolean {
    return App.SceneMgr.getCurrScene() === SceneId.GUNFIGHT;
  }

  /** Onto the map while there is something to do, else into the window. */
  openMainView(): void {
    if (!this.getIsOpenGunFight(true)) return;
    const { openState } = user.gunFight;
    if (openState === NOTSHOW) {
      ToastUtils.showTipsDownToUp(i18n(Text.noBattle));
      return;
    }
    user.open.visit(SYSTEM);
    if (!this.#enterMap()) {
      // the battle may begin while the window's code is on its way
      void loadView('GunFightMainView').then(() => {
        if (!this.#enterMap()) void openView('GunFightMainView');
      });
    }
  }

  /** Whether the battle is on its map now. */
  #enterMap(): boolean {
    const { openState } = user.gunFight;
    if (openState !== PREPARE && openState !== OPEN) return false;
    if (!this.isInGunFightScene) App.SceneMgr.runScene(SceneId.GUNFIGHT);
    return true;
  }

  openRewardView(index: number = PAGE_ONE): void {
    void openView('GunFightRewardMainView', { index });
  }

  openReportView(index = 0): void {
    void openView('GunFightReportView', { index });
  }

  /** The battle is over while the player stands on its map. */
  gunFightEnd(before: number | undefined, now: number): void {
    if (before === now || !this.isInGunFightScene) return;
    if (before === OPEN && now === CLOSE) this.openResultView();
    // without a line the end may have passed unseen: nobody waits for the next battle on an empty land
    if (now === NOTSTART || now === NOTSHOW) void App.TimerMgr.nextFrame().then(() => this.isInGunFightScene && App.SceneMgr.runScene(SceneId.HOME));
  }

  /** When the player has closed what lies over the map, such as prizes that they have just won. */
  openResultView(): void {
    if (App.TimerMgr.isExists(this.#showResult, this) || isOpenOrComing('GunFightResultView')) return;
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#showResult, this);
    this.#showResult();
  }

  readonly #showResult = (): void => {
    const map = viewOf('GunFightSceneView');
    const isLeft = !this.isInGunFightScene;
    if (!isLeft && map && (!isLookedAt(map) || momentsNow().length)) return;
    App.TimerMgr.remove(this.#showResult, this);
    if (!isLeft) void openView('GunFightResultView');
  };

  // --- tabs ---

  readonly btnTabDatas = [{ id: NOTSTART, name: '' }, { id: CLOSE, name: '' }];

  get reportTabDatas() {
    return [{ id: 0, name: i18n(Text.allRecords) }, { id: 1, name: i18n(Text.ownRecords) }];
  }

  get chatTabDatas() {
    return [{ id: Channel.gunFight, name: i18n(Text.allCamps) }, { id: Channel.gunFightTeam, name: i18n(Text.ownCamp) }];
  }

  get rewardTabDatas() {
    return [
      { id: PAGE_ONE, name: i18n(Text.personalRewards) }, { id: PAGE_TWO, name: i18n(Text.scoreRewards) },
      { id: PAGE_THREE, name: i18n(Text.killRewards) },
    ];
  }

  // --- requests ---

  gunFightEnter(): void {
    void user.gunFight.gunFightEnter();
  }

  gunFightExit(): void {
    void user.gunFight.gunFightExit();
  }

  gunFightAttend(lane: number): unknown {
    return user.gunFight.gunFightAttend(lane);
  }

  gunFightClearCd(): unknown {
    return user.gunFight.gunFightClearCd();
  }

  gunFightRecord(all: number): void {
    void user.gunFight.gunFightRecord(all);
  }

  gunFightLastRank(): void {
    void user.gunFight.gunFightLastRank();
  }

  /** Before it is reached, the rewards are shown. */
  gunFightGetReward(id: number): unknown {
    if (this.canGetReward(id)) return user.gunFight.gunFightGetReward(id);
    this.openRewardView();
    return undefined;
  }

  /** Only who comes first gets it. */
  gunFightGetEvent(uid: string): unknown {
    const event = user.gunFight.events?.find(({ uuid }) => String(uuid) === String(uid));
    return event?.aid === 0 && user.gunFight.gunFightGetEvent(uid);
  }

  // --- times ---

  @computed get stateCd(): number {
    const { openState, stateCd = 0 } = user.gunFight;
    return openState === NOTSHOW ? 0 : stateCd;
  }

  /** Markup. Between two phases it waits at 0. */
  get mainViewTimeDesc(): string {
    if (user.gunFight.openState === NOTSHOW) return '';
    return i18n(Text.timeLeft, GREEN, DateUtils.formatByType(Math.max(0, this.stateCd), IN_WORDS));
  }

  /** In the hall: the hours of each day's battle; when it is near, how long until it begins, and then until it ends. */
  get entranceDesc(): string {
    const { openState } = user.gunFight;
    if (openState === NOTSTART || openState === CLOSE) return i18n(Text.daily, HOURS().replace('|', '~'));
    if (openState === undefined || openState === NOTSHOW || this.stateCd <= 0) return '';
    return i18n(openState === OPEN ? Text.endsIn : Text.opensIn, DateUtils.formatByType(this.stateCd, IN_WORDS));
  }

  /** Seconds until the player may join a lane; below 0 when they could for a while. */
  @computed get attendCd(): number {
    return Math.ceil((user.gunFight.fcd ?? 0) / SECOND);
  }

  // --- rewards ---

  get killRankRewards() {
    return GunFightConfig.getKillRanks().filter(isOfWorld);
  }

  get scoreRankRewards() {
    return GunFightConfig.getScoreRanks().filter(isOfWorld);
  }

  get activityRankRewards() {
    return GunFightConfig.getActivityRanks().filter(isOfWorld);
  }

  /** What the player can win next by their score. */
  get curPersonalReward() {
    const { pw = [] } = user.gunFight;
    const rows = GunFightConfig.getPersonalRanks();
    return rows.find(({ id }) => !pw.includes(id)) ?? rows.at(-1);
  }

  /** Whether the player's score has reached it and they haven't taken it yet. */
  canGetReward(id: number): boolean {
    const { psc = 0, pw = [] } = user.gunFight;
    const row = GunFightConfig.getPersonalBaseVo(id);
    return row !== undefined && psc >= row.integralreach && !pw.includes(id);
  }

  // --- camps and lanes ---

  getEnemyBc(camp: number): number {
    const camps = GunFightConfig.countryCamp;
    return camps.findLast((one) => one !== camp) ?? camps[0];
  }

  getBuilds(camp: number) {
    return GunFightConfig.getExits().filter(({ country }) => country === camp).sort((a, b) => a.index - b.index);
  }

  /** Who of a camp is furthest on a lane. */
  getFirstEnemy(camp: number, lane: number): { pos: number; dataVo: GunFighterRecord } | undefined {
    const { pvo = {} } = user.gunFight.coures?.[camp]?.rvo.find(({ s }) => s === lane) ?? {};
    const ahead = camp === GunFightCamp.BLUE ? -1 : 1;
    return Object.entries(pvo).map(([cell, dataVo]) => ({ pos: Number(cell), dataVo })).sort((a, b) => (b.pos - a.pos) * ahead)[0];
  }

  /** Where a cell, as the server counts them, lies on the map. */
  getPlace(cell: number, lane: number): Point | undefined {
    const row = cell ? GunFightConfig.getMapBaseVo(GunFightUtils.transformRoad(cell, lane, user.gunFight.bc === GunFightCamp.BLUE)) : undefined;
    return row && pointOf(row.pos);
  }

  isShowAttack(cellA: number, cellB: number): boolean {
    return Math.abs(cellA - cellB) - 1 <= GunFightConfig.attackRange;
  }

  /** The building that a fighter of a camp walks to. */
  getBuildId(lane: number, camp: number): number {
    const ends = GunFightConst.buildId[lane];
    return (camp === user.gunFight.bc ? ends?.v : ends?.k) ?? 0;
  }
}

const isOfWorld = ({ serverworldlv }: { serverworldlv: string }) => isWithin(user.gunFight.wlv, serverworldlv);
