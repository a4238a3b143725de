/*
 * Runs the window in which the commander's things are chosen, activated, worn and tried on. Rows
 * and the button change the shared AppearanceViewModel or the player's data, and the observer
 * methods draw from these. Opening resets the model and presses the first tab; changeTab then
 * drops the old choice, drawList makes a new one, and drawChosen shows its details and its
 * preview. The figure is kept from one preview to the next and is given back in destroy.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { AppearanceSlot } from '../../core/kinds/AppearanceKind.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { ApceButtonItemRenderer } from './ApceButtons.ts';
import { AppearanceViewModel } from './AppearanceViewModel.ts';
import { AvatarConfig } from './AvatarConfig.ts';
import { arm } from './Role.ts';

const FIGURE_SCALE = 2;
const DAYS_TO_SECONDS = 7;
const Text = { about: 1026, sample: 1029, takeOff: 7524, wear: 1025, activate: 710 } as const;

export interface AppearanceView extends Skins.AppearanceViewSkin {}

/** What the commander can wear, and how he would look. */
@UIDef([
  'skins.AppearanceViewSkin', 'skins.ApceClassButtonSkin', 'skins.ApceSubButtonSkin', 'skins.AttributeBonusPanelSkin',
  'skins.ApceButtonItemRendererSkin',
], 'UI_Popup_Top')
export class AppearanceView extends PopupView {
  readonly #model = AppearanceViewModel.getInstance();
  /**
   * The class stands further down in the module. That works because this runs when a view is
   * constructed, after the whole module has been evaluated.
   */
  readonly #bonus = new AttributeBonusPanel();
  #list!: ListBind<ApceButtonItemRenderer>;
  #figure: SpineAnimator | undefined;
  /**
   * What the figure wore after the last #dress, which compares it with the new wish to decide
   * whether a new figure is needed.
   */
  #shown = { skin: 0, weapon: 0 };

