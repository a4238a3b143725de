import { WalkingCommander } from '../framework/WalkingCommander.ts';

/** The commander on the map. */
export class MatrixPlayerItem extends WalkingCommander {}
