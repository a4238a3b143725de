import { observable } from 'mobx';
import { Effects } from '../../core/clips/Effects.ts';
import { i18n } from '../../core/i18n.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';

const Text = { pork: 8564, yolk: 8565, shrimp: 8566, ham: 8567, redBean: 8568, jujube: 8569, greenBean: 8570, mushroom: 8571 } as const;
/** The light lies behind the bowl. */
const LIGHT = { x: 68, y: 60 };

export interface FoodItem extends Skins.FoodItemSkin {}

/** A bowl with a filling: a tap chooses it, and the chosen one shines. */
export class FoodItem extends Component {
  protected readonly model = DragonBoatFullViewModel.getInst();
  protected readonly names: readonly number[] = [Text.pork, Text.yolk, Text.shrimp, Text.ham];
  protected readonly clip: string = 'zymm_mc_gm2';
  @observable accessor #did: number | undefined;

  constructor(readonly place: number) {
    super();
    this.skinName = 'skins.FoodItemSkin';
  }

  /** A group may have fewer fillings than bowls. */
  show(filling?: { id: number; icon: string }): void {
    this.skinState = filling?.id === this.chosen ? 'chosen' : 'up';
    this.#did = filling?.id;
    this.visible = filling !== undefined;
    this.icon.source = filling?.icon ?? '';
  }

  protected get chosen(): number {
    return this.model.id;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labItem.text = i18n(this.names[this.place]);
    // with the plate that says what it is
    this.hollow = false;
    const click = this.addComponent(Click);
    click.clickEffectOn = true;
    click.trigger = () => this.#did && this.model.getChooseReward(this.#did);
    Object.assign(this.addComponent(Effects), LIGHT, { source: this.clip, listener: () => this.chosen === this.#did });
  }
}

/** One of the second group. */
export class VegFoodItem extends FoodItem {
  protected override readonly names = [Text.redBean, Text.jujube, Text.greenBean, Text.mushroom];
  protected override readonly clip = 'zymm_mc_gm1';

  protected override get chosen(): number {
    return this.model.idd;
  }
}
