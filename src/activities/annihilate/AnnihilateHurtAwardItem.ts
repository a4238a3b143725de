import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

export interface HurtAward {
  value: number;
  award: AwardEntry[];
  state: number;
  boxSource: string;
  /** The box of a machine's end; the others are for numbers of shots. */
  isSkill?: boolean;
}

const Text = { title: 7818, kill: 7811, shots: 7819, notYet: 7816 } as const;
const SMALL = 0.5;

export interface AnnihilateHurtAwardItem extends Skins.AnnihilateHurtAwardItemSkin {}

/** A box to be won by shooting. */
export class AnnihilateHurtAwardItem extends Component {
  #data: HurtAward | undefined;
  readonly #box = new CommonBoxItem();

  constructor() {
    super();
    this.skinName = 'skins.AnnihilateHurtAwardItemSkin';
  }

  show(data: HurtAward): void {
    this.#data = data;
    const { value, state, boxSource, isSkill } = data;
    this.labNum.text = isSkill ? '' : value;
    const scale = isSkill ? 1 : SMALL;
    const rest = (90 * (1 - scale)) / 2;
    Object.assign(this.#box, { scaleX: scale, scaleY: scale, x: rest, y: rest * 2 });
    this.#box.setData({ state, boxSource, openBoxSource: boxSource, openShine: true });
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpBox.addChild(this.#box);
    this.grpBox.addComponent(Click).trigger = () => this.#open();
  }

  #open() {
    if (!this.#data) return;
    const { value, award, state, isSkill } = this.#data;
    CommonUtils.showCommonReceTipView({
      award, titile: i18n(Text.title), des: isSkill ? i18n(Text.kill) : i18n(Text.shots, value), isShowBtn: true, receState: state,
      receCallBack: () => this.#claim(),
    });
  }

  #claim() {
    const { value, state, isSkill } = this.#data!;
    if (state === RewardState.NOTATTAIN) {
      ToastUtils.show(isSkill ? Text.kill : Text.notYet);
      return undefined;
    }
    const model = AnnihilateDysmorViewModel.getInst();
    return isSkill ? model.reqSkillBoxAward() : model.reqTotalBoxAward(value);
  }
}
