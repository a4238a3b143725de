import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { wallTime } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RepayCycle, SUPER_REPAY } from './SuperRepayModel.ts';

const Text = { total: 250, day: 7381, week: 7382, dayStep: 7383, weekStep: 7384, go: 413 } as const;
const TAB = { width: 341, height: 62, labSize: 24 };
const PALE = '#E3D7BB';
/** The higher a step, the more precious it looks. */
const LOOKS = [
  { ground: 'dbhk_img_lvsk_png', colour: 0xb1d8a9 }, { ground: 'dbhk_img_lansk_png', colour: 0xa1c0dc },
  { ground: 'dbhk_img_zisk_png', colour: 0xd769f2 }, { ground: 'dbhk_img_huangsk_png', colour: 0xffc342 },
];

interface Step {
  row: Tables['repayshop_superrepay'];
  place: number;
  total: number;
  isGranted: boolean;
}

export interface SuperRepayView extends Skins.SuperRepayViewSkin {}

/** Two ladders of what was recharged: by day, and by night that of the week. */
@UIDef(['skins.SuperRepayViewSkin', 'skins.SuperRepayItemSkin'])
export class SuperRepayView extends Fragment {
  #list!: ListBind<SuperRepayItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: SuperRepayItem, layout: new VerticalLayout({ gap: 5 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    const onButtonClick = (index: number) => this.#turnTo(index);
    this.tabView.setGap(6);
    this.tabView.setBtnHashData([Text.day, Text.week].map((name, id) => ({ id, name: i18n(name), tabBtnData: TAB, onButtonClick })));
    this.tabView.onButtonClick(0);
  }

  override close(): void {
    super.close();
    this.tabView.dispose();
  }

  @observer protected drawLadder(): void {
    const cycle = this.#cycle;
    const { dg, wg, tr, wr } = user.superRepay;
    const [granted, total] = cycle === RepayCycle.DAY ? [dg, tr] : [wg, wr];
    this.#list.setListData(TableReader.rows('repayshop_superrepay').filter(({ type }) => type === cycle)
      .map((row, place): Step => ({ row, place, total, isGranted: granted.includes(row.id) })));
  }

  @observer protected drawTime(): void {
    const { dayEnd, weekEnd } = user.superRepay;
    this.page.showTime(Math.max(0, (this.#cycle === RepayCycle.DAY ? dayEnd : weekEnd) - wallTime()));
  }

  @observer protected drawRed(): void {
    this.tabView.updateReddotTab(1, user.superRepay.getReddot());
  }

  get #cycle(): number {
    return this.tabView.currentIndex + 1;
  }

  #turnTo(index: number): number {
    const isDay = index === 0;
    Object.assign(this.page, isDay
      ? { land: 'vault', scene: 'ev_stairs_jpg', title: 'hksd_img_mrhk_png' } : { land: 'harvest', scene: 'ev_gems_jpg', title: 'hksd_img_mzhk_png' });
    this.page.imgName.source = this.page.title;
    this.page.arrange();
    this.#list.itemList.scrollToTop();
    // seen
    if (!isDay) services.open.checkOpenRedBySystemId(SUPER_REPAY);
    return index;
  }
}

interface SuperRepayItem extends Skins.SuperRepayItemSkin {}

class SuperRepayItem extends ListRow<Step> {
  constructor() {
    super();
    this.skinName = 'skins.SuperRepayItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.showLabel(i18n(Text.go), false);
    this.btn.onclick = () => services.recharge.jumpToView();
  }

  protected override dataChanged(): void {
    const { row: { type, price, item }, place, total, isGranted } = this.data;
    const { ground, colour } = LOOKS[Math.min(place, LOOKS.length - 1)];
    this.bgImg.source = ground;
    Object.assign(this.descTxt, { text: i18n(type === RepayCycle.DAY ? Text.dayStep : Text.weekStep, price), textColor: colour });
    this.countTxt.textFlow = tr1(Text.total, PALE, total, price);
    this.awards.showAwards(keyValues.str2kv(item));
    this.hasGetImg.visible = isGranted;
    this.countTxt.visible = this.btn.visible = !isGranted;
  }
}
