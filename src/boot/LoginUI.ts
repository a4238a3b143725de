import { Container } from '../engine/Container.ts';
import type { Label } from '../engine/Label.ts';
import type { Rect } from '../engine/Rect.ts';

/** The login screen, and the loading screen that it turns into. */
export class LoginUI extends Container {
  loadProcess: Rect | undefined;
  loadLabel: Label | undefined;
  loadEffectGrp: Container | undefined;

  constructor(_width: number, _height: number) {
    super();
  }

  open(): void {}
  resetUI(): void {}
}
