/*
 * Shows a strip of camps, the details of the selected one and a list of heroes it can train.
 * Tapping a camp stores its id in services.fort; the observer methods read the selection, camp
 * record and state from there and redraw their part of the popup. The buttons call the same
 * service to quicken, claim or continue, while starting a training goes through a hero row to the
 * mode popup. The scroll position is kept in an observable so that the red dots on the strip's
 * arrows can follow it.
 */
import { observable } from 'mobx';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../heroes/LivingFigure.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showAwardRow, showIconRow } from '../../ui/popups/awardRow.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortConst } from '../FortConst.ts';
import { FortTrainState } from '../FortDefine.ts';
import '../FortPlot.ts';
import { quickenCost, type TrainCampRow, type TrainHeroRow } from '../FortTraining.ts';
import { FortUtils } from '../FortUtils.ts';
import { campHero } from './campHero.ts';
import { expectedIcons } from './expectedIcons.ts';
import './FortCampEnergy.ts';

const Text = {
  unchanged: 1692, openFrom: 1936, trainingsLeft: 2286, takes: 2287, energy: 2288, income: 2289, endsIn: 2290, hasEnded: 2291, usedUp: 2292, isBusy: 11912, quicken: 2294, goOn: 2284,
  topStar: 2297, fragments: 2298,
} as const;
const { LOCK, IDLE, TRAIN, FINISH } = FortTrainState;
const GAP = { camps: 10, heroes: 8, awards: 15 };
const DOWN = 1;
/** The strip of camps: how wide one is, and how much of it shows. */
const STRIP = { camp: 110, width: 605 };
const Arrow = { left: 2, right: 3 } as const;

export interface FortTrainPopView extends Skins.FortTrainPopSkin {}

/** Camps that train heroes for their fragments. */
@UIDef([
  'skins.FortTrainPopSkin', 'skins.FortCampEnergySkin', 'skins.FortTrainCampItemRendererSkin', 'skins.FortTrainHeroItemRendererSkin', 'skins.HeroItemRendererSkin',
], Layer.UI_Popup_Top)
export class FortTrainPopView extends PopupView {
  /** How far the strip of camps is scrolled, as of its last rest. */
  @observable accessor scrollH = 0;
  #camps!: ListBind<FortTrainCampItemRenderer>;
  #heroes!: ListBind<FortTrainHeroItemRenderer>;

