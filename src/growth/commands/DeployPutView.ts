/*
 * Lists the player's commands of the chosen qualities as candidates for one slot of one hero, and
 * puts them on or takes them off. Hero and slot come from the view model, not from arguments, so
 * they have to be set before the page opens. Each row first finds out who wears its command; the
 * button's look and the effect of a tap both follow from that and from whether the slot accepts
 * the command.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { linesOf, showAttributes } from './attributeLines.ts';
import { DeployConfig } from './DeployConfig.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployListPage } from './DeployListPage.ts';
import { DeploySkillItem } from './DeploySkillItem.ts';
import { type DeployCommandData, DeployViewModel } from './DeployViewModel.ts';

const Text = {
  level: 1662, change: 303, putOn: 1025, takeOff: 1653, worn: 893, wornBy: 1656, clash: 1663, none: 74014, compose: 74015,
} as const;
const STARS = { places: 5, scale: 0.65 };

export interface DeployPutView extends Skins.DeployPutViewSkin {}

/** What can go into the slot, the best first. */
@UIDef(['skins.DeployPutViewSkin', 'skins.DeployPutItemSkin', 'skins.DeploySkillItemSkin'])
export class DeployPutView extends DeployListPage {
  /**
   * The list is made here because the inherited open scrolls it at once.
   */
  override onCreateView(): void {
    this.list = this.itemGrp.addComponent(ListBind).initialize({
      render: DeployPutItem, renderSkin: 'skins.DeployPutItemSkin', layout: new VerticalLayout({ gap: 3 }), arrowShow: true,
      keepsOrder: true,
    });
    this.hint.show(i18n(Text.none), i18n(Text.compose), () => this.model.jumpToView(DeployPage.DEPLOY_PAGE2));
    super.onCreateView();
  }

  @observer protected updateView(): void {
    const commands = this.model.getViewShowList(DeployPage.DEPLOY_PAGE1, this.qualityList, true);
    this.itemGrp.visible = commands.length > 0;
    this.noneGrp.visible = !commands.length;
    // The uid serves as id, so two commands of the same tid stay distinct rows.
    this.list.setListData(commands.map((command) => ({ ...command, id: command.uid }))).startAt(0, this.qualityList);
  }
}

interface DeployPutItem extends Skins.DeployPutItemSkin {}

class DeployPutItem extends ListRow<DeployCommandData | undefined> {
  /** The hero who wears it; 0: nobody. */
  state = 0;
  readonly #model = DeployViewModel.getInst();
  readonly #icon = new DeploySkillItem();
  readonly #starLayout = new HorizontalLayout({ gap: 0 });

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.itemGrp.addChild(this.#icon);
    this.btn.onclick = () => this.#tapped();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const row = this.data && DeployConfig.getDeployBaseVo(this.data.data.tid);
    if (!row) return;
    const { uid, data } = this.data!;
    const { lv = 0, star = 0 } = data;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.lvTxt.text = i18n(Text.level, lv);
    this.descTxt.text = this.#model.getCurSkillDesc(row.id, star);
    this.#icon.data = {
      itemData: row, isShowStar: true, curStar: star, maxStar: STARS.places, scale: STARS.scale, layout: this.#starLayout,
    };
    showAttributes(linesOf(this), data, uid);
    // Has to precede #drawButton, which takes the wearer from this field.
    this.state = this.#model.getCommandVoState(uid);
    this.#drawButton();
  }

  #drawButton() {
    const { hid, curPos } = this.#model;
    const { data } = this.data!;
    const isHere = this.#isHere;
    // Whether the slot accepts the command is asked only if nobody wears it.
    const canGo = !this.state && this.#model.canPutOn(data.tid, hid, curPos);
    const free = this.#model.getCurHeroDataVo(hid, curPos) ? Text.change : Text.putOn;
    this.btn.skinName = isHere ? 'skins.NButtonSkin' : 'skins.PButtonSkin';
    // With slot 1 of hero 12 being filled: worn by 12 in slot 1 reads take off; worn by 12 in slot
    // 2, or by hero 30, reads worn; worn by nobody reads change or put on, depending on whether
    // the slot is taken.
    this.btn.label = i18n(isHere ? Text.takeOff : this.state ? Text.worn : free);
    UIUtils.setGrayFilter(this.btn, !isHere && !canGo);
    const wearer = this.state && !isHere ? user.hero.getHero(this.state) : undefined;
    // An empty flow wipes the name that the row showed for an earlier command.
    this.putTxt.textFlow = wearer ? tr2(i18n(Text.wornBy, HeroConfig.getHeroBaseConfig(wearer.id).name)) : [];
  }

  /** In the slot that is being filled. */
  get #isHere() {
    const { hid, curPos } = this.#model;
    // The hero alone is not enough, as the command may sit in that hero's other slot.
    return this.state === hid && this.#model.getPosByHidAndUid(hid, this.data!.uid) === curPos;
  }

  /**
   * The tests go from wearer to slot: take off what is here, ignore what is worn elsewhere, tell
   * of a clash, and only then put on.
   */
  #tapped() {
    if (!this.data) return undefined;
    const { hid, curPos } = this.#model;
    const { uid, data } = this.data;
    if (this.#isHere) return this.#model.commandPutOff(uid, hid, curPos);
    if (this.state) return undefined;
    if (!this.#model.canPutOn(data.tid, hid, curPos)) return ToastUtils.show(Text.clash);
    return closing('DeploySkillMainView', this.#model.commandPutOn(uid, hid, curPos));
  }
}
