import { DiscountHost } from '../../activities/discounts/DiscountHost.ts';
import { HeldBack } from '../../activities/framework/HeldBack.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { beginDraw, endDraw } from '../../core/attention.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { drawsBy } from '../../ui/events/drawsBy.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { DiscountCostItem } from '../../ui/popups/DiscountCostItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import type { StudyReply } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';

const Text = { modules: 8000, bought: 8031, studies: 8032, about: 8033, skip: 7108, free: 8051, freeIn: 8053, camp: 511 } as const;
const DISCOUNT = 10030;
const TIME_WITH_DAYS = 7;
const PRICE = { size: 22, colour: 0xe4e4e4, enough: 0x61e781, lacking: 0xf33737 };
/** How large the laboratory is below the bar of a discount event, and the height of its picture: taller screens give it more room. */
const WithBar = { scale: 0.76, from: 1280, height: 655 } as const;
/** The heights of what costs either. */
const ROW = { tickets: 112, diamonds: 206 } as const;
const ABOUT = { alone: 206, besideCamp: 282 } as const;
const ANIMATION = 'jx_db_dh';

const bought = ({ k, v }: KeyValue) => i18n(Text.bought, BigNumUtils.format(v), ItemConfig.getData(k)?.name);

export interface ModuleStudyView extends Skins.ModuleStudySkin {}

/** Modules are won by study, one or ten at a time. */
@UIDef(['skins.ModuleStudySkin', 'skins.DiscountCostItemSkin'])
export class ModuleStudyView extends Fragment {
  readonly #model = HeroModuleViewModel.getInst();
  readonly #discount = new DiscountHost(DISCOUNT, i18n(Text.modules), () => this.#arrange());
  #prices: DiscountCostItem[] = [];
  #animation: SpineAnimator | undefined;
  /** What studies have brought, until the machines have run. */
  readonly #won = new HeldBack<StudyReply>((replies, isHere) => {
    for (const reply of replies) this.#model.showWon(reply, isHere);
  });

  override onCreateView(): void {
    this.btnCheckCamp.label = i18n(Text.camp);
    this.btnCheckCamp.onclick = () => openView('ModuleChooseCampView');
    drawsBy(this.btnOne, () => this.#model.reqStduy(1, this.#discount.isOpen));
    drawsBy(this.btnTen, () => this.#model.reqStduy(10, this.#discount.isOpen));
    this.imgSelDi.addComponent(Click).trigger = () => {
      this.#model.setIsSkinStduyEff();
      this.imgSel.visible = this.#model.isSkinStduyEff;
    };
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.MODULE_STUDY, this.#play, this);
    this.#discount.open(this.discountGrp);
    this.labTenCost.text = bought(HeroModuleConfig.getCountryMoney());
    this.labTenGift.text = i18n(Text.studies, 10);
    this.labDes.text = i18n(Text.about);
    this.labSkin.text = i18n(Text.skip);
    this.#model.setStudyIngState(false);
    this.imgSel.visible = this.#model.isSkinStduyEff;
    this.imgBg.source = 'mz_img_yjs_png';
    this.#prices = [this.oneCostGrp, this.tenCostGrp].map((group) => group.addChild(new DiscountCostItem()));
    this.#arrange();
    this.showCamp();
    // a study begins at once
    void Rorizedova.pushDBtoFactory(ANIMATION);
  }

  override close(): void {
    this.#discount.close();
    EventMgr.inst.remove(GameEvent.MODULE_STUDY, this.#play, this);
    this.#endAnimation();
    for (const price of this.#prices.splice(0)) price.removeSelf();
  }

  @observer protected showTime(): void {
    const { nextStudyRemaT = 0 } = user.heroModule;
    const isFree = nextStudyRemaT < 0;
    this.labOneCost.text = isFree ? '' : bought(HeroModuleConfig.getNormalMoney());
    this.labOneGift.text = isFree ? '' : i18n(Text.studies, 1);
    this.labCenter.text = isFree ? i18n(Text.free) : '';
    this.oneCostGrp.visible = !isFree;
    this.btnOne.taps = isFree ? 'claim' : 'once';
    this.skinState = isFree ? 'free' : 'costs';
    if (!isFree) this.labCd.text = i18n(Text.freeIn, DateUtils.formatByType(nextStudyRemaT * 1000, TIME_WITH_DAYS));
  }

  @observer protected showPrices(): void {
    const items = [HeroModuleConfig.getDrawItemOneCost(), HeroModuleConfig.getDrawItemTenCost()].map(({ k }) => k);
    [1, 10].forEach((count, place) => {
      const cost = this.#model.getCurCostByNum(count);
      const widget = this.#prices[place] as DiscountCostItem | undefined;
      const takesTickets = items.includes(cost.k);
      (place ? this.grpTen : this.grpOne).y = takesTickets || (!place && this.#model.hasFreeStudyRed) ? ROW.tickets : ROW.diamonds;
      if (!this.#discount.isOpen || takesTickets) {
        widget?.updateData(cost, PRICE.size, PRICE.colour, undefined, undefined, undefined, true);
        return;
      }
      const colour = ItemUtils.isEnough(cost.k, cost.v) ? PRICE.enough : PRICE.lacking;
      widget?.updateData(cost, PRICE.size, colour, undefined, undefined, this.#model.getCurCostByNum(count, true));
    });
  }

  @observer protected showCamp(): void {
    const { curStudyCamp } = user.heroModule;
    this.imgCamp1.source = this.imgCamp2.source = HeroConst.campBigSource[curStudyCamp ?? 0];
    this.labDes.x = curStudyCamp ? ABOUT.besideCamp : ABOUT.alone;
  }

  /** The bar of a discount event takes some of the laboratory's room. */
  #arrange() {
    const more = Math.max(0, App.StageUtils.getHeight() - App.StageUtils.above - WithBar.from);
    this.grpStage.scaleX = this.grpStage.scaleY = this.#discount.isOpen ? Math.min(1, WithBar.scale + more / WithBar.height) : 1;
    this.showPrices();
  }

  #play({ data }: { data?: unknown }) {
    beginDraw(this);
    this.#won.add(data as StudyReply);
    this.#model.setStudyIngState(true);
    this.imgBg.source = 'mz_img_yjs1_png';
    const animation = (this.#animation = this.grpDragon.addChild(Rorizedova.createArmature(ANIMATION)));
    animation.after(() => this.#end());
    animation.play('idle');
    // without its pictures it would never end
    void Rorizedova.pushDBtoFactory(ANIMATION).then(() => {
      if (!Rorizedova.isLoaded(ANIMATION) && this.#animation === animation) this.#end();
    });
  }

  #end() {
    this.#endAnimation();
    this.imgBg.source = 'mz_img_yjs_png';
    this.#model.setStudyIngState(false);
    this.#won.release();
  }

  #endAnimation() {
    endDraw(this);
    this.#animation?.clear();
    this.#animation?.stop();
    HeroUtils.removeHeroAnimator(this.#animation);
    this.#animation = undefined;
  }
}
