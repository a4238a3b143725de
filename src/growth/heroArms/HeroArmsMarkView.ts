import { i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { observer } from '../../engine/state.ts';
import { markup } from '../../engine/text/markup.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { CostList } from './CostList.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import { GrowthTab, HeroArmsViewModel } from './HeroArmsViewModel.ts';
import { type HeroArmsMarkSkillData, showMark } from './marks.ts';
import { linesOf, placePanels } from './panels.ts';
import { HeroArmsSkillItem } from './slots.ts';

const Text = { raise: 28, help: 7563, nothingToRebuild: 7548, noMarks: 7547, nothingWorn: 7565, line: 212 } as const;
const SLOT = { width: 75, gap: 24 };

export interface HeroArmsMarkView extends Skins.HeroArmsMarkViewSkin {}

/** Marks of the chosen arm: their level, their slots, and the ways to draw them anew. */
@UIDef(['skins.HeroArmsMarkViewSkin', 'skins.HeroArmsMarkAttrItemSkin', 'skins.HeroArmsMarkSkillItemSkin', 'skins.HeroArmsSkillItemSkin', 'skins.HeroPropItemRendererSkin'])
export class HeroArmsMarkView extends Fragment {
  readonly #model = HeroArmsViewModel.getInst();
  #slots!: ListBind<HeroArmsMarkSkillItem>;
  #costs!: CostList;

  override onCreateView(): void {
    const model = this.#model;
    this.oneBtn.label = i18n(Text.raise);
    this.oneBtn.onclick = () => model.heroArmsMarkLvUp(model.curUid, 1);
    this.oneBtn.taps = 'bigStep';
    this.oneBtn.addComponent(Reddot).listener = () => model.canOneMarkUp(model.hid, model.pos, 1);
    this.bookBtn.onclick = () => openView('HeroArmsMarkBookView', { index: 0 });
    this.tipsBtn.onclick = () => CommonUtils.showHelp({ desc: i18n(Text.help) });
    this.buildBtn.onclick = () => {
      if (Object.keys(model.curDataVo?.ams ?? {}).length) return openView('HeroArmsMarkBuildView');
      return ToastUtils.show(Text.nothingToRebuild);
    };
    this.#slots = this.skillGrp.addComponent(ListBind).initialize({
      render: HeroArmsMarkSkillItem, renderSkin: 'skins.HeroArmsMarkSkillItemSkin', layout: new HorizontalLayout({ gap: SLOT.gap }),
    });
    this.#costs = new CostList(this.costGrp);
    super.onCreateView();
  }

  override open(): void {
    this.updateView();
  }

  @observer protected updateView(): void {
    const model = this.#model;
    const arm = model.curDataVo;
    const quality = arm ? HeroArmsConfig.heroArmsVo(arm.tid)!.quality : 0;
    const hasMarks = model.getHasMark(quality);
    const isMax = model.isFullyGrown(GrowthTab.marks);
    placePanels(this, hasMarks, isMax);
    this.limitGrp.visible = !hasMarks;
    this.limitTxt.text = i18n(arm ? Text.noMarks : Text.nothingWorn);
    this.skillGrp.visible = hasMarks;
    this.maxGrp.visible = isMax;
    this.markGrp.visible = hasMarks && !isMax;
    if (!hasMarks) return;
    const slots = model.getMarkSkillShowList(model.curUid);
    this.skillGrp.width = slots.length * (SLOT.width + SLOT.gap) - SLOT.gap;
    this.#slots.setListData(slots);
    this.attrItem1.updateData(arm!, false);
    this.attrItem2.updateData(arm!, true);
    if (isMax) return;
    this.#costs.show(model.getMarkLevelCost(arm!.tid, arm!.mlv ?? 0));
    this.oneBtn.isOff = !model.canOneMarkUp(model.hid, model.pos, 1);
  }
}

export interface HeroArmsMarkAttrItem extends Skins.HeroArmsMarkAttrItemSkin {}

/** What a level of the marks gives. */
export class HeroArmsMarkAttrItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HeroArmsMarkAttrItemSkin';
  }

  updateData({ mlv = 0 }: HeroArmsRecord, isNext: boolean): void {
    const model = HeroArmsViewModel.getInst();
    const level = mlv + Number(isNext);
    this.lvTxt.text = level;
    const pairs = model.getAttrMark(level);
    const names = model.getAttrMarkDesc(level);
    const { labels, arrows } = linesOf(this, names.length);
    labels.forEach((label, line) => {
      const [pair, name] = [pairs.at(line), names.at(line)];
      arrows[line].visible = isNext && pair !== undefined;
      if (pair) label.textFlow = model.getAttrTextFlow(pair.k, i18n(name!), pair.v, TextColor._GRAY);
      else label.textFlow = name ? markup.parse(i18n(Text.line, i18n(name), TextColor._GRAY, 0)) : [];
    });
  }
}

registerSkinClass('HeroArmsMarkAttrItem', HeroArmsMarkAttrItem);

interface HeroArmsMarkSkillItem extends Skins.HeroArmsMarkSkillItemSkin {}

/** A slot with its mark, or the level that opens it. */
class HeroArmsMarkSkillItem extends ListRow<HeroArmsMarkSkillData | undefined> {
  readonly #icon = Object.assign(new HeroArmsSkillItem(), { skinName: 'skins.HeroArmsSkillItemSkin' });

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.skillGrp.addChild(this.#icon);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { text, quality, bgIcon, icon, tid } = this.data;
    ColorUtils.setTextColorByQuality(this.nameTxt, text, quality);
    const mark = tid ? HeroArmsConfig.heroArmsMarkVo(tid) : undefined;
    this.#icon.data = {
      bgIcon: bgIcon ?? ItemUtils.getDeployFrameByQuality(quality), icon, isGray: false, isLock: !mark,
      clickCallBack: mark && (() => showMark(mark)),
    };
  }
}