  protected override init(): void {
    super.init();
    const { fort } = services;
    this.#camps = this.grpCamp.addComponent(ListBind).initialize({
      render: FortTrainCampItemRenderer, renderSkin: 'skins.FortTrainCampItemRendererSkin', layout: new HorizontalLayout({ gap: GAP.camps, paddingLeft: 8, paddingTop: 10 }), arrowShow: true,
    }, (row: TrainCampRow) => choose(row));
    const { itemList } = this.#camps;
    // Both callbacks copy the list's position into scrollH, since updateArrows reads the
    // observable and not the list itself.
    itemList.setArrowCallback(() => this.#noteScroll());
    itemList.setListChangeEndCallback(() => this.#noteScroll());
    this.#heroes = this.grpHero.addComponent(ListBind).initialize({
      render: FortTrainHeroItemRenderer, renderSkin: 'skins.FortTrainHeroItemRendererSkin', tileDist: DOWN, arrowShow: true,
      layout: new TileLayout({ gapH: GAP.heroes, gapV: GAP.heroes }),
    });
    this.btnAdd.addComponent(Click).trigger = () => openView('FortTrainEnergyPopView');
    this.btnAddSpeed.onclick = () => fort.trainQuicken();
    this.btnGet.taps = 'claim';
    this.btnGet.onclick = () => fort.trainReward();
    this.btnTrain.onclick = () => fort.trainContinue();
    this.btnTrain.setLabSize(20);
    takeTurns(this.btnGet, this.btnTrain);
  }

  override open(): void {
    super.open();
    this.setHelp(() => ({ desc: FortConfig.getInitValue('campRule') ?? '' }));
    user.fort.endTrainings();
    // The strip and its observable are both put back to 0, so that the arrows' red dots are
    // computed for the first camps from the start.
    this.#camps.itemList.setScrollH(0);
    this.scrollH = 0;
    // Each opening starts at the first camp; with no camps the id becomes 0.
    services.fort.setSelectTrainId(services.fort.trainCampItemDatas[0]?.config.id ?? 0);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.itemAward.clear();
  }

  @observer protected updateState(): void {
    const { selectTrainState: state } = services.fort;
    // A locked camp leaves the panel as it was; choose keeps locked camps from being selected by a
    // tap.
    if (state === LOCK) return;
    const isBusy = state !== IDLE;
    this.imgBottomBg.height = FortConst.trainBottomBgH[state as 1];
    this.imgState.source = FortConst.trainStateSource[state as 1];
    this.imgObjBg.source = FortConst.trainObjBgSource[state as 1];
    this.labTrainTip.visible = state !== TRAIN;
    this.grpIdle.visible = !isBusy;
    this.labTime.visible = this.grpTrain.visible = isBusy;
    // Leaving the layout as well as being hidden keeps an absent button from taking up room. Claim
    // and continue belong to FINISH, quicken to TRAIN.
    for (const button of [this.btnGet, this.btnTrain]) button.visible = button.inLayout = state === FINISH;
    this.btnAddSpeed.visible = this.btnAddSpeed.inLayout = state === TRAIN;
    // More energy is not offered for a finished training, nor while camp.e is missing or 0.
    this.btnAdd.visible = state !== FINISH && Boolean(services.fort.selectTrainCampVo?.e);
  }

  @observer protected updateData(): void {
    const row = this.#row;
    const camp = services.fort.selectTrainCampVo;
    if (!row || !camp) return;
    const { hid, bc = 0, u = 0, t = 0 } = camp;
    this.labName.text = row.name;
    this.imgBuild.source = row.campshow;
    // With trainnum 10 and u 3 both labels get 7 and 10; a missing u counts as 0.
    this.labIdleCount.textFlow = this.labTrainCount.textFlow = tr1(Text.trainingsLeft, row.trainnum - u, row.trainnum);
    this.energy.show(row, camp);
    // The tip depends on whether the camp has a hid: with one, a bc of 30 is shown as -30 and a bc
    // of 0 as the text for unchanged; without one, energy and income are shown.
    this.labTrainTip.textFlow = hid
      ? tr1(Text.takes, bc ? -bc : i18n(Text.unchanged)) : tr1(Text.energy, FortUtils.getEnergy(row, camp), FortUtils.getTrainIncome(row, camp));
    // An income of 40 in a mode with multiple 2 is shown as 80; a mode missing from the config
    // counts as 1.
    this.labAwardTip.text = i18n(Text.income, FortUtils.getTrainIncome(row, camp) * (FortConfig.getTrainModeData(t)?.multiple ?? 1));
  }

  @observer protected updateTrainHero(): void {
    const { selectTrainCampVo, trainCampItemDatas } = services.fort;
    const hero = user.hero.getHero(selectTrainCampVo?.hid ?? 0);
    // Without an owned hero the card keeps its last data, while the figure below is given
    // undefined.
    if (hero) this.itemHero.data = campHero(hero.id, 0.8);
    this.trainee.show(hero?.skin);
    this.trainee.play(trainCampItemDatas.some(({ isSelect, state }) => isSelect && state === TRAIN) ? 'atk' : 'idle', true);
  }

  @observer protected updateCamps(): void {
    this.#camps.setListData(services.fort.trainCampItemDatas);
  }

  @observer protected updateHeros(): void {
    this.#heroes.setListData(services.fort.trainHeroItemDatas).startAt(0);
  }

  @observer protected updateAwards(): void {
    const { selectTrainId = 0, selectTrainCampVo: camp, selectTrainState } = services.fort;
    // Without a hero in training there is nothing to work out, and the row keeps its last icons.
    if (!camp?.hid || !user.hero.getHero(camp.hid)) return;
    // After the end the awards come from camp.bo, an empty list if it is missing; before that they
    // are estimated from the camp and its mode's multiple.
    if (selectTrainState === FINISH) showAwardRow(this.itemAward, camp.bo ?? [], { gap: GAP.awards });
    else showIconRow(this.itemAward, expectedIcons(selectTrainId, camp, FortConfig.getTrainModeData(camp.t ?? 0)?.multiple), { gap: GAP.awards });
  }

  @observer protected updateCosts(): void {
    const camp = services.fort.selectTrainCampVo;
    if (!camp?.hid || !user.hero.getHero(camp.hid)) return;
    const { k, v } = quickenCost(camp);
    this.btnAddSpeed.showLabel(i18n(Text.quicken, v), true, ItemConfig.getData(k)?.icon);
    // The price of continuing is that of the mode found under camp.t, and just its first cost is
    // shown.
    const [cost] = FortConfig.getTrainModeData(camp.t ?? 0)?.costs ?? [];
    // Filtering drops the price when the mode costs nothing, so the label then stands alone
    // without a leading space.
    this.btnTrain.showLabel([cost && BigNumUtils.format(cost.v), i18n(Text.goOn)].filter(Boolean).join(' '), false, cost && ItemConfig.getData(cost.k)?.icon);
  }

  @observer protected updateTime(): void {
    const { ecd } = services.fort.selectTrainCampVo ?? {};
    this.labTime.textFlow = ecd ? tr1(Text.endsIn, clock(ecd)) : tr1(Text.hasEnded);
  }

  @observer protected updateArrows(): void {
    const isRed = (rows: TrainCampRow[]) => rows.some((row) => row.isRed);
    // One camp takes 110 + 10 = 120 of the strip, so five with the gaps between them need 590 of
    // the 605 that show. The two lists returned serve the left and the right arrow, and one red
    // camp in a list is enough to light its arrow.
    const [before, after] = CommonUtils.computedListRender(this.scrollH, STRIP.camp + GAP.camps, STRIP.width, services.fort.trainCampItemDatas);
    this.#camps.itemList.showArrowRed(Arrow.left, isRed(before));
    this.#camps.itemList.showArrowRed(Arrow.right, isRed(after));
  }

  get #row() {
    return FortConfig.getTrainConfig(services.fort.selectTrainId ?? 0);
  }

  #noteScroll() {
    this.scrollH = this.#camps.itemList.getScrollH();
  }
}

