import { Container } from '../engine/Container.ts';

/** A message over the whole screen; closing it runs one action. */
export class LoginTips extends Container {
  constructor(width: number, height: number, text: string, callback?: () => void, calltarget?: unknown) {
    super();
    void [width, height, text, callback, calltarget];
  }

  setTips(_text: string): void {}
  resetUI(): void {}
  doCloseTips(): void {}
}
