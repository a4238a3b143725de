/*
 * Lists the commands with their fragment counts and opens the details of the one tapped. The page
 * observes the list for the chosen qualities, while each row follows its own count, selection and
 * red dot. A change in the bag can thus redraw a row's numbers without its name and icon being set
 * again. The selection is shared through baseId in the view model.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommandRow } from './DeployConfig.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployListPage } from './DeployListPage.ts';
import { DeploySkillItem } from './DeploySkillItem.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const HELD = 250;
const Colour = { enough: '#53DC74', lacking: '#F43839' } as const;

export interface DeployComposeView extends Skins.DeployComposeViewSkin {}

/** Every command, with its fragments: first what can be composed. */
@UIDef(['skins.DeployComposeViewSkin', 'skins.DeployComposeItemSkin', 'skins.DeploySkillItemSkin'])
export class DeployComposeView extends DeployListPage {
  override onCreateView(): void {
    this.list = this.itemGrp.addComponent(ListBind).initialize({
      render: DeployComposeItem, renderSkin: 'skins.DeployComposeItemSkin', tileDist: 1, arrowShow: true, keepsOrder: true,
      layout: new TileLayout({ columns: 4, gapH: 12, gapV: 5 }),
    });
    // The list is assigned first, so that it already exists when the parent's creation step runs.
    super.onCreateView();
  }

  @observer protected updateView(): void {
    this.list.setListData(this.model.getViewShowList(DeployPage.DEPLOY_PAGE2, this.qualityList, true)).startAt(0, this.qualityList);
  }
}

interface DeployComposeItem extends Skins.DeployComposeItemSkin {}

class DeployComposeItem extends ListRow<CommandRow | undefined> {
  readonly #model = DeployViewModel.getInst();
  readonly #icon = new DeploySkillItem();
  #stop: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.itemGrp.addChild(this.#icon);
    this.clickGrp.addComponent(Click).trigger = () => {
      if (!this.data) return;
      // The id is stored before the window opens; the rows compare it with their own to show the
      // selection mark.
      this.#model.setBaseId(this.data.id);
      void openView('DeployInfoView', this.data.id);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    ColorUtils.setTextColorByQuality(this.nameTxt, this.data.name, this.data.quality);
    this.#icon.data = { itemData: this.data };
    // The row may have followed another command before. Without this stop the old follower would
    // go on beside the new one, and each further change of data would add another.
    this.#stop?.();
    this.#stop = follow(() => this.#drawCount(this.data!), { name: 'DeployComposeItem' });
  }

  protected override leftStage(): void {
    super.leftStage();
    // A row off the stage must not keep drawing. Clearing the field as well means that the next
    // change of data starts from nothing.
    this.#stop?.();
    this.#stop = undefined;
  }

  #drawCount({ id, patchid, fragment }: CommandRow) {
    const colour = ItemUtils.isEnough(patchid, fragment) ? Colour.enough : Colour.lacking;
    // i18n fills in the colour, the held count and the need, and tr2 then turns the finished text
    // into styled parts.
    this.numTxt.textFlow = tr2(i18n(HELD, colour, BigNumUtils.format(user.bag.getCount(patchid)), fragment));
    this.selectImg.visible = this.#model.baseId === id;
    this.redImg.visible = this.#model.getCanComposeByOne(id);
  }
}
