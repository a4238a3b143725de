/*
 * Declares the store, helper and tables of the mechas, each behind a function where it must be
 * read late.
 */
import { MechaConfig } from './mecha/MechaConfig.ts';
import { MechaModel } from './mecha/MechaModel.ts';
import { MechaUtils } from './mecha/MechaUtils.ts';
import { user } from '../core/user.ts';

export const stores = { mecha: MechaModel };
export const offers = { mechaUtils: () => MechaUtils };
export const atOpening = { 9: () => user.mecha };
export const readTables = { mechas: () => MechaConfig.load() };
