/*
 * Shows a strip of heroes, the figure of the chosen one, its two command slots and the bonus that
 * both slots earn together. The chosen hero id lives in the shared view model: a tap in the strip
 * sets it there, and the observers redraw figure, strip, slots and bonus from it. The slots
 * receive no data but look up hero and position themselves. Buttons lead on to raising, starring,
 * exchanging or composing commands, and the slot position is stored in the model before the page
 * that fills it opens.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import { WorkType } from '../../inventory/workshop/WorkConst.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { ARROWS_BESIDE, firstFor } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { linesOf, showAttributes } from './attributeLines.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployPage, DeployPos, DeployQualityConst, DeployUpType } from './deployKinds.ts';
import { DeploySkillItem } from './DeploySkillItem.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { help: 1659, tips: 1658, info: 1657, level: 237, up: 28, star: 202, change: 1652 } as const;
const Route = { shop: 3909, welfare: 3602 } as const;
const WELFARE = 53;
const STARS = { places: 5, scale: 0.75 };

export interface DeployMainView extends Skins.DeployMainViewSkin {}

/** The heroes with the two commands that each carries out. */
@UIDef(['skins.DeployMainViewSkin', 'skins.DeployMainItemSkin', 'skins.DeploySkillItemSkin', 'skins.DeployHeroItemSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Main_Top')
export class DeployMainView extends UIView {
  readonly mainItem1 = new DeployMainItem(DeployPos.DEPLOY_POS1);
  readonly mainItem2 = new DeployMainItem(DeployPos.DEPLOY_POS2);
  readonly skillItem = new DeploySkillItem();
  readonly starItem = new HeroStarItemRenderer();
  readonly #model = DeployViewModel.getInst();
  readonly #figure = new HeroFigure();
  readonly #starLayout = new HorizontalLayout({ gap: 0 });
  #strip!: ListBind<DeployHeroItem>;
  /** As they stood when the window opened: what the player does here must not shuffle them. */
  #heroes: readonly HeroVo[] = [];
  #ball: MCComponent | undefined;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    this.tipsTxt.textFlow = tr2(i18n(Text.tips));
    this.infoTxt.textFlow = tr2(i18n(Text.info));
    for (const part of [this.infoTxt, this.clickGrp]) part.addComponent(Click).trigger = () => openView('DeployQualityView');
    this.btnWork.addComponent(Click).trigger = () => services.work.jumpToView(WorkType.WORK_DEPLOY);
    this.btnWork.addComponent(Reddot).listener = () => services.work.isShowRed;
    this.btnShop.addComponent(Click).trigger = () => route(Route.shop);
    this.btnActivity.addComponent(Click).trigger = () => route(Route.welfare);
    this.btnCompose.onclick = () => this.#model.jumpToView(DeployPage.DEPLOY_PAGE2);
    this.btnCompose.addComponent(Reddot).listener = () => this.#model.canCompose;
    this.#strip = this.btnGrp.addComponent(ListBind).initialize({
      render: DeployHeroItem, renderSkin: 'skins.DeployHeroItemSkin', ...ARROWS_BESIDE, layout: new HorizontalLayout({ gap: 0 }),
    });
    this.heroGrp.addChild(this.#figure);
    this.skillGrp.addChild(this.skillItem);
    this.starGrp.addChild(this.starItem);
    this.itemGrp1.addChild(this.mainItem1);
    this.itemGrp2.addChild(this.mainItem2);
  }

  override open(): void {
    super.open();
    this.btnActivity.visible = this.btnActivity.inLayout = checkSystemOpenCondition(WELFARE, false);
    // the taller the screen, the larger the hero
    this.layoutNow();
    // Measured only after layoutNow, so that the group has its size for the current screen.
    this.#figure.fit(this.heroGrp);
    // Taken before setHeroId: this field is not observable, so a later change to it alone would
    // not redraw the strip.
    this.#heroes = services.hero.curHasHeroList;
    // 0 stands for no hero, which #fill tests before it opens a page.
    this.#model.setHeroId(user.hero.raisedOf(this.#heroes)?.id ?? 0);
  }

  override close(): void {
    super.close();
    this.#endBall();
  }

  /**
   * Kept apart from updateView, so that a change to the commands does not show the figure anew.
   */
  @observer protected updateHero(): void {
    this.#figure.show(user.hero.getHero(this.#model.hid)?.skin);
  }

  @observer protected updateView(): void {
    const { hid } = this.#model;
    // The list gets a copy, so nothing it does to its array can reorder the kept heroes.
    this.#strip.setListData([...this.#heroes]).startAt(firstFor(this.#heroes.findIndex(({ id }) => id === hid)));
    // The value carries nothing; the assignment is the signal on which each slot reads the model
    // again.
    this.mainItem1.data = this.mainItem2.data = undefined;
    this.#showBonus(hid);
  }

  /** What the two commands give together. */
  #showBonus(hero: number) {
    // A quality without a row means no bonus: the placeholder image shows and the bonus parts
    // hide.
    const { quality, star, baseVo } = this.#model.getHeroQualityAdd(hero);
    const row = DeployConfig.getQualityBaseVo(quality);
    const lines = [this.qualityDescTxt1, this.qualityDescTxt2, this.qualityDescTxt3, this.qualityDescTxt4];
    this.noneImg.visible = !row;
    for (const part of [this.infoTxt, this.effectGrp, this.starGrp, this.skillGrp, this.clickGrp]) part.visible = Boolean(row);
    // The labels are emptied first, because there may be fewer lines than labels: with two lines,
    // the third and fourth would otherwise keep the last hero's text.
    for (const label of [this.qualityTxt, ...lines]) label.text = '';
    // Done before the early return, so that a hero without a bonus does not keep the previous
    // hero's clip, and one with a bonus does not get a second clip on top.
    this.#endBall();
    if (!row) return;
    ColorUtils.setTextColorByQuality(this.qualityTxt, row.name, row.id);
    this.starItem.updateStar(star, STARS.places, STARS.scale, this.#starLayout);
    this.skillItem.data = { itemData: baseVo! };
    // Cut to the number of labels, since a fifth line would have no label to go to.
    this.#model.getCurQualityDesc(row.id, star).slice(0, lines.length).forEach((flow, index) => {
      lines[index].textFlow = flow;
    });
    // A quality may have no clip; #ball then stays undefined.
    const clip = DeployQualityConst.ballEffMcSource[quality];
    if (clip) this.effectGrp.addChild((this.#ball = MCComponent.obtain(clip, -1)).movieClip);
  }

  /**
   * Gives the clip back and forgets it, so that close after a redraw cannot release the same one
   * twice.
   */
  #endBall() {
    MCComponent.release(this.#ball);
    this.#ball = undefined;
  }
}

