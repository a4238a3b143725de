/*
 * Offers two ways to refill the selected camp's energy: a direct refill, or a question whose
 * answer decides. Init wires the two buttons to services.fort, and the observer methods fill in
 * prices, camp data and the player's stock. Camp and selection are read from services.fort, so the
 * popup needs no arguments when it is opened.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../FortButton.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortEnergyRefillKind } from '../FortDefine.ts';
import '../FortPlot.ts';
import { firstOf } from '../FortTraining.ts';
import { FortUtils } from '../FortUtils.ts';
import { showAmount } from '../showAmount.ts';
import './FortCampEnergy.ts';
import { showEnergyItem } from './FortTrainModePopView.ts';

const Text = { energy: 2288, refill: 2300, answer: 2301 } as const;
const COST = { size: 20, colour: 0xfff3d6 };

export interface FortTrainEnergyPopView extends Skins.FortTrainEnergyPopSkin {}

/** Gives the chosen camp its energy back: for an item, or for the answer to a question. */
@UIDef(['skins.FortTrainEnergyPopSkin', 'skins.FortCampEnergySkin', 'skins.FortButtonSkin'], Layer.UI_Popup_Top)
export class FortTrainEnergyPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.btnReplenish.show(i18n(Text.refill));
    this.btnWitReplenish.show(i18n(Text.answer));
    // Refills without a question; the question popup calls the same method with WIT, false and 1
    // or 0 for a right or wrong answer.
    this.btnReplenish.onclick = () => services.fort.trainReplenish(FortEnergyRefillKind.DIRECT, true);
    this.btnWitReplenish.onclick = () => services.fort.trainQuestion();
  }

  @observer protected updateCosts(): void {
    showCost(this.itemCost, 'immediatelyEnergy');
    showCost(this.itemWitCost, 'intelligenceEnergy');
  }

  @observer protected updateData(): void {
    // Without a selected camp the id is 0; if the config has no row for the id, the labels and
    // picture stay as they were.
    const { selectTrainId = 0, selectTrainCampVo: camp } = services.fort;
    const row = FortConfig.getTrainConfig(selectTrainId);
    if (!row) return;
    this.labName.text = row.name;
    this.imgBuild.source = row.campshow;
    this.energy.show(row, camp);
    this.labEnergy.textFlow = tr1(Text.energy, FortUtils.getEnergy(row, camp), FortUtils.getTrainIncome(row, camp));
  }

  @observer protected updateItemHas(): void {
    showEnergyItem(this.itemHas);
  }
}

function showCost(line: CostLabItemRenderer, setting: 'immediatelyEnergy' | 'intelligenceEnergy') {
  // One pair feeds both the text and its colour, so a price can't be coloured by a different
  // amount than it shows.
  const { k, v } = firstOf(setting);
  showAmount(line, { size: COST.size, colour: priceColour({ k, v }, COST.colour), item: k, amount: BigNumUtils.format(v) });
}
