import { App } from '../../framework/App.ts';
import { CommRow, TallRow } from '../../ui/screen/CommRow.ts';

/** From this height on, usual rows leave room below them. */
const TALL = 1480;

/** The few rows of a page: taller on tall phones. */
export const phoneRow = () => (App.StageUtils.getHeight() < TALL ? CommRow : TallRow);