interface DeployHeroItem extends Skins.DeployHeroItemSkin {}

class DeployHeroItem extends ListRow<HeroVo | undefined> {
  readonly #model = DeployViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.itemGrp.addComponent(Click).trigger = () => this.data && this.#model.setHeroId(this.data.id);
    // Reads the data at the time of asking, because the same row may be given another hero.
    this.redGrp.addComponent(Reddot).listener = () => this.data && this.#model.isHeroRed(this.data);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, lv, star, quality } = this.data;
    this.itemGrp.show({ itemData: ItemConfig.getData(id), isBottom: true, isClick: false, extra: { lv, star, quality } });
    this.selectImg.visible = id === this.#model.hid;
    // The listener does not change with the hero, so the dot is asked anew for the new data.
    this.redGrp.getComponent(Reddot)!.redUpdate();
  }
}

export interface DeployMainItem extends Skins.DeployMainItemSkin {}

/** One of the two slots of the hero who is shown. */
export class DeployMainItem extends ListRow<undefined> {
  uid = 0;
  baseId = 0;
  readonly #model = DeployViewModel.getInst();
  readonly #icon = new DeploySkillItem();
  readonly #stars = new HeroStarItemRenderer();
  readonly #starLayout = new HorizontalLayout({ gap: 0 });

  constructor(readonly slot: number) {
    super();
    this.name = String(slot);
    // The groups and buttons below belong to the skin, so it has to be set before they are used.
    this.skinName = 'skins.DeployMainItemSkin';
    // Index 0 puts the icon behind whatever the skin has in the group.
    this.itemGrp.addChildAt(this.#icon, 0);
    this.starGrp.addChild(this.#stars);
    this.upBtn.label = i18n(Text.up);
    this.starBtn.label = i18n(Text.star);
    this.deployBtn.label = i18n(Text.change);
    // #growth runs at the tap, so the window gets the hero and command shown then, not those at
    // construction.
    this.upBtn.onclick = () => openView('DeployUpView', this.#growth(DeployUpType.DEPLOY_UP1));
    this.starBtn.onclick = () => openView('DeployStarView', this.#growth(DeployUpType.DEPLOY_UP2));
    for (const part of [this.deployBtn, this.fillBtn, this.itemGrp, this.noneAddGrp]) part.addComponent(Click).trigger = () => this.#fill();
    this.upBtn.addComponent(Reddot).listener = () => this.#model.canUpByPos(this.#model.hid, slot);
    this.starBtn.addComponent(Reddot).listener = () => this.#model.canStarByPos(this.#model.hid, slot);
    // No listener yet: dataChanged sets one at each drawing and relies on the component being
    // there.
    for (const part of [this.itemGrp, this.redGrp]) part.addComponent(Reddot);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { hid } = this.#model;
    const worn = this.#model.getCurHeroDataVo(hid, this.slot);
    // 0 marks an empty slot.
    this.uid = worn?.uid ?? 0;
    this.skillGrp.visible = worn !== undefined;
    this.noneGrp.visible = !worn;
    // as it stood when the slot was drawn
    const isRed = this.#model.canCompose || this.#model.canPutOnRedByPos(hid, this.slot);
    for (const part of [this.itemGrp, this.redGrp]) part.getComponent(Reddot)!.listener = () => isRed;
    const row = worn && DeployConfig.getDeployBaseVo(worn.data.tid);
    // An empty slot is done here: its groups and dots are already set, and the rest needs a
    // command.
    if (!row) return;
    // their windows say what is missing
    this.upBtn.isOff = !this.#model.canUpByPos(hid, this.slot);
    this.starBtn.isOff = !this.#model.canStarByPos(hid, this.slot);
    // Both fields are optional in the data; a missing one counts as 0.
    const { lv = 0, star = 0 } = worn.data;
    this.baseId = row.id;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.descTxt.text = this.#model.getCurSkillDesc(row.id, star);
    this.lvTxt.text = i18n(Text.level, lv);
    this.#icon.data = { itemData: row };
    this.#stars.updateStar(star, STARS.places, STARS.scale, this.#starLayout);
    showAttributes(linesOf(this), worn.data, worn.uid);
  }

  #growth(type: number) {
    return { type, uid: this.uid, baseId: this.baseId, hid: this.#model.hid, pos: this.slot };
  }

  #fill() {
    if (!this.#model.hid) return;
    // Stored before the jump, because DeployPutView reads the slot to fill from the model.
    this.#model.setCurPos(this.slot);
    this.#model.jumpToView();
  }
}
