import { Component } from '../engine/components/Component.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { HomeBottomTab } from '../core/kinds/HomeBottomTab.ts';
import { HomeViewModel, NORMAL } from './HomeViewModel.ts';

const WIDTH = { base: 125, other: 97 };
const SELECTED = 2;

export interface BottomBtnItem extends Skins.BottomBtnItemSkin {}

/** A button of the bottom bar, with a picture for each of its two states. */
export class BottomBtnItem extends Component {
  constructor(readonly id: number, private readonly onTouch: (id: number) => unknown) {
    super();
    this.skinName = 'skins.BottomBtnItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.onTouch(this.id);
    this.updateView();
  }

  updateView(): void {
    const home = HomeViewModel.getInst();
    const isBase = this.id === HomeBottomTab.BASE;
    this.width = isBase ? WIDTH.base : WIDTH.other;
    this.setIcons(home.getBtnIcon(this.id, NORMAL), home.getBtnIcon(this.id, SELECTED));
    this.norBtn.scaleX = this.norBtn.scaleY = isBase ? 0.9 : 1;
    this.spBtn.scaleX = this.spBtn.scaleY = isBase ? 0.9 : 1.1;
    Object.assign(this.redGrp.addComponent(Reddot), { isGift: () => home.isGift(this.id), listener: () => home.getBtnRed(this.id) });
  }

  setIcons(normal: string, selected: string): void {
    this.norBtn.source = normal;
    this.spBtn.source = selected;
  }

  updateSpecial(): void {
    this.spBtn.visible = HomeViewModel.getInst().curClickId === this.id;
    this.norBtn.visible = !this.spBtn.visible;
    this.imgLock.visible = HomeViewModel.getInst().isLocked(this.id);
  }
}