/**
 * A tap on a locked camp brings up a message with its opening condition and name, and the
 * selection stays as it is.
 */
function choose({ config: { id, open, name }, state }: TrainCampRow) {
  if (state === LOCK) ToastUtils.showTipsDownToUp(i18n(Text.openFrom, open) + name);
  else services.fort.setSelectTrainId(id);
}

interface FortTrainCampItemRenderer extends Skins.FortTrainCampItemRendererSkin {}

class FortTrainCampItemRenderer extends ListRow<TrainCampRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.taps = 'tab';
    // The mask gets the same picture as the frame in dataChanged, so the lock's cover keeps to the
    // frame's shape.
    this.rectLock.mask = this.imgLockMask;
    this.addComponent(Reddot).listener = () => this.data?.isRed;
  }

  protected override dataChanged(): void {
    const { config: { name, quality, campshow }, state, isSelect } = this.data;
    Object.assign(this.labName, { text: name, textColor: ColorUtils.getHexColorByQuality(quality) });
    this.imgBuild.source = campshow;
    this.imgFrame.source = this.imgLockMask.source = ItemUtils.getFrameByQuality(quality);
    // Idle and finished camps carry a badge; the source set for other states doesn't matter
    // because the image is hidden.
    this.imgState.visible = state === IDLE || state === FINISH;
    this.imgState.source = state === FINISH ? 'ys_fonts_js_png' : 'ys_fonts_hx_png';
    this.grpLock.visible = state === LOCK;
    this.imgSelect.visible = isSelect;
    // The listener reads the row's data, so the dot must be worked out again when that data
    // changes.
    this.getComponent(Reddot)?.redUpdate();
  }
}

interface FortTrainHeroItemRenderer extends Skins.FortTrainHeroItemRendererSkin {}

/** A hero whom the camp can train. */
class FortTrainHeroItemRenderer extends ListRow<TrainHeroRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnTrain.onclick = () => {
      // Used-up trainings are reported before a busy camp; with neither in the way the mode popup
      // opens and stores the hero's id as selected.
      if (!this.data.isHasTrain) return ToastUtils.show(Text.usedUp);
      return services.fort.selectTrainCampVo?.hid ? ToastUtils.show(Text.isBusy) : openView('FortTrainModePopView', this.data.tid);
    };
  }

  protected override dataChanged(): void {
    const { tid, heroVo, isHasTrain, isFight, isMaxStar, hasCount, costCount } = this.data;
    const isOwned = heroVo !== undefined;
    this.icon.data = campHero(tid, 0.9);
    this.labNull.visible = !isOwned;
    this.btnTrain.visible = this.labFragment.visible = isOwned;
    // Greying is a hint; the tap handler itself turns away a hero with no training left.
    UIUtils.setGrayFilter(this.btnTrain, !isHasTrain);
    this.imgFight.visible = isFight;
    this.labFragment.textFlow = isMaxStar ? tr1(Text.topStar) : tr1(Text.fragments, hasCount, costCount);
  }
}
