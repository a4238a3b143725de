import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import {
  changeEquipItemRenderMode, equipWearMode, getOptText, isOptVisible, setReplaceMode,
} from '../../../core/kinds/equipWearMode.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { openView, viewOf } from '../../../core/views.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import type { EquipVo, Uid } from '../EquipVo.ts';

interface Opening {
  hid?: number;
  epos?: number;
  /** A piece is chosen to be turned into another one. */
  replaceMode?: boolean;
}

const Text = { equipment: 879, replace: 897, wear: 894, spare: 138, worn: 893, noSpare: 262, noWorn: 260, compose: 943 } as const;
const TAB = { width: 299, height: 62, labSize: 24 };

export interface EquipWearPanelView extends Skins.EquipWearPanelSkin {}

/** Spare pieces for a place, and who wears what there. */
@UIDef(['skins.EquipWearPanelSkin', 'skins.EquipWearItemSkin'], 'UI_Popup_Top')
export class EquipWearPanelView extends PopupView {
  /** What was chosen last is on its way to the hero. */
  wearing: Promise<void> | undefined;
  #opening: Opening = {};
  #list!: ListBind<EquipWearItemRenderer>;

  protected override init(): void {
    super.init();
    // the reply for one place closes no list of another
    showsChosen(this, () => `${this.#opening.hid} ${this.#opening.epos}`);
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: EquipWearItemRenderer, renderSkin: 'skins.EquipWearItemSkin', layout: new VerticalLayout({ gap: 8 }) });
  }

  override open(opening: Opening = {}): void {
    super.open();
    this.#opening = opening;
    const { replaceMode = false } = opening;
    setReplaceMode(replaceMode);
    const title = replaceMode ? [Text.equipment, Text.replace] : [Text.wear, Text.equipment];
    this.setTitle(title.map((id) => i18n(id)).join(''));
    EventMgr.inst.on(GameEvent.EQUIP_WEAR, this.#choose, this);
    const { wear, watch } = equipWearMode;
    this.tabView.setGap(6);
    this.tabView.setBtnHashData([{ id: wear, name: i18n(Text.spare) }, { id: watch, name: i18n(Text.worn) }]
      .map((tab) => ({ ...tab, tabBtnData: TAB, onButtonClick: (index: number) => this.#show(tab.id) ?? index })));
    this.tabView.onButtonClick(wear);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.EQUIP_WEAR, this.#choose, this);
    this.tabView.dispose();
    this.#opening = {};
    this.wearing = undefined;
    setReplaceMode(false);
  }

  #show(mode: 0 | 1): undefined {
    changeEquipItemRenderMode(mode);
    const { epos = 0, replaceMode } = this.#opening;
    const { equipView } = services;
    const isSpare = mode === equipWearMode.wear;
    const pieces = replaceMode
      ? (isSpare ? user.equip.unwears : user.equip.wears).filter(({ isCanReplace }) => isCanReplace)
      : (isSpare ? user.equip.getOffWear(epos) : equipView.getSamePosWear(epos));
    this.#list.setListData(pieces.toSorted(equipView.sortEquip));
    this.#list.itemList.scrollToTop();
    if (pieces.length || replaceMode) this.hint.hide();
    else if (isSpare) this.hint.show(i18n(Text.noSpare), i18n(Text.compose), () => this.#compose());
    else this.hint.show(i18n(Text.noWorn));
  }

  #compose() {
    this.closeWidget();
    return openView('EquipComposeView');
  }

  #choose({ data }: { data?: unknown }) {
    const uid = data as Uid;
    const { hid = 0, replaceMode } = this.#opening;
    if (!replaceMode) {
      this.wearing = services.equipView.wear(hid, uid);
      return;
    }
    EventMgr.inst.event(GameEvent.EQUIP_REPLACE_CALLBACK, { uid });
    this.closeWidget();
  }
}

interface EquipWearItemRenderer extends Skins.EquipWearItemSkin {}

class EquipWearItemRenderer extends ListRow<EquipVo | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnOpt.onclick = () => {
      EventMgr.inst.event(GameEvent.EQUIP_WEAR, this.data?.uid);
      return viewOf('EquipWearPanelView')?.wearing;
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data: piece } = this;
    if (!piece) return;
    const { config, vo } = piece;
    this.grpIcon.show({ itemData: config, isClick: false, extra: piece.createItemIconExtra() });
    ColorUtils.setTextItemColor(this.labName, config);
    this.btnOpt.visible = isOptVisible();
    this.btnOpt.label = getOptText() ?? '';
    this.grpWorn.visible = !this.btnOpt.visible;
    this.labUser.text = piece.getUser();
    const inLine = (attributes: Parameters<typeof Attribute.attribute>[0]) =>
      Attribute.combineAttr(Attribute.attribute(attributes), Attribute.STYLE_ATTR, Attribute.STYLE_ATTR, ' '.repeat(3));
    this.labAttr.textFlow = [...inLine(config.attribute), ...(vo.star ? [{ text: '\n' }, ...inLine(piece.starAttr(vo.star))] : [])];
  }
}
