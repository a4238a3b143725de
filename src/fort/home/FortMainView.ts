import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { ProgressBar } from '../../ui/widgets/ProgressBar.ts';
import { clock } from '../clock.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortUtils } from '../FortUtils.ts';
import { FortLandView } from '../map/FortLandView.ts';
import { FORT_SHOP, openTraining } from '../map/FortMainFortItemRenderer.ts';
import { MAP_SKINS } from '../map/FortMapView.ts';
import { showAmount } from '../showAmount.ts';
import { ChallengeBoxes } from './ChallengeBoxes.ts';

const Text = {
  earn: 1900, amount: 1901, integral: 1902, fought: 1903, fightsLeft: 1904, idleCamps: 1905, enemies: 1906, help: 1907, noBoss: 1908,
  percent: 1909, enemiesIn: 1910, prayersIn: 1911, bossStays: 1912, fightIn: 1913, moreFights: 3400,
} as const;
const ENEMY_BUTTON = { search: 'yszd_btn_zc_png', visit: 'yszd_btn_qw_png' };
const RING = 'rktx_mc_raoquan';
const LINE = { size: 18, colour: 0xf0e0c0 };
const DAYS = 7;

export interface FortMainView extends Skins.FortMainSkin {}

/** The player's fort: its land, and around it what goes on there and the ways to all of it. */
@UIDef(['skins.FortMainSkin', 'skins.FortBoxItemRendererSkin', ...MAP_SKINS], Layer.UI_Main)
export class FortMainView extends FortLandView {
  #boxes!: ChallengeBoxes;
  #ring: MCComponent | undefined;

