import type { Layout } from './layouts.ts';
import { Container } from './Container.ts';

export declare class Group extends Container {
  scrollH: number;
  scrollV: number;
  readonly contentWidth: number;
  readonly contentHeight: number;
  layout: Layout | undefined;
  /** Overridable: once, at the first stage entry, when the inner ones are ready. */
  protected childrenCreated(): void;
}
