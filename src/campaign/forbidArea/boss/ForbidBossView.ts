/*
 * Builds the window for the server boss out of two sources: user.forbidArea holds the numbers, and
 * the shared view model derives rows, buff lines and red-dot flags from them. Opening fills in
 * what is read once, such as name, figure and awards, while the observer methods redraw damage,
 * time, fights left, boxes and bars when the state they read changes. Taps only send requests or
 * open other views and change no figures here. The window closes itself when time runs out or when
 * the player has no heroes to fight with.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { DateUtils } from '../../../core/values/DateUtils.ts';
import { openView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { observer } from '../../../engine/state.ts';
import { Label } from '../../../engine/text/Label.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import '../../../ui/hero/HeroFigure.ts';
import { showAwardRow } from '../../../ui/popups/awardRow.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { ForbidAreaConfig } from '../ForbidAreaConfig.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import type { BossBoxRow } from '../forbidRows.ts';

const Text = {
  forKill: 2768, forFight: 2769, challenge: 1509, hp: 2366, damage: 2796, remaining: 2750, left: 2770, noneLeft: 2771,
} as const;
const AWARD_GAP = 20;
const BUFF = { width: 300, lineSpacing: 5 };

/**
 * Merges with the class below, so skin parts such as labHp are typed members without field
 * declarations.
 */
export interface ForbidBossView extends Skins.ForbidBossSkin {}

/** The boss that the whole server fights: a few fights a day, and boxes for all damage. */
@UIDef(['skins.ForbidBossSkin', 'skins.ForbideBossBoxItemSkin'], 'UI_Main_Top')
export class ForbidBossView extends UIView {
  readonly #model = ForbidAreaViewModel.getInst();

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.labDes2.text = i18n(Text.forFight);
    this.labHp.text = i18n(Text.hp);
    this.btnChall.label = i18n(Text.challenge);
    this.btnChall.onclick = () => this.#challenge();
    this.btnChall.addComponent(Reddot).listener = () => this.#model.forbidBsRed;
    this.btnRank.addComponent(Click).trigger = () => user.forbidArea.reqFullBossHurtRank();
  }

  override open(): void {
    super.open();
    // The fallbacks cover a missing serBossVo: destructuring does not throw, and the award row
    // gets an empty list. These values are read once per opening, not observed.
    const { n = '', mr, r = [] } = user.forbidArea.serBossVo ?? {};
    this.labDes1.text = i18n(Text.forKill, BigNumUtils.format(ForbidAreaConfig.getBOSSKillCond()));
    this.labBsNam.text = n;
    this.figure.show(mr);
    showAwardRow(this.grpList1, r, { gap: AWARD_GAP });
    // Keeps the second comma field of the first '|' entry: 'a,b|c,d' gives 'b', which is then
    // parsed into award pairs.
    const [, awards] = ForbidAreaConfig.getBOSSChallengeRewards().split('|')[0].split(',');
    showAwardRow(this.grpList2, keyValues.toPairList(awards), { gap: AWARD_GAP });
  }

  override close(): void {
    super.close();
    this.grpList1.clear();
    this.grpList2.clear();
  }

  @observer protected drawDamage(): void {
    this.labHurtSum.text = i18n(Text.damage, BigNumUtils.format(user.forbidArea.mineHurtToServerBoss));
    // A redraw builds the labels anew, so the old ones must go first or the buff lines would pile
    // up. BUFF is assigned last and therefore wins over a width or lineSpacing in the line.
    this.grpBsBfDes.removeChildren();
    for (const line of this.#model.bsBuffLabel) this.grpBsBfDes.addChild(Object.assign(new Label(), line, BUFF));
  }

  @observer protected drawTime(): void {
    const { fullBsRemaT, remaT } = user.forbidArea;
    // Both times are read before this test, so a change in either one brings a redraw. An unknown
    // time must neither be formatted nor close the window.
    if (fullBsRemaT === undefined || remaT === undefined) return;
    this.labRemaT.text = i18n(Text.remaining, DateUtils.formatByType(fullBsRemaT, 7));
    // Either clock is enough: with 500 left for the boss but 0 for the area, the window still
    // closes.
    if (fullBsRemaT <= 0 || remaT <= 0) this.closeWidget();
  }

  @observer protected drawChallenges(): void {
    const left = user.forbidArea.serBsChallRemaNum;
    const { normal, lack } = ColorUtils._cc;
    this.labRemaCN.textFlow = tr1(Text.left, ColorUtils.hex2htm(left > 0 ? normal : lack), left, ForbidAreaConfig.getBOSSNum());
  }

  @observer protected drawBoxes(): void {
    for (const [place, row] of this.#model.fullBossBoxDatas.entries()) {
      // Boxes are matched to rows by index, so grpBox must hold nothing else. With 3 boxes and 5
      // rows, places 0 to 2 get new data and boxes 3 and 4 are added.
      const box = this.grpBox.children[place] as ForbidBossBoxItem | undefined;
      Object.assign(box ?? this.grpBox.addChild(new ForbidBossBoxItem()), { x: row.posX, data: row });
    }
  }

  @observer protected drawBars(): void {
    // The two functions are taken off user.forbidArea and called bare, so they must work without
    // it as their receiver. The bar is not in proportion to damage: 175,000 fills 0.3 of it,
    // 300,000 only 0.4.
    const { mineHurtToServerBoss, serBossVo, getShowProByValue, getMaxBossProValue } = user.forbidArea;
    this.barHurt.setProgressValue(getShowProByValue(mineHurtToServerBoss), getMaxBossProValue());
    if (serBossVo) this.barHp.setProgressValue(serBossVo.hp, serBossVo.thp, true);
  }

  /**
   * Heroes are checked before the fight count, so a player without a line-up is sent to form one
   * even with no fights left. With heroes, 2 left sends the request and 0 shows a tip.
   */
  #challenge() {
    if (!this.#model.judeBattleHasHero()) {
      this.closeWidget();
      return openView('ForbidBattleMainView');
    }
    if (user.forbidArea.serBsChallRemaNum > 0) return user.forbidArea.reqChallFullSevBs();
    ToastUtils.showTipsDownToUp(i18n(Text.noneLeft));
  }
}

interface ForbidBossBoxItem extends Skins.ForbideBossBoxItemSkin {}

/** A box on the way of the player's damage. */
class ForbidBossBoxItem extends ListRow<BossBoxRow | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.ForbideBossBoxItemSkin';
    // Reads data at the moment of the tap, so a box that was given another row acts on the present
    // one. The box is claimed by its damage value; in other states the tap shows the awards.
    this.addComponent(Click).trigger = () => {
      const { receState, value, awardArr } = this.data!;
      if (receState === RewardState.NOTGET) return user.forbidArea.reqReceBosAward(value);
      CommonUtils.showCommonAwardPreview(awardArr);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { imgIcon, value, receState } = this.data;
    this.taps = receState === RewardState.NOTGET ? 'claim' : 'once';
    const isClaimed = receState === RewardState.HASGET;
    this.imgIcon.source = imgIcon;
    UIUtils.setGrayFilter(this.imgIcon, isClaimed);
    this.labValue.text = BigNumUtils.format(value);
    // NOTGET means ready to claim: red dot and light are on. HASGET instead greys the icon and
    // shows the claimed mark, and a box not yet reached shows neither.
    this.imgRed.visible = this.imgLight.visible = receState === RewardState.NOTGET;
    this.imgRece.visible = isClaimed;
  }
}