  protected override init(): void {
    showsChosen(this, () => `${this.#model.tabCurrentId} ${this.#model.changeBtnId}`);
    this.imgScene.mask = this.rectScene;
    this.labDesc.text = i18n(Text.about);
    this.chatLabel.text = i18n(Text.sample);
    this.attrGrp.addChild(this.#bonus);
    this.#list = this.grpBtnList.addComponent(ListBind)
      .initialize({ render: ApceButtonItemRenderer, layout: new VerticalLayout({ gap: 4 }), arrowShow: false, keepsOrder: true });
    this.btnWear.onclick = () => this.#wear();
    this.btnWear.addComponent(Reddot).listener = () => this.#model.getAppearanceCanActive(this.#model.tabCurrentId, this.#model.changeBtnId);
    this.btnAttribute.addComponent(Click).trigger = () => openView('ApceAttrShowView');
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.APPEARANCE_CALLBACK, this.#toTop, this);
    // Has to come before the first tab is pressed: it forgets the choices and the order of the
    // lists from the last time the window was open.
    this.#model.clearData();
    const tabs = this.#model.tabButtonDatas;
    // Shares out what the gaps of 6 leave over: four tabs on a width of 418 get (418 - 18) / 4 =
    // 100 each. The 1 keeps an empty row of tabs from dividing by zero.
    const width = Math.floor((this.tabButton.width - 6 * (tabs.length - 1)) / Math.max(1, tabs.length));
    this.tabButton.setGap(6);
    this.tabButton.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { width, height: 62, labSize: 24 } })));
    this.tabButton.onButtonClick(0);
  }

  override close(): void {
    super.close();
    // Takes the same function and the same owner as in open, so that exactly that listener goes.
    EventMgr.inst.remove(GameEvent.APPEARANCE_CALLBACK, this.#toTop, this);
    this.tabButton.dispose();
  }

  override destroy(): void {
    super.destroy();
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }

  // --- what follows the data ---

  @observer protected changeTab(): void {
    const { currentId } = this.tabButton;
    // No tab has been pressed yet, so the model keeps its own kind.
    if (currentId === undefined) return;
    this.#model.tabCurrentId = currentId;
    // Ids count within a kind, so the choice of the old tab must not survive. This sets it to -1,
    // and drawList then finds a thing of the new tab.
    this.#model.clearClassBtnOpenMap();
    this.#model.notify();
  }

  @observer protected drawList(): void {
    const entries = this.#model.getButtonList();
    // Needs the finished entries, since it chooses among the things under the open header. It does
    // nothing if something is chosen already.
    this.#model.calculationSelect(entries);
    // The key is made of the tab and the open label. Choosing another thing under the same header
    // leaves it unchanged, while another tab or header changes it. With all headers closed the
    // label reads "undefined".
    this.#list.setListData(entries).startAt(0, `${this.#model.tabCurrentId} ${entries.find(({ select }) => select)?.label}`);
  }

  @observer protected drawChosen(): void {
    const { changeBtnId: id, tabCurrentId: kind } = this.#model;
    // Undefined while nothing is chosen; the description is then hidden and the preview shows the
    // commander as he is.
    const row = AvatarConfig.getAvatarAppVoByType(kind, id);
    this.labGet.text = row?.getdes ?? '';
    this.getGrp.visible = Boolean(row?.getdes);
    this.#bonus.updatePanelInfo(this.#model.getAdditionalAttributes(kind, id));
    const isOwned = this.#model.getAppearanceIsActive(kind, id);
    const isWorn = this.#model.getAppearanceHasWear(kind, id);
    this.btnWear.label = i18n(isOwned ? (isWorn ? Text.takeOff : Text.wear) : Text.activate);
    // whoever has activated it goes on and wears it, as soon as they see that
    this.btnWear.taps = isWorn ? 'once' : 'exit';
    // What is neither owned nor affordable has no button at all, just its description.
    this.btnWear.visible = isOwned || this.#model.getAppearanceCanActive(kind, id);
    this.#preview(row?.modelres);
  }

  @observer protected drawTabs(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabButton.updateReddotTab(id, redFlag);
  }

  @observer protected drawTime(): void {
    // Read for the sake of being tracked: the value isn't used, but a change of it draws the
    // remaining time anew.
    void user.appearance.cdObserver;
    const left = this.#model.getAppearanceCd(this.#model.tabCurrentId, this.#model.changeBtnId);
    // Without an end the time is -1 and the group is hidden; 0 still counts as a time and is
    // shown.
    this.timeGrp.visible = left >= 0;
    this.labTimeRemaining.text = left >= 0 ? DateUtils.formatByType(left, DAYS_TO_SECONDS) : '';
  }

  #toTop() {
    this.#list.itemList.scrollToTop();
  }

  async #wear() {
    const { tabCurrentId: kind, changeBtnId: id } = this.#model;
    // One tap does one step: activate what isn't owned, take off what is worn, wear the rest.
    // Wearing something just activated takes another tap. The model is notified after the answer,
    // so a request that fails leaves it without notice.
    if (!this.#model.getAppearanceIsActive(kind, id)) await this.#model.activeAppearance(kind, id);
    else if (this.#model.getAppearanceHasWear(kind, id)) await this.#model.cancelAppearance(kind);
    else await this.#model.useAppearance(kind, id);
    this.#model.notify();
  }

  // --- how it would look ---

  #preview(model: number | undefined) {
    // The table "skin_base" decides by its type what is tried on. Without a model there is no
    // type, and none of the cases below applies.
    const { type, picture } = TableReader.row('skin_base', model ?? 0) ?? {};
    const isBubble = type === AppearanceSlot.BUBBLE;
    this.imgShowTitle.source = type === AppearanceSlot.TITLE ? picture : undefined;
    this.heroGrp.visible = this.Stage.visible = !isBubble;
    this.gloryStage.visible = this.getChat.visible = this.chatLabel.visible = isBubble;
    if (isBubble) this.getChat.source = picture;
    const { skin, weaponId } = user.appearance;
    // Replaces one part and leaves the other as worn: a body brings its own skin and keeps the
    // weapon, a weapon goes by its id and not by its model. For titles and bubbles both stay as
    // they are.
    this.#dress(type === AppearanceSlot.BODY ? model! : skin, type === AppearanceSlot.WEAPON ? this.#model.changeBtnId : weaponId);
  }

  #dress(skin: number, weapon: number) {
    const { skin: before, weapon: held } = this.#shown;
    // Noted before the figure is touched; the comparison below uses the copies taken above. Going
    // from weapon 3 to 5 on the same skin keeps the figure, going from 3 to 0 makes a new one.
    this.#shown = { skin, weapon };
    // a hand lays its weapon down only with a new figure
    if (!this.#figure || skin !== before || (held && !weapon)) {
      this.#figure = HeroUtils.addHeroAnimator(this.heroGrp, this.#figure, skin, FIGURE_SCALE);
    }
    arm(this.#figure, weapon);
  }
}

const LINES = 4;
const VALUE = '#E3D7BB';

interface AttributeBonusPanel extends Skins.AttributeBonusPanelSkin {}

/** What one thing adds. */
class AttributeBonusPanel extends Component {
  constructor() {
    super();
    this.skinName = 'skins.AttributeBonusPanelSkin';
  }

  updatePanelInfo(attributes: readonly KeyValue[]): void {
    const labels = [this.labAttr0, this.labAttr1, this.labAttr2, this.labAttr3];
    // Goes through all four lines even if there are fewer attributes, because the panel is reused
    // and old text has to be emptied. A fifth attribute would not be shown.
    for (let line = 0; line < LINES; line++) {
      const { k, v } = attributes[line] ?? {};
      labels[line].textFlow = k ? HeroUtils.getAttrTextFlow(k, v, VALUE) : [];
    }
  }
}
