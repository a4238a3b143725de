import { htmlParser, i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidConst } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import type { AmplificationRow } from '../forbidRows.ts';

const Text = { about: 2753, seasonal: 2754, now: 2755, next: 2756, max: 2757, up: 28, lacking: 2760 } as const;

export interface ForbidBattleAmplificaView extends Skins.ForbidBattleAmplificaSkin {}

/** Three things that make the whole team stronger. */
@UIDef(['skins.ForbidBattleAmplificaSkin', 'skins.ForbidAmpliSkillItemSkin'])
export class ForbidBattleAmplificaView extends Fragment {
  readonly #model = ForbidAreaViewModel.getInst();
  #items: ForbidAmpliciItem[] = [];
  #copy!: ForbidAmpliciItem;
  #chosen: number = ForbidConst.ampIdArr[0];

  override onCreateView(): void {
    showsChosen(this, () => this.#chosen);
    this.#model.setEnterBattleAmpFlag();
    this.labDes1.text = i18n(Text.about);
    this.labDes2.text = i18n(Text.seasonal);
    this.labCur.text = i18n(Text.now);
    this.labNext.text = i18n(Text.next);
    this.btnUp.label = i18n(Text.up);
    this.btnUp.onclick = () => this.#upgrade();
    this.btnUp.taps = 'step';
    this.#items = ForbidConst.ampIdArr.map((id) => {
      const item = this.grpAmp.addChild(Object.assign(new ForbidAmpliciItem(), ForbidConst.ampPos[id]));
      item.addComponent(Click).trigger = () => {
        this.#chosen = id;
        this.#show();
      };
      return item;
    });
    this.#copy = this.grpSelItem.addChild(new ForbidAmpliciItem());
    super.onCreateView();
  }

  @observer protected drawAmplifications(): void {
    this.#show();
  }

  get #row() {
    return this.#model.ampBuffDatas.find(({ id }) => id === this.#chosen)!;
  }

  #show() {
    this.#items.forEach((item, place) => {
      item.data = this.#model.ampBuffDatas[place];
      item.imgSel.visible = item.data!.id === this.#chosen;
    });
    const row = this.#row;
    this.#copy.data = row;
    this.labCurDes.textFlow = htmlParser(row.curDes);
    this.labNextDes.textFlow = htmlParser(row.isMax ? i18n(Text.max) : row.nextDes!);
    this.imgMax.visible = row.isMax;
    this.costItem.visible = this.btnUp.visible = !row.isMax;
    if (!row.isMax) this.#model.setCostInfo(row.cost, this.costItem);
  }

  #upgrade() {
    const { id, cost: { k, v } } = this.#row;
    if (ItemUtils.isEnough(k, v)) return user.forbidArea.reqUpAmpLv(id);
    ToastUtils.showTipsDownToUp(i18n(Text.lacking, ItemConfig.getData(k)?.name));
    CommonUtils.computedGoods(k, v);
  }
}

interface ForbidAmpliciItem extends Skins.ForbidAmpliSkillItemSkin {}

class ForbidAmpliciItem extends ListRow<AmplificationRow | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.ForbidAmpliSkillItemSkin';
    this.imgSel.visible = false;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { lv, ampName, icon } = this.data;
    this.labLv.text = `lv.${lv}`;
    this.labName.text = ampName;
    this.imgIcon.source = icon;
  }
}
