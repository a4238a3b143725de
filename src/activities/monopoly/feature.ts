/*
 * Registers the monopoly activity's store, its view model as an offer, and its view, loaded by a
 * dynamic import.
 */
import { user } from '../../core/user.ts';
import { MonopolyModel } from './MonopolyModel.ts';
import { MonopolyViewModel } from './MonopolyViewModel.ts';

export const stores = { monopoly: MonopolyModel };
export const offers = { monopoly: () => MonopolyViewModel.getInst() };
export const views = { MonopolyView: () => import('./MonopolyView.ts') };
export const atOpening = { 58: () => user.monopoly };
