import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../heroes/LivingFigure.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import type { PassLevel } from './MedalConfig.ts';

const Text = {
  level: 1204, free: 1205, paid: 1206, active: 1207, buy: 1208, all: 1525, nothing: 1539, top: 134,
  locked: 9, claim: 12, waits: 1210,
} as const;

const [UNIQUE, OWN] = ['ryhz_fonts_jbjl_png', 'ryhz_fonts_zsjl_png'];
/** What was taken steps back. */
const TAKEN_ALPHA = 0.4;
const [REACHED, AHEAD] = [0xffd45f, 0xc3b9a5];

export interface MedalView extends Skins.MedalViewSkin {}

/** The levels of the pass and their two rows of rewards. */
@UIDef('skins.MedalViewSkin')
export class MedalView extends Fragment {
  #list!: ListBind<MedalItem>;

  override onCreateView(): void {
    const { medal } = services;
    this.descTxt1.text = i18n(Text.level);
    this.descTxt2.text = i18n(Text.free);
    this.descTxt3.text = i18n(Text.paid);
    this.buyLvBtn.showLabel(i18n(Text.buy), false);
    this.activeBtn.showLabel(i18n(Text.active), false);
    this.allBtn.showLabel(i18n(Text.all));
    this.buyLvBtn.addComponent(Click).trigger = () => medal.openMedalBuyView();
    this.activeBtn.addComponent(Click).trigger = () => openView('MedalActiveView');
    this.activeBtn.addComponent(Reddot).listener = () => medal.isShowFirstRed;
    claimsAll(this.allBtn, {
      waits: () => medal.isShowLevRed, claim: () => user.medal.getAllReward(), otherwise: () => ToastUtils.show(Text.nothing),
    });
    this.grpPrize.addComponent(Click).trigger = () => openView('MedalActiveView');
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: MedalItem, layout: new VerticalLayout({ gap: 8 }) });
    super.onCreateView();
  }

  override open(): void {
    this.#list.itemList.scrollToTop();
    stopTweens(this.imgRays);
    turnRays(this.imgRays);
  }

  override close(): void {
    stopTweens(this.imgRays);
    super.close();
  }

  @observer protected showPrize(): void {
    const { prize } = services.medal;
    this.grpPrize.visible = this.imgRays.visible = prize !== undefined;
    this.figure.show(prize?.weapon ? user.appearance.skin : 0, prize?.weapon);
    this.imgRewards.visible = !prize?.weapon;
    this.imgTitle.source = prize?.title;
    this.imgTag.source = prize?.weapon ? UNIQUE : OWN;
  }

  @observer protected updateView(): void {
    const { medal } = services;
    const { l, exp } = user.medal;
    this.#list.setListData(medal.getCurPvList());
    this.levelTxt.text = `Lv.${l}`;
    const most = medal.getCurLevelList(l).at(-1)?.exp ?? 0;
    const isAtTop = l >= medal.levelMax;
    this.valueTxt.text = isAtTop ? i18n(Text.top) : `${exp}/${most}`;
    this.bar.setProgressValue(isAtTop ? 1 : exp, isAtTop ? 1 : most);
  }
}

interface MedalItem extends Skins.MedalItemSkin {}

class MedalItem extends ListRow<PassLevel> {
  constructor() {
    super();
    this.skinName = 'skins.MedalItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.addComponent(Click).trigger = () => this.#act();
    this.btn.addComponent(Reddot);
  }

  protected override dataChanged(): void {
    const { data: level } = this;
    const { medal, task } = services;
    this.lvTxt.text = String(level.level);
    this.awards.showAwards(task.parseMultChooseBox(level.elitreward));
    this.lockGrp.removeChildren();
    for (const award of task.parseMultChooseBox(level.supreward)) this.lockGrp.addChild(new MedalLockItem(award));
    const isDue = medal.isShowLevRedById(level);
    const isReached = medal.isReached(level);
    const isNext = level.level === user.medal.l + 1;
    const [isFreeTaken, isPaidTaken] = [user.medal.ers.includes(level.id), user.medal.srs.includes(level.id)];
    const isDone = isReached && medal.isFreeDone(level) && medal.isPaidDone(level);
    this.panel.showState(isDone ? RewardState.HASGET : isDue ? RewardState.NOTGET : isNext ? RewardState.NOTOURS : RewardState.NOTATTAIN);
    this.lvTxt.textColor = isReached || isNext ? REACHED : AHEAD;
    this.imgFree.visible = isFreeTaken;
    this.imgPaid.visible = isPaidTaken;
    this.awards.alpha = isFreeTaken ? TAKEN_ALPHA : 1;
    this.lockGrp.alpha = isPaidTaken ? TAKEN_ALPHA : 1;
    this.btn.visible = !isDone;
    this.btn.showGift(i18n(isDue ? Text.claim : isReached ? Text.waits : Text.locked), isDue);
    UIUtils.setGrayFilter(this.btn, !isReached);
    this.btn.getComponent(Reddot)!.listener = () => medal.isShowLevRedById(level);
  }

  /** Claims; where only the paid reward is left, shows what opens it. */
  #act() {
    const { data: level } = this;
    if (services.medal.isShowLevRedById(level)) return user.medal.getLevelReward(level.level);
    if (services.medal.isReached(level)) void openView('MedalActiveView');
    return undefined;
  }
}

interface MedalLockItem extends Skins.MedalLockItemSkin {}

/** A reward of the paid row, locked until the pass is bought. */
class MedalLockItem extends Component {
  constructor(award: AwardEntry) {
    super();
    this.skinName = 'skins.MedalLockItemSkin';
    this.award.showAwards([award]);
    this.lockImg.visible = !services.medal.isActiveSuper;
  }
}
