import { Container } from './Container.ts';

export declare class Component extends Container {
  /** A skin's name, or markup beginning with "<". Its parts are fields when the setter returns. */
  skinName: string | undefined;
  skinState: string;
  protected partAdded(id: string, part: unknown): void;
  protected childrenCreated(): void;
}
