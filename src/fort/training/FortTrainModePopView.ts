/*
 * Lets the player choose one of the configured training modes for the selected hero and camp.
 * Opening stores the hero in services.fort, from where the observers take hero, camp and camp id
 * to show energy and expected awards. The modes become rows of a button group, and a tap on a
 * row's button hands its mode and costs to services.fort.train. The stock line is drawn by
 * showEnergyItem, which the energy popup uses too.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig, type TrainMode } from '../FortConfig.ts';
import { FortConst } from '../FortConst.ts';
import { FortUtils } from '../FortUtils.ts';
import { expectedIcons } from './expectedIcons.ts';
import './FortCampEnergy.ts';

const Text = { energy: 2288, owned: 2302, hours: 2306, takesEnergy: 2307, takesNone: 2308, free: 2309 } as const;
const GAP = 18;
const HOUR = 3600;
/** Trainings end a little before the hour. */
const NEARLY = 300;
const BUTTON = { cost: 'zjm_btn_yellow_png', free: 'zjm_btn_bule_png' };
const LINE = { size: 20, colour: 0xfff3d6 };
const DOUBLE = 2;

/** How much the player has of what restores the energy of camps. */
export function showEnergyItem(line: CostLabItemRenderer): void {
  // The setting is converted to a number for the item lookup; if no item is found, the line is
  // left untouched.
  const item = ItemConfig.getData(Number(FortConfig.getInitValue('energyItem')));
  if (!item) return;
  line.setDes(i18n(Text.owned, item.name), LINE.size);
  line.icon = item.icon;
  line.setContent(BigNumUtils.format(user.bag.getCount(item.id)), LINE.size, LINE.colour);
}

export interface FortTrainModePopView extends Skins.FortTrainModePopSkin {}

/** How long a hero is trained, and at which cost. */
@UIDef(['skins.FortTrainModePopSkin', 'skins.FortCampEnergySkin', 'skins.FortTrainModeItemRendererSkin'], Layer.UI_Popup_Top)
export class FortTrainModePopView extends PopupView {
  protected override init(): void {
    super.init();
    this.btnAdd.addComponent(Click).trigger = () => openView('FortTrainEnergyPopView');
  }

  /**
   * The training popup passes the id of the tapped hero; opened without one, the hero selected
   * before stays. It is stored in the service because updateAwards reads it there and train gets
   * only mode and costs.
   */
  override open(hero = services.fort.selectHeroId): void {
    super.open();
    services.fort.setSelectHeroId(hero);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.itemAward.clear();
  }

  @observer protected updateData(): void {
    const { selectTrainId = 0, selectTrainCampVo: camp } = services.fort;
    const row = FortConfig.getTrainConfig(selectTrainId);
    if (!row) return;
    this.energy.show(row, camp);
    this.labEnergy.textFlow = tr1(Text.energy, FortUtils.getEnergy(row, camp), FortUtils.getTrainIncome(row, camp));
    this.btnAdd.visible = Boolean(camp?.e);
  }

  @observer protected updateItemHas(): void {
    showEnergyItem(this.itemHas);
  }

  @observer protected updateAwards(): void {
    // Falls back to an empty camp so that expected awards can be worked out without a camp record;
    // the multiple is 1 because no mode is chosen yet.
    const { selectTrainId = 0, selectTrainCampVo: camp = {}, selectHeroId } = services.fort;
    showIconRow(this.itemAward, expectedIcons(selectTrainId, camp, 1, selectHeroId), { gap: GAP });
  }

  @observer protected updateBtns(): void {
    // Old rows go first, or each run would add another set.
    this.grpBtn.removeChildren();
    const rows = [...FortConfig.trainModeDataMap.values()].map((data) => Object.assign(this.grpBtn.addChild(new FortTrainModeItemRenderer()), { data }));
    takeTurns(...rows.map(({ btn }) => btn));
  }
}

interface FortTrainModeItemRenderer extends Skins.FortTrainModeItemRendererSkin {}

class FortTrainModeItemRenderer extends ListRow<TrainMode> {
  constructor() {
    super();
    this.skinName = 'skins.FortTrainModeItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Data is read at the tap, so the handler fits whichever mode the row holds by then.
    this.btn.addComponent(Click).trigger = () => services.fort.train(this.data.mode, this.data.costs);
  }

  protected override dataChanged(): void {
    // Just the first cost is shown and decides whether the mode is free, while the tap passes the
    // whole list.
    const { mode, costs: [cost], time, multiple, energyCosts } = this.data;
    // Rounds down to a tenth of an hour after adding the 300 seconds: a time of 3300 gives 3600 /
    // 3600, shown as 1.0, where 3300 alone would show 0.9.
    this.labTime.textFlow = tr1(Text.hours, (Math.floor(((time + NEARLY) / HOUR) * 10) / 10).toFixed(1));
    this.labTip.text = i18n(energyCosts.length ? Text.takesEnergy : Text.takesNone);
    this.imgBtn.source = cost ? BUTTON.cost : BUTTON.free;
    this.imgDouble.visible = multiple === DOUBLE;
    this.labDown.text = i18n(FortConst.trainModeI18Code[mode as 1]);
    this.itemCost.setDes(cost ? '' : i18n(Text.free), LINE.size);
    // A free mode, or an item without config, clears the icon so that none is left from earlier
    // data.
    this.itemCost.icon = cost ? ItemConfig.getData(cost.k)?.icon ?? '' : '';
    this.itemCost.setContent(cost ? BigNumUtils.format(cost.v) : '', LINE.size, cost && priceColour(cost, LINE.colour));
  }
}
