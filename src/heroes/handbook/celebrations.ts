/*
 * Tells the player what an activation or a raise has brought, in views that are filled once on
 * opening. The hero view takes its subject from services.illustrate.curId and the player's stored
 * grade, so both must be up to date before it opens. On closing it passes on to the view for a
 * reached target if the service's isOpenAttrPop flag is set. The combination view instead gets its
 * subject as an argument and closes itself when that leads to no level.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ClosingView } from '../../ui/views/ClosingView.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';
import { attrLines, IllustrateUtils } from './IllustrateUtils.ts';

const Text = { reached: 729, ofCombination: 735, activated: 750, value: 751, ofGrade: 752, ofTier: 754, raised: 755 } as const;
const SECONDS = 5;
/**
 * Places one effect beside each attribute line: step is the distance between lines, top the offset
 * of the first.
 */
const SHINE = { name: 'tjsj_mc_sgtx', step: 40, top: -70 };
const MEMBER_SCALE = 1.1;

export interface IllustrateActiveShowView extends Skins.IllustrateActiveShowSkin {}

/** A hero's page has been opened or raised. */
@UIDef('skins.IllustrateActiveShowSkin', 'UI_Popup_Top')
export class IllustrateActiveShowView extends ClosingView {
  protected override readonly seconds = SECONDS;
  #shines: MCComponent[] = [];

  override open(isRaised = false): void {
    super.open();
    const { curId } = services.illustrate;
    const { name, quality } = HeroConfig.getHeroBaseConfig(curId);
    // The stored grade is already the new one here, so the value and attributes shown are those
    // after the change. Without a stored grade, 1 is looked up.
    const row = IllustrateConfig.getGradeConfig(user.illustrate.hb.get(curId) ?? 1);
    const attrs = IllustrateConfig.heroGradeAttrMap.get(curId)?.get(row?.level ?? 1) ?? [];
    this.imgTitle.source = isRaised ? 'qbs_fonts_tjsj_png' : 'qbs_fonts_tjjh_png';
    this.labValue.text = i18n(Text.value, row?.valueawards ?? 0);
    this.labName.textFlow = tr1(isRaised ? Text.raised : Text.activated, ColorUtils.getHtmlColorByQuality(quality), name);
    this.labAttr.textFlow = tr2(attrLines(attrs, Text.ofGrade).join('\n'));
    // The view can be opened again before it is destroyed, so the clips of the last opening go
    // back first; otherwise they would pile up over the new ones.
    this.#release();
    this.#shines = attrs.map((_, line) => {
      const shine = MCComponent.obtain(SHINE.name, 1);
      // The third line, with index 2, gets y = 40 * 2 - 70 = 10.
      this.grpEffect.addChild(Object.assign(shine.movieClip, { x: 0, y: SHINE.step * line + SHINE.top }));
      return shine;
    });
  }

  /** A value that was reached with it is told next. */
  override closeWidget(): void {
    super.closeWidget();
    const { illustrate } = services;
    // Opened only now so that the two celebrations follow each other instead of overlapping. The
    // call is not awaited, so closing does not wait for the view to load.
    if (illustrate.isOpenAttrPop) void openView('IllustrateActiveAttrPopView');
    // Cleared on closing, so that a later celebration without a new target does not tell the old
    // one again.
    illustrate.isOpenAttrPop = false;
  }

  override destroy(): void {
    // The clips were obtained from MCComponent and must go back to it before the view itself is
    // torn down.
    this.#release();
    super.destroy();
  }

  #release() {
    // splice(0) empties the field while handing over its clips, so a second call finds none and no
    // clip is released twice.
    for (const shine of this.#shines.splice(0)) MCComponent.release(shine);
  }
}

export interface IllustrateActiveAttrPopView extends Skins.IllustrateActiveAttrPopSkin {}

/** The handbook's value has reached a target. */
@UIDef('skins.IllustrateActiveAttrPopSkin', 'UI_Popup_Top')
export class IllustrateActiveAttrPopView extends ClosingView {
  protected override readonly seconds = SECONDS;

  override open(): void {
    super.open();
    // The index is worked out from the present value, so the highest target reached is told, even
    // if one step passed several. Each index needs an entry in the map.
    const { data } = IllustrateConfig.targetPlusDataMap.get(IllustrateUtils.getTargetIndexByValue(user.illustrate.rv))!;
    this.labValue.text = i18n(Text.reached, data.valuetarget);
    this.labAttr.textFlow = tr2(attrLines(keyValues.toPairList(data.attrawards), Text.ofTier).join('\n\n'));
  }
}

export interface IllustrateCombineResultPopView extends Skins.IllustrateCombineResultPopSkin {}

/** A combination has been activated or raised. */
@UIDef('skins.IllustrateCombineResultPopSkin', 'UI_Popup_Top')
export class IllustrateCombineResultPopView extends UIView {
  #heroes!: ListBind<ItemIconView>;

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere();
    this.closesBy(this.btnOk);
    this.#heroes = this.grpHeros.addComponent(ListBind).initialize({
      render: ItemIconView, renderSkin: 'skins.ItemRendererSkin', arrowShow: false, layout: new HorizontalLayout({ gap: 16, alignH: 'center' }),
    });
  }

  override open(raised?: KeyValue): void {
    super.open();
    // k is the combination's id and v its new level. The test is on the object, not on v, because
    // level 0 is a real level.
    const level = raised && services.illustrate.levelOf(raised.k, raised.v);
    if (!level) {
      // Without a level there is nothing to tell, so the view goes away at once and its labels
      // stay untouched.
      this.closeWidget();
      return;
    }
    // Combinations start at level 0, so v = 0 means just activated and v = 1 or more means raised.
    this.imgTitle.source = raised.v ? 'tj_fonts_sjvg_png' : 'tj_fonts_jhcg_png';
    this.labName.text = level.name;
    this.#heroes.setListData(level.heroIds.map((id) => (
      { itemData: HeroConfig.getHeroBaseConfig(id), isBottom: true, scale: MEMBER_SCALE, extra: { uid: id } })));
    this.labAttr.textFlow = tr2(attrLines(level.attrs, Text.ofCombination).join('\n'));
  }
}
