import { i18n } from '../../core/i18n.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { SingletonActivityView } from '../framework/SingletonActivityView.ts';
import { AnnihilateDysmorViewModel, AnnihilateTab } from './AnnihilateDysmorViewModel.ts';
import { getFragmentCtor } from './pages.ts';

const Text = { help: 7800, left: 7815, over: 3528 } as const;
const PAGES = 4;
const TAB_GAP = 6;

export interface AnnihilateDysmorMainView extends Skins.AnnihilateDysmorMainSkin {}

/** The shooting event: the range, daily tasks, supplies and rankings. */
@UIDef('skins.AnnihilateDysmorMainSkin', 'UI_Popup_Top')
export class AnnihilateDysmorMainView extends SingletonActivityView {
  readonly #model = AnnihilateDysmorViewModel.getInst();

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    this.#model.setOnceRed();
  }

  override open(): void {
    super.open();
    const pages = this.getTransaction();
    pages.setStackSize(PAGES);
    for (const id of Object.values(AnnihilateTab)) pages.add(id, getFragmentCtor(id));
    this.tabButton.setGap(TAB_GAP);
    this.tabButton.setBtnHashData(this.#model.viewTabDatas);
    this.selectTab(AnnihilateTab.shoot);
  }

  override close(): void {
    super.close();
    this.#model.setCurSelBsIdx(undefined);
    this.tabButton.closeWith(this.getTransaction());
  }

  selectTab(id: number): void {
    this.tabButton.onButtonClick(id);
  }

  @observer protected showPage(): void {
    const { currentId, grpBtn } = this.tabButton;
    if (currentId !== undefined && grpBtn.numChildren) this.getTransaction().show(currentId);
  }

  @observer protected drawReds(): void {
    void this.tabButton.dataList;
    for (const { id, redFlag } of this.#model.viewTabRedDatas) this.tabButton.updateReddotTab(id, redFlag);
  }

  @observer protected drawTime(): void {
    const { isClose, remainCountdown } = this.#model.getModel();
    const left = remainCountdown > 0 ? i18n(Text.left, DateUtils.getFormatBySecond7(remainCountdown)) : '';
    this.labTime.text = isClose ? i18n(Text.over) : left;
  }
}