  protected override init(): void {
    super.init();
    this.#boxes = new ChallengeBoxes(this.grpBox, this.grpBoxEffect);
    this.barMeBoss.labelVis = this.barHelpBoss.labelVis = false;
    this.imgChallengeProgress.mask = this.rectChallengeProgressMask;
    this.rectTrainLock.mask = this.imgTrainCampMask;
    const { fort } = services;
    const ways: [DisplayObject, () => unknown][] = [
      [this.btnTrain, openTraining], [this.btnTrainCamp, openTraining], [this.rectTrainLock, openTraining],
      [this.btnEnemy, () => this.#seekEnemy()],
      [this.btnPray, () => openView('FortFriendMainPopView')], [this.btnFriend, () => openView('FortFriendMainPopView')],
      [this.btnMeBoss, () => (user.fort.ff?.fb?.bid ? openView('FortFightBossView', { isMe: true }) : ToastUtils.show(Text.noBoss))],
      [this.btnHelpBoss, () => user.fort.ab && openView('FortFriendView', user.fort.ab.k)],
      [this.grpInfoTitle, () => fort.windowPull()], [this.btnRank, () => openView('FortIntegralRankMainView')],
      [this.btnBuy, () => fort.buyChallengeCount()],
      [this.btnHelp, () => CommonUtils.showHelp({ desc: FortConfig.getInitValue('BOSSRule') ?? '' })],
      [this.btnShop, () => route(FORT_SHOP.route, { sysId: FORT_SHOP.system })],
    ];
    for (const [button, go] of ways) button.addComponent(Click).trigger = go;
    this.closesBy(this.btnBack);
    this.grpInfoTitle.addComponent(Reddot).listener = () => fort.isChallengeBoxRed && user.fort.pl !== 1;
  }

  override open(): void {
    super.open();
    const { fort, fortFight } = services;
    EventMgr.inst.on(GameEvent.USE_ITEM_SUCCESS, this.#tellUsed, this);
    this.openLand(true);
    // what is there already shows; a lost reply changes nothing
    void fort.lookCoinBuild();
    void fort.loadFriendDatas();
    App.TimerMgr.doFrame(1, 1, () => {
      this.#ring ??= MCComponent.obtain(RING, -1);
      this.grpEffect.addChild(this.#ring.movieClip);
    }, this);
    fortFight.isOpenBoosTipsView();
    void fort.lookHelpBoss();
  }

  override close(...given: Parameters<FortLandView['close']>): void {
    super.close(...given);
    EventMgr.inst.remove(GameEvent.USE_ITEM_SUCCESS, this.#tellUsed, this);
    this.#boxes.clear();
    MCComponent.release(this.#ring);
    this.#ring = undefined;
  }

  override destroy(): void {
    super.destroy();
    this.#boxes.destroy();
  }

  @observer protected updateAvatar(): void {
    const { headPicture, titlePicture } = user.appearance;
    this.showHead(headPicture, titlePicture);
    this.labName.text = user.userInfo.name;
  }

  @observer protected updateEarn(): void {
    showAmount(this.itemEarn, { ...LINE, caption: Text.earn, item: ItemId.gold,
      amount: i18n(Text.amount, BigNumUtils.format(FortUtils.getIncome(user.fort.ch?.hl))) });
  }

  @observer protected updateFightIntegral(): void {
    const item = FortConfig.getInitNumber('battleItem');
    showAmount(this.itemFightIntegral, { ...LINE, caption: Text.integral, item, amount: BigNumUtils.format(user.bag.getCount(item)) });
  }

  @observer protected updateChallengeNum(): void {
    const { ac = 0, uc = 0 } = user.fort.ff ?? {};
    const most = FortUtils.getChallengeNum();
    this.labCurCount.textFlow = tr1(Text.fought, ac);
    this.labChallenge.textFlow = tr1(Text.fightsLeft, most - uc, most);
  }

  @observer protected updateTrain(): void {
    this.labTrain.textFlow = tr1(Text.idleCamps, services.fort.idleTrainNum);
    this.rectTrainLock.visible = !services.fort.isCampOpen;
  }

  @observer protected updateEnemy(): void {
    const count = this.#enemyCount;
    this.labEnemy.textFlow = tr1(Text.enemies, count, FortConfig.getInitValue('enemyMax'));
    this.btnEnemy.source = count ? ENEMY_BUTTON.visit : ENEMY_BUTTON.search;
  }

  @observer protected updatePray(): void {
    const { lessHelpCount, totalHelpCount } = services.fort;
    this.labPray.textFlow = tr1(Text.help, lessHelpCount, totalHelpCount);
  }

  /** The line-up that is there may be that of the last boss, or of one elsewhere. */
  @observer protected lookAtBoss(): void {
    if (user.fort.ff?.fb?.bid) void services.fort.lookOwnBoss();
  }

  @observer protected updateMeBoss(): void {
    const { bid, ath = 1 } = user.fort.ff?.fb ?? {};
    this.grpMeBoss.visible = Boolean(bid);
    // a tap on a grey one tells why
    UIUtils.setGrayFilter(this.btnMeBoss, !bid);
    if (bid) showBoss(this.labMeBossKill, this.barMeBoss, this.labMeBossTime, ath);
  }

  @observer protected updatePrayBoss(): void {
    const { ab } = user.fort;
    this.grpHelpBoss.visible = ab !== undefined;
    if (ab) showBoss(this.labHelpBossKill, this.barHelpBoss, this.labHelpBossTime, ab.v);
  }

  @observer protected updateTime(): void {
    const { ff, pp, assistBcd, pcd } = user.fort;
    this.labEnemyTime.text = i18n(Text.enemiesIn, clock(ff?.rn));
    this.labPrayTime.text = i18n(Text.prayersIn, clock(pp?.hcd));
    this.labPrayTime.visible = (pp?.hcd ?? 0) > 0;
    this.labMeBossTime.textFlow = tr1(Text.bossStays, clock(ff?.fb?.bcd));
    this.labHelpBossTime.textFlow = tr1(Text.bossStays, clock(assistBcd));
    this.labChallengeTime.textFlow = tr1(Text.fightIn, clock(ff?.cr));
    this.labChallengeTime.visible = (ff?.cr ?? 0) > 0;
    this.labRankTime.text = DateUtils.formatByType(Math.max(0, pcd), DAYS);
    this.grpEffect.visible = pcd > 0;
  }

  @observer protected updateChallengeProgress(): void {
    const last = TableReader.rows('fort_challengenumrewards').at(-1)?.challengenum ?? 0;
    const made = user.fort.ff?.ac ?? 0;
    this.rectChallengeProgressMask.scaleX = last && made ? made / last : 0;
  }

  @observer protected updateChallengeBox(): void {
    this.#boxes.show(services.fort.challengeBoxDatas);
  }

  @observer protected updateGrpInfoVis(): void {
    const isOpen = user.fort.pl === 1;
    this.grpInfo.visible = isOpen;
    this.imgArrow.scaleY = isOpen ? 1 : -1;
  }

  get #enemyCount() {
    return Object.keys(user.fort.ff?.ne ?? {}).length;
  }

  #seekEnemy() {
    if (this.#enemyCount) services.fort.moveToNextEnemy();
    else services.fort.showFindEnemyFoeTips(true);
  }

  #tellUsed({ data: { useId } }: { data: { useId: number } }) {
    if (useId === FortConfig.getInitNumber('shopItem2')) ToastUtils.show(Text.moreFights);
  }
}

/** How much of a boss is left; who is beaten has no time left either. */
function showBoss(label: Label, bar: ProgressBar, time: Label, hurt: number) {
  const left = 100 - 100 * hurt;
  const isBeaten = left <= 0;
  label.text = isBeaten ? i18n(Text.noBoss) : i18n(Text.percent, left.toFixed(2));
  time.visible = !isBeaten;
  bar.setProgressValue(left, 100);
}
