/*
 * Shows an arm in a pop-up: name, description and total attributes at the top, and below them a
 * list of three sections for its level, its step and its talents. `open` takes the arm as a
 * record, so it need not belong to the player, and hands the same record to each section. The
 * sections share one row class, which picks its content by `type`, and the talents are a list of
 * their own within the last of them.
 */
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { getAttrName, shownAttr } from '../../core/values/getAttrStr.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { getAttrTotal, getLevelAttrs, getStepAttrs, showAttrs } from './attributes.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import { HeroArmsViewModel } from './HeroArmsViewModel.ts';
import type { HeroArmsIconData } from './marks.ts';

interface HeroArmsInfoSection {
  type: number;
  vo: HeroArmsRecord;
}

/**
 * Besides naming the sections, the order here is the order on the page, because `open` makes a row
 * from each value in turn.
 */
const Section = { level: 1, step: 2, talents: 3 } as const;
const Text = {
  line: 2035, level: 882, levelAttributes: 883, byLevel: 7533, step: 7535, stepAttributes: 7531, byStep: 7534, unlocks: 7536, talent: 212,
} as const;
const TITLES: Readonly<Record<number, string>> = {
  [Section.level]: 'tj_fonts_djsx_png', [Section.step]: 'yxwz_fonts_jjsx1_png', [Section.talents]: 'tj_fonts_zbtz_png',
};
const COLOUR = TextColor._YELLOW_LIGHT;
const UNLOCKED = '#52dc73';
const LIST_BOTTOM = { aboveButton: 104, alone: 22 };
/**
 * `section` is the background of the level and step rows; the talents' background grows with their
 * number, but never below `leastTalents`.
 */
const HEIGHT = { section: 135, talent: 100, gap: 20, margin: 10, leastTalents: 465 };

/** "攻击+40  生命+400" */
const gains = (pairs: readonly KeyValue[]) => pairs.map(({ k, v }) => `${getAttrName(shownAttr(k))}+${v}`);

export interface HeroArmsInfoView extends Skins.HeroArmsInfoViewSkin {}

/** Everything about an arm: one's own, one that somebody shares, or a new one. */
@UIDef(['skins.HeroArmsInfoViewSkin', 'skins.HeroArmsInfoItemSkin', 'skins.HeroArmsTalentItemSkin'], 'UI_Popup_Top')
export class HeroArmsInfoView extends PopupView {
  readonly #model = HeroArmsViewModel.getInst();
  #list!: ListBind<HeroArmsInfoItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: HeroArmsInfoItem, renderSkin: 'skins.HeroArmsInfoItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open({ from, uid, equipVo: vo }: { from: string; uid: number | string; equipVo: HeroArmsRecord }): void {
    super.open();
    // Sharing is offered only when the pop-up was opened from the bag and the uid is one of the
    // player's own arms; a shared or new one has no button.
    this.showBtn.visible = from === GameEvent.FROM_BAG && this.#model.getDataVoByUid(uid) !== undefined;
    // Without the button the list reaches further down.
    this.itemGrp.bottom = this.showBtn.visible ? LIST_BOTTOM.aboveButton : LIST_BOTTOM.alone;
    this.showBtn.onclick = () => this.#model.heroArmsShare(uid);
    // A record may leave out level and step, as for a new arm; both then count as 0.
    const { tid, lv = 0, step = 0 } = vo;
    const row = HeroArmsConfig.heroArmsVo(tid)!;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.descTxt.textFlow = tr2(row.description);
    this.icon.updatData({ itemData: row as ItemRow, isClick: false, extra: { lv, break: step } });
    showAttrs([this.attrTxt1, this.attrTxt2, this.attrTxt3, this.attrTxt4], getAttrTotal(tid, lv, step), COLOUR);
    // Scrolled back, so that an arm begins with its level wherever the list stood before.
    this.#list.setListData(Object.values(Section).map((type): HeroArmsInfoSection => ({ type, vo }))).itemList.scrollToTop();
  }
}

interface HeroArmsInfoItem extends Skins.HeroArmsInfoItemSkin {}

/** Levels, steps or talents of the arm. */
class HeroArmsInfoItem extends ListRow<HeroArmsInfoSection | undefined> {
  #talents!: ListBind<HeroArmsTalentItem>;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#talents = this.talentGrp.addComponent(ListBind).initialize({
      render: HeroArmsTalentItem, renderSkin: 'skins.HeroArmsTalentItemSkin', layout: new VerticalLayout({ gap: HEIGHT.gap }),
    });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { type, vo: { tid, lv = 0, step = 0 } } = this.data;
    const { upgradeattr, advanceattr } = HeroArmsConfig.heroArmsVo(tid)!;
    this.titleImg.source = TITLES[type];
    // A row may have shown another section before, so its texts, talents and heights are reset
    // first, and each branch sets only what it needs.
    for (const label of [this.lvTxt, this.attrTxt, this.addTxt]) label.text = '';
    this.talentGrp.visible = type === Section.talents;
    this.talentGrp.height = 0;
    this.bg.height = HEIGHT.section;
    if (type === Section.level) {
      this.lvTxt.textFlow = tr1(Text.line, i18n(Text.level), COLOUR, lv);
      this.#showGains(i18n(Text.levelAttributes), getLevelAttrs(tid, lv), Text.byLevel, upgradeattr);
    } else if (type === Section.step) {
      this.lvTxt.textFlow = tr1(Text.step, COLOUR, `+${step}`);
      this.#showGains(`${i18n(Text.stepAttributes)}：`, getStepAttrs(tid, step), Text.byStep, advanceattr);
    } else {
      const talents = HeroArmsViewModel.getInst().getTalentShowList(tid, step);
      // No gap follows the last talent: three take 3 * 120 - 20 = 340, and with none the -20 is
      // raised to 0. The background then is 465 for three (340 + 10 is less), and 470 for four.
      this.talentGrp.height = Math.max(0, talents.length * (HEIGHT.talent + HEIGHT.gap) - HEIGHT.gap);
      this.bg.height = Math.max(HEIGHT.leastTalents, this.talentGrp.height + HEIGHT.margin);
      this.#talents.setListData(talents);
    }
  }

  /**
   * Writes the present gains and, beneath them, what one more level or step adds. `each` is the
   * text id of that second line, and `growth` is the table's text of pairs, still to be parsed.
   */
  #showGains(title: string, pairs: readonly KeyValue[], each: number, growth: string) {
    this.attrTxt.textFlow = tr1(Text.line, title, COLOUR, gains(pairs).map((gain) => `${gain}  `).join(''));
    this.addTxt.textFlow = tr1(each, COLOUR, gains(keyValues.toPairList(growth)).join('  '));
  }
}

interface HeroArmsTalentItem extends Skins.HeroArmsTalentItemSkin {}

class HeroArmsTalentItem extends ListRow<HeroArmsIconData | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { icon, bgIcon, isGray, pair } = this.data;
    // Locked talents keep the common colour, and only unlocked ones stand out.
    const colour = isGray ? COLOUR : UNLOCKED;
    // In `pair`, `k` is the step that unlocks the talent and `v` is its id in the talent table.
    const talent = HeroArmsConfig.heroArmsTalentVo(pair!.v);
    this.stepTxt.textFlow = tr1(Text.unlocks, colour, pair!.k);
    this.descTxt.textFlow = tr1(Text.talent, talent?.name, colour, talent?.desc);
    this.icon.source = icon || undefined;
    this.bg.source = bgIcon || undefined;
  }
}
