import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { RESIZED } from '../../engine/events.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observable } from 'mobx';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { WorkType } from '../../inventory/workshop/WorkConst.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { firstFor } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { getLevelAttrs, getStepAttrs, showAttrs } from './attributes.ts';
import { getLevelLimit } from './costs.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { type HeroArmsHeroItem, heroStrip } from './HeroArmsHeroItem.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import { HeroArmsViewModel, MainTab, Position } from './HeroArmsViewModel.ts';
import { HeroArmsShowItem, HeroArmsSkillItem } from './slots.ts';

const MARKS = 98;
const RESET = 106;
const SHOP = { route: 20008, system: 9001 };
const Text = { noMarks: 7569, reset: 1463, grow: 225, wear: 894, level: 7545, markLevel: 7546, line: 212 } as const;
const MARK = { size: 42, gap: 11 };
/** Where the main button stands: beside the reset, or alone. */
const BUTTON_AT = { beside: 389, alone: 295 };
const TAB_IMAGES = {
  [Position.assault]: ['wzjm_btn_jgx_png', 'wzjm_btn_jgxxz_png'], [Position.defence]: ['wzjm_btn_fyx_png', 'wzjm_btn_fyxxz_png'],
} as const;

type Point = readonly [x: number, y: number];
const MOST_TALENTS = 6;
/** Where talents stand around the arm, by their number. */
const AROUND: Readonly<Record<number, readonly Point[]>> = {
  3: [[305, 485], [487, 758], [126, 758]],
  4: [[153, 527], [462, 531], [462, 824], [153, 824]],
  5: [[305, 485], [505, 653], [458, 824], [154, 824], [103, 653]],
};
const AROUND_OTHERS: readonly Point[] = [[153, 531], [460, 531], [519, 677], [459, 824], [153, 824], [92, 677]];

/** It shrinks a little under the finger. */
const pressable = (group: Group, trigger: () => unknown) => Object.assign(group.addComponent(Click), { trigger, clickEffectOn: true });

export interface HeroArmsView extends Skins.HeroArmsViewSkin {}

/** What a hero wears in each of his two positions. */
@UIDef(['skins.HeroArmsViewSkin', 'skins.HeroArmsHeroItemSkin', 'skins.HeroArmsSkillItemSkin', 'skins.HeroArmsShowItemSkin'])
export class HeroArmsView extends Fragment {
  /** The position that the page shows. */
  @observable accessor curIndex: number = Position.assault;
  readonly #model = HeroArmsViewModel.getInst();
  readonly #figure = new HeroFigure();
  #heroes!: ListBind<HeroArmsHeroItem>;
  #marks!: ListBind<HeroArmsSkillItem>;
  #talents: HeroArmsShowItem[] = [];

