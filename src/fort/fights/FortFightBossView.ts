import { EventMgr } from '../../boot/EventMgr.ts';
import { MainData } from '../../boot/MainData.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { PlatformAdapter } from '../../boot/PlatformAdapter.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { handDown, isAgain } from '../../engine/display/taps.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { amountInWords } from '../../ui/icons/CommIcon.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import { FortConfig } from '../FortConfig.ts';
import type { FortBoss } from '../FortRecords.ts';
import { FortUtils } from '../FortUtils.ts';
import { showAmount } from '../showAmount.ts';
import { FortFightPop, showBlood } from './FortFightPop.ts';

const Text = {
  power: 1008, assist: 1402, challenge: 1681, noBoss: 1962, hasLeft: 1963, resting: 1964, preview: 2133, noLegion: 2320, called: 2321, leavesIn: 2374,
  owner: 2375,
} as const;
const REWARD = { size: 22, colour: 0xc3b9a5 };
const GAP = 12;
const SECOND = 1000;
/** Whom the own boss is opened to. */
const Call = { friends: '1:0', legion: '0:1' } as const;
const SHARE_PICTURE = { wx: 'ys_btn_wxfx_png', other: 'ys_btn_QQfx_png' };
/** Without the button to share, the panel is lower. */
const SHARE_HEIGHT = { full: 194, closed: 141 };

export interface FortFightBossView extends Skins.FortFightBossSkin {}

/** The boss in the player's fort, or in the one that they visit. */
@UIDef(['skins.FortFightBossSkin', 'skins.FFBossHurtRankItemRendererSkin'], Layer.UI_Main_Top)
export class FortFightBossView extends FortFightPop {
  #isMe = true;
  #ranking!: ListBind<FFBossHurtRankItemRenderer>;

