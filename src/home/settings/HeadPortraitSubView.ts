import { i18n } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { HeadEntry } from '../../heroes/commander/AppearanceViewModel.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';

const Text = { wear: 1031, worn: 1032, locked: 11, how: 1626 } as const;
const { HEAD_PORTRAIT } = AppearanceKind;

export interface HeadPortraitSubView extends Skins.HeadPortraitSubViewSkin {}

/** The heads that the player can wear. */
@UIDef('skins.HeadPortraitSubViewSkin', 'UI_Popup_Top')
export class HeadPortraitSubView extends PopupView {
  #list!: ListBind<HeadPortraitItem>;

  protected override init(): void {
    super.init();
    showsChosen(this, () => services.appearance.titleId);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: HeadPortraitItem, tileDist: 1, keepsOrder: true,
      layout: new TileLayout({ columns: 4, gapH: 18, gapV: 18, paddingLeft: 6, paddingTop: 10 }),
    });
    this.btn.addComponent(Click).trigger = () => this.#act();
  }

  override open(): void {
    super.open();
    const [first] = services.appearance.getHeadSources;
    if (first) services.appearance.setTitle(first.titleId, first.hid);
  }

  @observer protected updateView(): void {
    const { appearance } = services;
    const { titleId } = appearance;
    this.#list.setListData(appearance.getHeadSources.map((head) => ({ ...head, id: head.titleId })));
    this.labDesc.text = i18n(Text.how, appearance.handleIdDes(titleId));
    const isActive = appearance.isAct(titleId);
    const isWorn = this.#isWorn;
    this.btn.visible = !isWorn;
    this.labWorn.visible = isWorn;
    this.btn.label = i18n(isActive ? Text.wear : Text.locked);
    UIUtils.setGrayFilter(this.btn, !isActive);
  }

  get #isWorn() {
    return services.appearance.getHeadSources.find(({ titleId }) => titleId === services.appearance.titleId)?.picture === user.appearance.headPicture;
  }

  async #act() {
    const { appearance } = services;
    const { titleId } = appearance;
    if (!appearance.isAct(titleId)) {
      await appearance.activeAppearance(HEAD_PORTRAIT, titleId);
      return;
    }
    await appearance.useAppearance(HEAD_PORTRAIT, titleId);
    ToastUtils.show(Text.worn);
  }
}

interface HeadPortraitItem extends Skins.HeadPortraitItemSkin {}

class HeadPortraitItem extends ListRow<HeadEntry> {
  constructor() {
    super();
    this.skinName = 'skins.HeadPortraitItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Reddot);
    this.addComponent(Click).trigger = () => {
      const { titleId, hid } = this.data;
      const { appearance } = services;
      appearance.setTitle(titleId, hid);
      appearance.openTabIndex[appearance.getIndex(titleId)] = true;
      return appearance.geticonRed(titleId) ? appearance.getRedIcon(titleId) : undefined;
    };
  }

  protected override dataChanged(): void {
    const { titleId, picture, isEnough } = this.data;
    const { appearance } = services;
    this.imgHead.source = picture;
    this.imgWorn.visible = picture === user.appearance.headPicture;
    this.imgChosen.visible = titleId === appearance.titleId;
    this.rectCover.visible = !isEnough;
    this.getComponent(Reddot)!.listener = () => appearance.geticonRed(titleId);
  }
}
