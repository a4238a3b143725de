import { Container } from './Container.ts';
import { firstEntry, own } from './own.ts';
import { byEdges } from './sizes.ts';

/** Shows itself with a skin, whose parts are its fields. */
export class Component extends Container {
  skinName: string | undefined;
  skinState = 'up';

  constructor() {
    super();
    this[own].arranger = byEdges;
    this.touchEnabled = true;
    this.hollow = true;
  }

  protected partAdded(_id: string, _part: unknown): void {}

  /** Overridable: once, at the first stage entry, when the inner ones are ready. */
  protected childrenCreated(): void {}

  override [firstEntry]() {
    this.childrenCreated();
  }
}
