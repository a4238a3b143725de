import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

interface HurtAward {
  award: AwardEntry[];
  state: number;
  boxSource: string;
}

const Text = { title: 7818, kill: 7811, shots: 7819, notYet: 7816 } as const;

/** The box for so many shots, or without a number that of a machine's end. */
export function openShotBox({ value, award, state }: { value?: number; award: AwardEntry[]; state: number }): unknown {
  const model = AnnihilateDysmorViewModel.getInst();
  return CommonUtils.showCommonReceTipView({
    award, titile: i18n(Text.title), des: value ? i18n(Text.shots, value) : i18n(Text.kill), isShowBtn: true, receState: state,
    receCallBack: () => {
      if (state === RewardState.NOTATTAIN) return ToastUtils.show(value ? Text.notYet : Text.kill);
      return value ? model.reqTotalBoxAward(value) : model.reqSkillBoxAward();
    },
  });
}

export interface AnnihilateHurtAwardItem extends Skins.AnnihilateHurtAwardItemSkin {}

/** The box of a machine's end. */
export class AnnihilateHurtAwardItem extends Component {
  #data: HurtAward | undefined;
  readonly #box = new CommonBoxItem();

  constructor() {
    super();
    this.skinName = 'skins.AnnihilateHurtAwardItemSkin';
  }

  show(data: HurtAward): void {
    this.#data = data;
    const { state, boxSource } = data;
    this.#box.setData({ state, boxSource, openBoxSource: boxSource, openShine: true });
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpBox.addChild(this.#box);
    this.grpBox.addComponent(Click).trigger = () => this.#data && openShotBox(this.#data);
  }
}