  override onCreateView(): void {
    const model = this.#model;
    this.markTipsTxt.text = i18n(Text.noMarks);
    this.resetBtn.label = i18n(Text.reset);
    this.btn.onclick = () => (this.#arm ? model.openMainUpView(this.curIndex) : openView('HeroArmsPutView', { pos: this.curIndex }));
    this.resetBtn.onclick = () => model.heroArmsReset(this.#uid);
    pressable(this.workBtn, () => services.work.jumpToView(WorkType.WORK_HEROARMS));
    pressable(this.shopBtn, () => route(SHOP.route, { sysId: SHOP.system }));
    this.bookBtn.onclick = () => model.jumpToView(model.btnTabDatas.findIndex(({ id }) => id === MainTab.handbook));
    this.btn.addComponent(Reddot).listener = () => model.canGrow(model.hid, this.curIndex);
    for (const [group, position] of [[this.pageOneGrp, Position.assault], [this.pageTwoGrp, Position.defence]] as const) {
      pressable(group, () => (this.curIndex = position));
      group.addComponent(Reddot).listener = () => model.canGrow(model.hid, position);
    }
    this.figureGrp.addChild(this.#figure);
    this.figureGrp.on(RESIZED, () => this.#figure.fit(this.figureGrp));
    this.#heroes = heroStrip(this.heroGrp);
    this.#marks = this.markSkillGrp.addComponent(ListBind).initialize({
      render: HeroArmsSkillItem, renderSkin: 'skins.HeroArmsSkillItemSkin', layout: new HorizontalLayout({ gap: MARK.gap }),
    });
    this.#talents = Array.from({ length: MOST_TALENTS }, () =>
      this.itemGrp.addChild(Object.assign(new HeroArmsShowItem(), { skinName: 'skins.HeroArmsShowItemSkin', visible: false })));
    super.onCreateView();
  }

  override open(): void {
    this.curIndex = Position.assault;
    const heroes = services.hero.curHasHeroList;
    const hero = user.hero.raisedOf(heroes);
    this.#model.setHeroId(hero?.id ?? 0);
    this.#heroes.setListData(heroes).startAt(firstFor(heroes.indexOf(hero!)));
    this.updateBtn();
    this.updateTab();
    this.updateView();
  }

  @observer protected updateBtn(): void {
    this.resetBtn.visible = this.#arm !== undefined && checkSystemOpenCondition(RESET, false, true);
    this.btn.x = this.resetBtn.visible ? BUTTON_AT.beside : BUTTON_AT.alone;
    this.btn.label = i18n(this.#arm ? Text.grow : Text.wear);
  }

  @observer protected updateTab(): void {
    for (const [image, lamp, position] of [
      [this.pageOneImg, this.pageOneIcon, Position.assault], [this.pageTwoImg, this.pageTwoIcon, Position.defence],
    ] as const) {
      image.source = TAB_IMAGES[position][Number(this.curIndex === position)];
      const worn = this.#model.getDataVoByUid(this.#model.getHeroArmsUidByKey(this.#model.hid, position));
      lamp.source = this.#model.getSmallIconSource(worn ? HeroArmsConfig.heroArmsVo(worn.tid)!.quality : 0);
    }
  }

  @observer protected updateView(): void {
    const arm = this.#arm;
    this.noneGrp.visible = !arm;
    this.sourceGrp.visible = !this.#model.canOnePut(this.#model.hid, this.curIndex);
    this.hasGrp.visible = arm !== undefined;
    if (!arm) {
      this.#figure.show(user.hero.getHero(this.#model.hid)?.skin);
      return;
    }
    const { tid, lv = 0, step = 0 } = arm;
    const { name, quality, showicon } = HeroArmsConfig.heroArmsVo(tid)!;
    ColorUtils.setTextColorByQuality(this.nameTxt, name, quality);
    this.stepTxt.text = `+${step}`;
    this.lvTxt.text = i18n(Text.level, lv, getLevelLimit(step));
    this.icon.source = showicon;
    this.bgImg.source = this.#model.getIconSource(quality);
    showAttrs([this.lvAttrTxt1, this.lvAttrTxt2], getLevelAttrs(tid, lv), TextColor._WHITE);
    showAttrs([this.stepAttrTxt1, this.stepAttrTxt2], getStepAttrs(tid, step), TextColor._WHITE);
    this.#drawMarks(arm, quality);
    this.#drawTalents(this.#model.getTalentShowList(tid, step));
  }

  #drawMarks({ mlv = 0 }: HeroArmsRecord, quality: number) {
    const model = this.#model;
    const isOpen = checkSystemOpenCondition(MARKS, false);
    const hasMarks = isOpen && model.getHasMark(quality);
    this.markEmptyGrp.visible = this.markImg.visible = isOpen;
    this.markHasGrp.visible = this.markSkillGrp.visible = hasMarks;
    this.markNoneGrp.visible = isOpen && !hasMarks;
    this.markTxt.text = hasMarks ? i18n(Text.markLevel, mlv, model.getMarkMaxLevel(quality)) : '';
    if (!hasMarks) return;
    const marks = model.getMarkShowList(this.#uid);
    this.markSkillGrp.width = marks.length * (MARK.size + MARK.gap) - MARK.gap;
    this.#marks.setListData(marks);
    const names = model.getAttrMarkDesc(mlv);
    const pairs = model.getAttrMark(mlv);
    [this.markAttrTxt1, this.markAttrTxt2].forEach((label, line) => {
      const pair = pairs.at(line);
      label.textFlow = pair
        ? model.getAttrTextFlow(pair.k, i18n(names[line]), pair.v, TextColor._WHITE) : tr1(Text.line, i18n(names[line]), TextColor._WHITE, 0);
    });
  }

  #drawTalents(talents: ReturnType<HeroArmsViewModel['getTalentShowList']>) {
    const points = AROUND[talents.length] ?? AROUND_OTHERS;
    this.#talents.forEach((item, place) => {
      const talent = talents.at(place);
      item.visible = talent !== undefined;
      if (!talent) return;
      [item.x, item.y] = points[place];
      item.data = talent;
    });
  }

  get #uid() {
    return this.#model.getHeroArmsUidByKey(this.#model.hid, this.curIndex);
  }

  get #arm() {
    return this.#model.getDataVoByUid(this.#uid);
  }
}