  protected override init(): void {
    super.init();
    this.#ranking = this.grpRank.addComponent(ListBind).initialize({
      render: FFBossHurtRankItemRenderer, renderSkin: 'skins.FFBossHurtRankItemRendererSkin', layout: new VerticalLayout({ gap: 0 }), arrowShow: true,
    });
    this.labRePreview.textFlow = tr1(Text.preview);
    this.labRePreview.addComponent(Click).trigger = () => openView('FFBHRewardsPreviewView');
    this.btnChallenge.onclick = () => this.#challenge();
    for (const { k, v } of keyValues.toPairList(FortConfig.getInitValue('BOSSChallenge'))) {
      showAmount(this.grpCost.addChild(new CostLabItemRenderer()), { ...REWARD, item: k, amount: amountInWords(ItemConfig.getData(k), v) });
    }
    this.#initShare();
  }

  override open({ isMe }: { isMe: boolean }): void {
    this.#isMe = isMe;
    super.open();
    this.setHelp(() => ({ desc: FortConfig.getInitValue('BOSSRule') ?? '' }));
    EventMgr.inst.on(GameEvent.FORT_BOSS_CLOSESHARE, this.#closeShare, this);
    if (isMe) services.fortFight.isBoosTips = true;
    const { bid = 0 } = this.#boss;
    const { bossname = '', bossskin } = FortConfig.getKillBossData(bid) ?? {};
    this.labName.text = bossname;
    this.grpAnim.show(bossskin);
    this.labPlayerName.textFlow = tr1(Text.owner, escapeMarkup(isMe ? user.userInfo.name : user.fort.mg?.n ?? ''));
    showIconRow(this.grpReward, FortUtils.getBossWinRewardData(bid), { gap: GAP });
    this.btnShare.visible = isMe;
    this.#closeShare();
    if (isMe) UIUtils.setGrayFilter(this.legionBtn, !user.legion.hasLegion());
    else App.TimerMgr.doTimer(SECOND, 0, this.#look, this);
  }

  override close(...given: Parameters<FortFightPop['close']>): void {
    super.close(...given);
    EventMgr.inst.remove(GameEvent.FORT_BOSS_CLOSESHARE, this.#closeShare, this);
    App.TimerMgr.removeAll(this);
    this.grpReward.clear();
  }

  /** His line-up may arrive after the view. */
  @observer protected updatePower(): void {
    const { bossData } = user.fort;
    this.labPower.textFlow = bossData ? tr1(Text.power, BigNumUtils.format(bossData.s)) : [];
  }

  @observer protected updateShareTime(): void {
    const { shareCd = 0 } = user.fort;
    this.grpShareCd.visible = this.#isMe && shareCd > 0;
    this.shareCdTxt.text = this.grpShareCd.visible ? `${Math.ceil(shareCd)}S` : '';
  }

  @observer protected updateChallengeTime(): void {
    const { acd = 0 } = this.#boss;
    if (this.#isGone) this.btnChallenge.label = i18n(Text.noBoss);
    else if (acd > 0) this.btnChallenge.label = clock(acd);
    else this.btnChallenge.label = i18n(this.#isMe ? Text.challenge : Text.assist);
    UIUtils.setGrayFilter(this.btnChallenge, this.#isGone || acd > 0);
  }

  @observer protected setRankData(): void {
    const { bhr = [] } = this.#boss;
    this.#ranking.setListData([...bhr]);
    this.labRankTips.visible = !bhr.length;
  }

  @observer protected updateTimeTips(): void {
    const { bcd = 0 } = this.#boss;
    this.labTips.text = bcd > 0 && !this.#isGone ? i18n(Text.leavesIn, clock(bcd)) : '';
  }

  @observer protected updateBlood(): void {
    const { bid, ath = 1 } = this.#boss;
    showBlood(this, bid ? ath : 1);
    if (!bid) this.labBarBlood.text = i18n(Text.noBoss);
  }

  get #boss(): FortBoss {
    const { ff, mg } = user.fort;
    return (this.#isMe ? ff : mg)?.fb ?? {};
  }

  /** Who is beaten stays on the land until his time is up. */
  get #isGone() {
    const { bid, ath = 0 } = this.#boss;
    return !bid || ath >= 1;
  }

  #challenge() {
    const { acd = 0 } = this.#boss;
    if (this.#isGone) return ToastUtils.show(Text.hasLeft);
    if (acd > 0) return ToastUtils.show(Text.resting);
    if (!services.fort.challengeCheck()) return undefined;
    return this.#isMe ? user.fort.reqFortChallengeBoss() : user.fort.reqFortHelpChallengeBoss(user.fort.mg!.aid!);
  }

  /** Others strike a visited boss, too. A lost reply is followed by the next one. */
  #look() {
    const { aid } = user.fort.mg ?? {};
    if (aid !== undefined) void user.fort.lookFriendBoss(aid);
  }

  #initShare() {
    const isClosed = services.fort.closeShare();
    this.shareBtn.visible = !isClosed;
    this.shareBtn.source = MainData.gameCfg.platform === PlatformAdapter.wx ? SHARE_PICTURE.wx : SHARE_PICTURE.other;
    this.shareImg.height = isClosed ? SHARE_HEIGHT.closed : SHARE_HEIGHT.full;
    this.btnShare.addComponent(Click).trigger = () => void (this.grpShare.visible = true);
    this.grpShareClose.addComponent(Click).trigger = (event) => {
      this.#closeShare();
      if (!isAgain()) handDown(this.stage!, event);
    };
    this.shareBtn.addComponent(Click).trigger = () => {
      this.#closeShare();
      EventMgr.inst.event(MainEvent.SHARE, {});
    };
    this.friendBtn.onclick = () => user.fort.fortBossIsAtk(Call.friends);
    this.legionBtn.onclick = () => {
      if (!user.legion.hasLegion()) return ToastUtils.show(Text.noLegion);
      return (user.fort.shareCd ?? 0) > 0 ? ToastUtils.show(Text.called) : user.fort.fortBossIsAtk(Call.legion);
    };
  }

  #closeShare() {
    this.grpShare.visible = false;
  }
}

interface FFBossHurtRankItemRenderer extends Skins.FFBossHurtRankItemRendererSkin {}

/** Somebody who has hurt the boss. */
class FFBossHurtRankItemRenderer extends ListRow<NonNullable<FortBoss['bhr']>[number]> {
  protected override dataChanged(): void {
    const { r, n, s, h } = this.data;
    this.bitlabRank.text = r;
    this.labName.text = n;
    this.labPower.text = BigNumUtils.format(s);
    this.labHurt.text = BigNumUtils.format(h);
  }
}
