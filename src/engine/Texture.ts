import type { EngineObject } from './Dispatcher.ts';

/** A picture in memory; once destroyed, whatever shows it draws nothing. */
export declare class Texture extends EngineObject {
  readonly width: number;
  readonly height: number;
  readonly alive: boolean;
  /** How many objects on the stage draw it. */
  readonly users: number;
}
