import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployViewModel } from './DeployViewModel.ts';
import { getFragmentCtor } from './pages.ts';


export interface DeploySkillMainView extends Skins.DeploySkillMainViewSkin {}

/** Commands for a slot, new ones, and the exchange. */
@UIDef('skins.DeploySkillMainViewSkin', 'UI_Popup_Top')
export class DeploySkillMainView extends TabbedView {
  readonly #model = DeployViewModel.getInst();

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = this.#model;
    this.setPages(this.tabView, model.btnTabDatas.map(({ id, name }) => (
      { id, name, page: getFragmentCtor(id), isRed: () => id === DeployPage.DEPLOY_PAGE2 && model.canCompose }
    )));
  }

  override open(): void {
    super.open();
    this.pages.open(this.#model.curIndex);
  }

  override close(): void {
    super.close();
    this.#model.clearData();
  }

  protected override turnTo(page: number): void {
    this.#model.changeView(page);
    this.replaceBgGrp.visible = page === DeployPage.DEPLOY_PAGE3;
    this.bg.visible = !this.replaceBgGrp.visible;
  }
}
