import { openUnasked } from '../../../core/attention.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { ItemId } from '../../../core/items/ItemId.ts';
import { OpenUtils } from '../../../core/gates/OpenUtils.ts';
import { services } from '../../../core/services.ts';
import { SoundConfig } from '../../../core/sound/SoundConfig.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { isOpenOrComing } from '../../../core/views.ts';
import { whenHere } from '../../../engine/state.ts';
import { TileLayout } from '../../../engine/layout/layouts.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { newestLines } from '../../../ui/items/awardLines.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import type { BattleStat } from '../../simulation/armies/UnitArray.ts';
import { BattleViewModel } from './BattleViewModel.ts';
import { BattleWinGetItem, type IncomeGrowth } from './BattleWinGetItem.ts';
import { ResultView } from './ResultView.ts';
import { VictoryEffects } from './VictoryEffects.ts';

const Text = {
  level: 160, title: 175, damage: 176, share: 177, leadDamage: 178, passed: 96, goOn: 180,
} as const;
const INCOME_SYSTEM = 34;
const BAG_SLOT = 2;
const FLYING_ICONS = 4;
/** Five fill a row, with their names below them. */
const ROW = { most: 5, iconScale: 0.9, layout: { gapH: 20, gapV: 32, paddingBottom: 22 } } as const;
const CLOUD_LOOK_MS = 150;

export interface BattleResultWinView extends Skins.BattleResultWinSkin {}

/** A level of the campaign is won: who did best, what it brings, and how the income has grown. */
@UIDef('skins.BattleResultWinSkin', Layer.UI_Popup_Top)
export class BattleResultWinView extends ResultView {
  private commIconArr: CommIcon[] = [];
  private readonly effects = new VictoryEffects(this);

  protected override get caption() {
    return this.labTip;
  }

  protected override init() {
    this.initResult();
    this.btnContinue.label = i18n(Text.goOn);
  }

  override open(stat: BattleStat) {
    super.open(stat);
    this.showBest(stat);
    this.showGrowth();
    this.showAwards();
    this.openResult(false);
    this.labTotalDamage.text = i18n(Text.leadDamage, BigNumUtils.format(BattleViewModel.getInstance().idleBattRoleSumHurt));
    this.effects.hide();
    const { lastChapter, chapter } = user.levels;
    this.appear(lastChapter?.scene === chapter?.scene && !newestLines());
    this.afterClouds();
  }

  /** It waits for them itself. */
  override hidesLines() {
    return this.touchChildren;
  }

  /** Whoever has joined with it shows himself at once. */
  override closeWidget() {
    super.closeWidget();
    void whenHere(() => openUnasked(services.recruit.openRecruitShowViewFromBattle));
  }

  override close() {
    super.close();
    App.TimerMgr.remove(this.celebrate, this);
    this.effects.clearAllEff();
    services.bag.composeNotify();
    const icons = this.commIconArr;
    this.commIconArr = [];
    // nothing flies over whoever shows himself now
    const hasJoined = icons.some(({ data }) => data?.itemData && TableReader.row('hero_base', data.itemData.id));
    CommonUtils.propPlayAnim(this.grpList, hasJoined ? undefined : OpenUtils.getFallPos(BAG_SLOT), FLYING_ICONS, icons);
  }

  /** When the next level lies elsewhere, clouds come a few ticks after the result has opened: it shows behind them. Lines of gains are read first. */
  private afterClouds() {
    App.TimerMgr.doTimer(CLOUD_LOOK_MS, 1, this.celebrate, this);
  }

  /** Until it appears it takes taps all the same: what lies below isn't meant. */
  private appear(isThere: boolean) {
    this.touchChildren = isThere;
    for (const part of this.children) {
      part.alpha = isThere ? 1 : 0;
      // it comes into view now, and not when the clouds came: taps that go on from the fight aren't meant for it
      if (isThere && part.visible) for (const isSeen of [false, true]) part.visible = isSeen;
    }
  }

  private celebrate() {
    // lines that have come since wait for it
    if (isOpenOrComing('CloudView') || (!this.hidesLines() && newestLines())) {
      this.afterClouds();
      return;
    }
    this.appear(true);
    App.SoundMgr.playEffectMusic(SoundConfig.getMusic('victoryMusic'));
    this.effects.startPlayEff();
    this.autoClose();
  }

  private showBest({ mvpName, mvpIcon, mvpDmg, percent, quality, passNpc }: BattleStat) {
    this.labHeroName.text = mvpName;
    this.avatar.init(mvpIcon);
    this.figBest.showFace(mvpIcon);
    this.avatar.setQuality(ItemUtils.getFrameByQuality(quality));
    this.labHeroDamage.textFlow = tr1(Text.damage, BigNumUtils.format(Math.round(mvpDmg)));
    this.labHeroDamagePercent.textFlow = tr1(Text.share, `${percent}%`);
    this.labBattleName.textFlow = tr1(Text.title, i18n(Text.level, user.levels.passLevel));
    this.labPassNpc.text = passNpc ? i18n(Text.passed, passNpc) : '';
  }

  private showGrowth() {
    this.grpGet.removeChildren();
    const lines = checkSystemOpenCondition(INCOME_SYSTEM, false) ? incomeGrowth() : [];
    this.grpIncome.visible = this.grpIncome.inLayout = lines.length > 0;
    for (const growth of lines) {
      const line = new BattleWinGetItem();
      this.grpGet.addChild(line);
      line.setData(growth);
    }
  }

  private showAwards() {
    const awards = user.levels.currentChallengeAward ?? [];
    this.grpList.removeChildren();
    this.grpList.layout = new TileLayout({ ...ROW.layout, columns: Math.min(ROW.most, awards.length || 1) });
    this.commIconArr = awards.map(({ k, v }) => CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom: true }));
    for (const icon of this.commIconArr) this.grpList.addChild(Object.assign(icon, { scaleX: ROW.iconScale, scaleY: ROW.iconScale }));
  }
}

/** What idling brings since the level was won, and brought before: it goes by the level passed last. */
function incomeGrowth(): IncomeGrowth[] {
  const { lastChapter: now, chapterBeforeWin: before = now } = user.levels;
  const gold = before.basecoin && now.basecoin
    ? [{ itemId: ItemId.gold, oldGet: before.basecoin, newGet: now.basecoin }]
    : [];
  const [old, next] = [before, now].map(({ additional }) =>
    services.idle.getChapterGetAwardData(String(additional ?? '').split(';')));
  const items = old.flatMap(({ id, c }, i) =>
    next[i] && Number(c) && Number(next[i].c) ? [{ itemId: id, oldGet: c, newGet: next[i].c }] : []);
  return [...gold, ...items];
}
