import { Container } from './Container.ts';

export declare class Stage extends Container {
  readonly stageWidth: number;
  readonly stageHeight: number;
  scaleMode: 'fixedWidth' | 'showAll';
  frameRate: number;
  maxTouches: number;
  setContentSize(width: number, height: number): void;
}
export declare const stage: Stage;
